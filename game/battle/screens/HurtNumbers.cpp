#include "game/battle/screens/HurtNumbers.h"

#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"

#include <cstdlib>

namespace game {

REGISTER_COMPONENTS(UIHurtText, UIHealText)

const Color& UIHurtText::ColorOf(HurtLook look) const {
    switch (look) {
    case HurtLook::Boom:
        return BoomColor;
    case HurtLook::Cure:
        return CureColor;
    case HurtLook::Ice:
        return IceColor;
    case HurtLook::Fire:
        return FireColor;
    case HurtLook::Wind:
        return WindColor;
    case HurtLook::Electrical:
        return ElectricalColor;
    case HurtLook::Normal:
        break;
    }
    return NormalColor;
}

void UIHurtText::SetHurt(int hurt, HurtLook look) {
    const std::string sign = hurt == 0 ? "" : look == HurtLook::Cure ? "+" : "-";
    text->text = sign + ToText(std::abs(hurt));
    text->color = ColorOf(look);
    IntroImg->Owner()->SetActive(look == HurtLook::Boom);
}

void UIHurtText::OnShown() {
    timer_ = ShowDuration;
    const std::string side = RoleType == BattleRoleType::Player ? "Player" : "Monster";
    const std::string clip = side + (IsBoom ? "BoomText" : "NormalText");
    HurtTextAnim->State(clip)->time = 0;
    HurtTextAnim->Play(clip);
}

void UIHurtText::OnFrame(float seconds) {
    timer_ -= seconds;
    if (timer_ >= 0) return;
    UIManager::Inst().addPoolText(*this);
    Owner()->SetActive(false);
}

void UIHealText::SetHurt(int hurt, bool absorbed) {
    text->text = ToText(std::abs(hurt)) + (absorbed ? " 吸" : "");
}

void UIHealText::OnCreated() {
    timer_ = ShowDuration;
    initialAlpha_ = text->color.a;
}

void UIHealText::OnFrame(float seconds) {
    timer_ -= seconds;
    if (timer_ < 0) return Owner()->Destroy();
    text->color.a = initialAlpha_ * timer_ / ShowDuration;
    Transform& place = Owner()->Place();
    place.SetPosition(place.Position() + glm::vec3(0, FloatingSpeed * seconds / 100, 0));
}

} // namespace game
