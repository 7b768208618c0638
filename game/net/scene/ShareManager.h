#pragma once

#include "game/core/screens/Callback.h"
#include "game/net/scene/SocialService.h"
#include "game/records/Engine.h"

#include "engine/scene/Component.h"

namespace game {

/// The game's access to the social service: the login screen gets the player's identity from it, and the achievement
/// window shares pictures through it.
class ShareManager final : public Component {
public:
    /// `afterSuccess` runs once the picture has been shared.
    void StartShare(int platform, std::string imagePath, Callback afterSuccess);
    void AuthorizePlatform(int platform);
    /// Asks the player for authorisation again, and signs in with the result.
    void GetUserInfo(int platform);

    FIELDS(ShareManager)

private:
    void ShareResultHandler(const SocialResult& result);
    static void AuthResultHandler(const SocialResult& result);
    static void GetUserInfoResultHandler(const SocialResult& result);

    Callback CallBack;
};

} // namespace game
