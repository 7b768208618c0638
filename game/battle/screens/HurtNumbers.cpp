/*
 * Shows changes of HP in two ways. UIHurtText is moved by a clip and returns to the pool when its
 * time is up, so it is prepared anew for each use: SetHurt comes before OnShown, which needs to
 * know whether the hit was critical. UIHealText moves and fades in its own code and is destroyed
 * at the end.
 */
#include "game/battle/screens/HurtNumbers.h"

#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"

#include <cstdlib>

namespace game {

REGISTER_COMPONENTS(UIHurtText, UIHealText)

const std::shared_ptr<const Font>& UIHurtText::FontOfSkill(Element element) const {
    switch (element) {
    case Element::E_ICE:
        return IceFont;
    case Element::E_FIRE:
        return FireFont;
    case Element::E_WIND:
        return WindFont;
    case Element::E_ELECTRIC:
        return ElectricalFont;
    case Element::E_CURE:
        return CureFont;
    case Element::E_NONE:
        break;
    }
    return NormalFont;
}

// The way the hit was taken goes before the critical word: a critical hit on a right shield reads
// as shielded.
static std::string CaptionOf(HurtType type, bool isCritical) {
    if (type == HurtType::HT_RIGHTSHIELD) return LocalizationMgr::Get("UI_BATTLE_SHIELDED");
    if (type == HurtType::HT_WRONGSHIELD) return LocalizationMgr::Get("UI_BATTLE_WRONGSHIELD");
    if (type == HurtType::HT_BEATBACK) return LocalizationMgr::Get("UI_BATTLE_BEATBACK");
    return isCritical ? LocalizationMgr::Get("UI_BATTLE_CRITICAL") : "";
}

void UIHurtText::SetHurt(int hurt, HurtType type, Element element, bool isCritical) {
    const bool isSkill = type == HurtType::HT_SKILL;
    const bool isHeal = hurt > 0 || (isSkill && element == Element::E_CURE);
    IsBoom = isCritical;
    // A critical hit overrides the font of the skill's element, and a skill's font overrides that
    // for healing.
    text->font = isCritical ? BoomFont : isSkill ? FontOfSkill(element) : isHeal ? CureFont : NormalFont;
    // A hurt of -120 reads "-120", 50 reads "+50" and 0 has no sign. The value is widened first,
    // since the lowest int has no positive counterpart.
    text->text = (hurt == 0 ? "" : isHeal ? "+" : "-") + ToText(std::abs(std::int64_t(hurt)));
    captionText->text = CaptionOf(type, isCritical);
    IntroImg->Owner()->SetActive(isCritical);
}

void UIHurtText::OnShown() {
    timer_ = ShowDuration;
    const std::string side = RoleType == BattleRoleType::Player ? "Player" : "Monster";
    const std::string clip = side + (IsBoom ? "BoomText" : "NormalText");
    // A pooled number may have played this clip before, so it is rewound.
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
    // The fade is linear: with 0.5 s left of 2 s, a quarter of the initial alpha remains.
    text->color.a = initialAlpha_ * timer_ / ShowDuration;
    Transform& place = Owner()->Place();
    // The speed is in hundredths of a unit per second, so 3 lifts the number by 0.06 in 2 s.
    place.SetPosition(place.Position() + glm::vec3(0, FloatingSpeed * seconds / 100, 0));
}

} // namespace game
