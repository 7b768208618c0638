/*
 * Shows video ads through the current AdService and turns each result into a reward or a tip.
 * ShowRewardedVideo notes in awardType what the video is for, and Show hands the service a
 * callback that leads to HandleShowResult. From there PayReward or GoWithoutReward reads awardType
 * to decide whether the wheel has to be told. The service is initialized when the component
 * starts, and videos are refused with a tip until it reports that it is ready.
 */
#include "game/stores/scene/AdsManager.h"

#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "game/core/save/PlayerSet.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/items/screens/BagWindow.h"
#include "game/net/Cipher.h"
#include "game/net/NetSettings.h"
#include "game/net/StatAndAnalysisMgr.h"
#include "game/records/GameProgressData.h"
#include "game/stores/screens/LuckyWheel.h"

namespace game {

REGISTER_COMPONENTS(AdsManager)

namespace {

constexpr const char* kSkippablePlacement = "video";
constexpr const char* kRewardedPlacement = "rewardedVideo";

void Tip(const std::string& text) {
    UIManager::Inst().ShowTipPanel(true, text);
}

LuckyWheelControl& Wheel() {
    return *UIManager::Inst().LuckyWheelPanel->luckyWheelControl;
}

// The player's progress data is part of the condition because PlayerTag reads the user ID from it
// without a test of its own.
bool IsReady(const std::string& placement) {
    const AdService& service = AdService::Current();
    return GameProgressData::Instance() && service.IsInitialized() && service.IsReady(placement);
}

std::string PlayerTag() {
    const DeviceInfo device = Device::Info();
    // The device's ID opens its account, so the ad service gets only a digest of it.
    return Format("{0}|{1}|{2}|{3}|{4}|{5}|{6}|{7}", GameProgressData::Instance()->UserID, AppVersion::Channel,
                  AppVersion::Version, GetMD5("ads:" + device.id), device.model, device.name, device.windowWidth,
                  device.windowHeight);
}

} // namespace

AdsManager& AdsManager::Find() {
    const Object* carrier = World::Current().Find("AdsManager");
    if (!carrier) throw std::logic_error("The scene needs an object \"AdsManager\" to show videos");
    return *carrier->Get<AdsManager>();
}

int AdsManager::RewardDiamonds() {
    const InAppPurchase_AdReward* row = InAppPurchase_AdReward::GetData("REWARD");
    // Without the row a video pays 0 diamonds.
    return row ? row->Num : 0;
}

void AdsManager::InitializeAds() {
    AdService& service = AdService::Current();
    // The second argument turns the service's test mode off.
    if (service.IsSupported()) service.Initialize(NetSettings::Current().AdGameID, false);
}

void AdsManager::ShowSkippableAds() {
    if (!IsReady(kSkippablePlacement)) return Tip(Localization::TEXT_ADISNOTREADY());
    Show(kSkippablePlacement);
}

void AdsManager::ShowRewardedVideo(AdsAwardType type) {
    // This refusal comes before awardType is changed and only shows a tip, since no wheel waits
    // for an answer to a diamond request.
    if (type == AdsAwardType::diamond && PlayerSet::GetWatchAdsCount() < 1)
        return Tip("今日奖励广告已达上限，明日再来");
    // The service may answer within the call.
    awardType = type;
    // GoWithoutReward reads awardType, so it must be set by now, or a wheel that asked for a turn
    // would not hear that no video is coming.
    if (!IsReady(kRewardedPlacement)) return GoWithoutReward(Localization::TEXT_ADISNOTREADY());
    StatAndAnalysisMgr::AdOffer(true, AdService::Current().Network(), "");
    StatAndAnalysisMgr::AdStart(true, AdService::Current().Network(), "");
    Show(kRewardedPlacement);
}

void AdsManager::Show(const std::string& placement) {
    // The result can come long after this call, so the callback tests its Ref and drops a result
    // for which there is no manager any more.
    const auto onResult = [self = Ref<AdsManager>(this)](ShowResult result) {
        if (self) self->HandleShowResult(result);
    };
    AdService::Current().Show(placement, {PlayerTag(), onResult});
}

void AdsManager::HandleShowResult(ShowResult result) {
    switch (result) {
    case ShowResult::Finished:
        StatAndAnalysisMgr::AdComplete(true, AdService::Current().Network(), "");
        Log::Info("Video completed - Offer a reward to the player");
        return PayReward();
    case ShowResult::Skipped:
        StatAndAnalysisMgr::AdSkip(true, AdService::Current().Network(), "");
        Log::Warning("Video was skipped - Do NOT reward the player");
        return GoWithoutReward(Localization::TEXT_NO_REWARD_IF_SKIP_ADS());
    case ShowResult::Failed:
        Log::Error("Video failed to show");
        return GoWithoutReward(Localization::TEXT_ADISNOTREADY());
    }
}

void AdsManager::PayReward() const {
    // The wheel is answered before the test for progress data, so its request gets a reply whether
    // or not that data exists.
    if (awardType == AdsAwardType::luckyWheelNum) return Wheel().AdsCallBack();
    if (!GameProgressData::Instance()) return;
    AddBalance(CurrencyType::CT_DIAMOND, RewardDiamonds());
    // The counter holds the videos left, not those watched: at 1 this one is still paid, the
    // counter drops to 0, and the next diamond request is refused.
    PlayerSet::SetWatchAdsCount(PlayerSet::GetWatchAdsCount() - 1);
    Tip(Format(Localization::TEXT_YOUVEGOTREWAREDDIAMONDS(), RewardDiamonds()));
    // Saving comes after both changes, so the new balance and the lowered counter are in place
    // when it runs.
    SavePurchase();
}

void AdsManager::GoWithoutReward(const std::string& tip) const {
    Tip(tip);
    if (awardType == AdsAwardType::luckyWheelNum) Wheel().AdsFile();
}

} // namespace game
