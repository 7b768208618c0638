#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"
#include "game/stores/scene/AdService.h"

// Shows video ads and pays for those that were watched to the end: diamonds, up to a daily allowance, or a turn of
// the lucky wheel.
//
// Every request for a wheel turn is answered by exactly one call of `LuckyWheelControl::AdsCallBack` or `AdsFile`,
// possibly before `ShowRewardedVideo` returns.

namespace game {

enum class AdsAwardType : int { diamond, luckyWheelNum };

class AdsManager final : public Component {
public:
    FIELDS(AdsManager)

    /// Returns the manager of the main scene, on its object "AdsManager".
    static AdsManager& Find();
    /// Returns the diamonds that one video pays.
    static int RewardDiamonds();

    /// A finished one is paid like this manager's last rewarded video.
    void ShowSkippableAds();
    void ShowRewardedVideo(AdsAwardType type);

    void OnStarted() override { InitializeAds(); }

private:
    void InitializeAds();
    void Show(const std::string& placement);
    void HandleShowResult(ShowResult result);
    void PayReward() const;
    void GoWithoutReward(const std::string& tip) const;

    AdsAwardType awardType = AdsAwardType::diamond;
};

} // namespace game
