/*
 * Connects the platform buttons to ShareManager and fills the card that is captured. The picture's
 * path has to be set with LoadSharePlatform before a button is clicked, since the click passes on
 * whatever path is stored then.
 */
#include "game/net/screens/SharePanel.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/social/screens/UIIntegrated.h"

namespace game {

REGISTER_COMPONENTS(ShareStaticControl, ShareDynamicControl)

void ShareStaticControl::OnStarted() {
    ShareWeixin->clicked.Add(*this, [this] { ShareToTargetPlatform(SocialService::kWeChat); });
    ShareWeixinFriend->clicked.Add(*this, [this] { ShareToTargetPlatform(SocialService::kWeChatMoments); });
    FaceBookBtn->clicked.Add(*this, [this] { ShareToTargetPlatform(SocialService::kFacebook); });
    Close->clicked.Add(*this, [this] { HidePanel(); });
}

void ShareStaticControl::ShareToTargetPlatform(int platform) {
    UIManager::Inst().ShowBusyPanel(true);
    // The callback holds a Ref and tests it, because the control may be gone when the share ends.
    shareManager->StartShare(platform, Imgurl, [self = Ref(this)] {
        if (self) self->HidePanel();
    });
}

void ShareStaticControl::HidePanel() {
    UIManager::Inst().IntegratedUI->achSharePanel->Owner()->SetActive(false);
}

void ShareDynamicControl::LoadData(std::string name, std::string achievement, AvatarProfession profession) {
    PlayerName->text = std::move(name);
    PlayerAchievement->text = std::move(achievement);
    const std::pair<AvatarProfession, std::shared_ptr<const Sprite>> pictures[] = {
        {AvatarProfession::BALANCER, BALANCER}, {AvatarProfession::ATTACKER, ATTACKER},
        {AvatarProfession::DEFENDER, DEFENDER}, {AvatarProfession::INDIGNANT, INDIGNANT},
        {AvatarProfession::LUCKYDOG, LUCKYDOG}, {AvatarProfession::COLLECTOR, COLLECTOR},
    };
    // A profession outside these six matches no entry, and the card keeps its earlier picture.
    for (const auto& [whose, picture] : pictures)
        if (whose == profession) Professionimg->sprite = picture;
    // Shown last, so the card appears with its new contents.
    Owner()->SetActive(true);
}

} // namespace game
