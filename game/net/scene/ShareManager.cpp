/*
 * Passes sharing and sign-in requests to the current SocialService, and turns the results into log
 * lines, panels and a login. The service can be replaced; the default one reports a share as
 * successful at once and tells the player where the picture was kept. Results come back through
 * handlers: the one for sharing is bound to this component, while the other two are static and
 * reach the screens through UIManager.
 */
#include "game/net/scene/ShareManager.h"

#include "engine/base/Log.h"
#include "engine/graphics/TextConversion.h"
#include "engine/scene/ComponentType.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/net/screens/UIRegisterOrLoginPanel.h"
#include "game/social/screens/UIIntegrated.h"

#include <filesystem>

namespace game {

REGISTER_COMPONENTS(ShareManager)

static std::shared_ptr<SocialService>& Service() {
    static std::shared_ptr<SocialService> service = std::make_shared<SocialService>();
    return service;
}
SocialService& SocialService::Current() {
    return *Service();
}
void SocialService::Use(std::shared_ptr<SocialService> service) {
    // Null puts a new default service in place, so Current can dereference the pointer without a
    // check. A reference obtained from Current earlier may dangle after this.
    Service() = service ? std::move(service) : std::make_shared<SocialService>();
}

void SocialService::Share(int platform, const ShareContent& content, Handler handler) {
    handler({ResponseState::Success, platform, {{"path", content.imagePath}, {"sent", "nowhere"}}});
    const std::filesystem::path picture = content.imagePath;
    // Keeps the last folder and the file name, so that the tip stays short: /data/pictures/a.png
    // becomes pictures/a.png.
    const std::filesystem::path shortPath = picture.parent_path().filename() / picture.filename();
    UIManager::Inst().ShowTipPanel(
        true, Format(LocalizationMgr::Get("TEXT_SHAREKEPTHERE"), TextConversion::Verbatim(shortPath.string())));
}

// Returns an empty text for a missing key. GetUserInfoResultHandler thus needs one check for a
// missing and an empty ID, and FailLine can build its line from an incomplete table.
static std::string Find(const SocialResult& result, const char* key) {
    const auto found = result.table.find(key);
    return found == result.table.end() ? "" : found->second;
}

static std::string FailLine(const SocialResult& result) {
    return "fail! throwable stack = " + Find(result, "stack") + "; error msg = " + Find(result, "msg");
}

void ShareManager::StartShare(int platform, std::string imagePath, Callback afterSuccess) {
    // Stored before the call to Share, because the default service runs the handler before Share
    // returns. There is one callback, so a new share replaces that of a share still waiting for
    // its result.
    CallBack = std::move(afterSuccess);
    // A service may answer after this component has been destroyed, so the handler holds a Ref and
    // checks it before use.
    SocialService::Current().Share(platform, {"我在Varnholt等你", std::move(imagePath)},
                                   [self = Ref<ShareManager>(this)](const SocialResult& result) {
                                       if (self) self->ShareResultHandler(result);
                                   });
}

void ShareManager::ShareResultHandler(const SocialResult& result) {
    switch (result.state) {
    case ResponseState::Success:
        Log::Info("share result :{0}", ToJson(result.table));
        UIManager::Inst().IntegratedUI->achievementControl->FinishAchievement(true);
        if (CallBack) CallBack();
        break;
    case ResponseState::Fail:
        Log::Info(FailLine(result));
        break;
    case ResponseState::Cancel:
        Log::Info("cancel !");
        break;
    default:
        break;
    }
    UIManager::Inst().ShowBusyPanel(false);
}

void ShareManager::AuthorizePlatform(int platform) {
    SocialService::Current().Authorize(platform, AuthResultHandler);
}

void ShareManager::AuthResultHandler(const SocialResult& result) {
    if (result.state == ResponseState::Success) Log::Info("authorize success !");
    if (result.state == ResponseState::Fail) Log::Info(FailLine(result));
    if (result.state == ResponseState::Cancel) Log::Info("cancel !");
}

void ShareManager::GetUserInfo(int platform) {
    SocialService::Current().CancelAuthorize(platform);
    SocialService::Current().GetUserInfo(platform, GetUserInfoResultHandler);
}

/// The result table holds personal data, so it isn't logged.
void ShareManager::GetUserInfoResultHandler(const SocialResult& result) {
    Log::Info("get user info result :state {0}, platform {1}", int(result.state), result.platform);
    UIManager& ui = UIManager::Inst();
    if (result.state == ResponseState::Cancel) Log::Info("cancel !");
    if (result.state == ResponseState::Fail) Log::Error(FailLine(result));
    if (result.state != ResponseState::Success) return ui.ShowBusyPanel(false);

    const bool isFacebook = result.platform == SocialService::kFacebook;
    const bool isWeChat = result.platform == SocialService::kWeChat;
    // The two platforms keep the player's ID under different keys. Any other platform gets an
    // empty ID and stops at the check below, which is why the last statement can take everything
    // but Facebook for WeChat.
    const std::string id = isFacebook ? Find(result, "id") : isWeChat ? Find(result, "unionid") : "";
    const std::string token = SocialService::Current().AccessToken(result.platform);
    if (id.empty() || token.empty()) return ui.ShowBusyPanel(false);
    ui.registerOrLoginPanel->RegisterOrLoginWithJudge(
        id, token, isFacebook ? SocialPlatformType::Facebook : SocialPlatformType::WeChat);
}

} // namespace game
