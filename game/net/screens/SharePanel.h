#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/net/scene/ShareManager.h"
#include "game/records/Avatar.h"

// How an achievement is shared: a card with the player's name is captured as a picture, and the picture goes to a
// platform of the player's choice.

namespace game {

/// The row of buttons, one for each platform.
class ShareStaticControl final : public Component {
public:
    /// Sets the picture to share.
    void LoadSharePlatform(std::string path) { Imgurl = std::move(path); }
    void HidePanel();

    void OnStarted() override;

    FIELDS(ShareStaticControl, shareManager, ShareWeixin, ShareWeixinFriend, FaceBookBtn, Close)

private:
    void ShareToTargetPlatform(int platform);

    Ref<ShareManager> shareManager;
    Ref<Button> ShareWeixin, ShareWeixinFriend, FaceBookBtn, Close;
    std::string Imgurl;
};

/// The card that is captured.
class ShareDynamicControl final : public Component {
public:
    void LoadData(std::string name, std::string achievement, AvatarProfession profession);

    FIELDS(ShareDynamicControl, PlayerName, PlayerAchievement, Professionimg, BALANCER, ATTACKER, DEFENDER, INDIGNANT,
           LUCKYDOG, COLLECTOR)

private:
    Ref<Text> PlayerName, PlayerAchievement;
    Ref<Image> Professionimg;
    std::shared_ptr<const Sprite> BALANCER, ATTACKER, DEFENDER, INDIGNANT, LUCKYDOG, COLLECTOR;
};

} // namespace game
