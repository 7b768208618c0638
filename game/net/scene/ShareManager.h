#pragma once

#include "game/core/screens/Callback.h"
#include "game/net/scene/SocialService.h"
#include "game/records/Engine.h"

#include "engine/scene/Component.h"

namespace game {

/// Stands between the game and the social service: the login screen asks it who the player is there, the
/// achievement window has it share pictures.
class ShareManager final : public Component {
public:
    /// `afterSuccess` runs once the picture has been shared.
    void StartShare(int platform, std::string imagePath, Callback afterSuccess);
    void AuthorizePlatform(int platform);
    /// Asks the player anew, and signs him in with the answer.
    void GetUserInfo(int platform);

    FIELDS(ShareManager)

private:
    void ShareResultHandler(const SocialResult& result);
    static void AuthResultHandler(const SocialResult& result);
    static void GetUserInfoResultHandler(const SocialResult& result);

    Callback CallBack;
};

} // namespace game
