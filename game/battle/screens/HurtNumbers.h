#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Battle.h"

// The numbers that fly up when somebody loses or regains HP. UIManager makes them.

namespace game {

/// A damage or heal number. One of four clips moves it: for either side, critical or not. UIManager keeps finished
/// numbers in a pool.
class UIHurtText final : public Component {
public:
    /// Whose HP changed. It chooses the clip, so it is set before the number is shown.
    BattleRoleType RoleType = BattleRoleType::Player;

    /// Chooses the font, and the word above the number that says how the hit was taken. Damage is negative.
    void SetHurt(int hurt, HurtType type, Element element, bool isCritical);

    void OnShown() override;
    void OnFrame(float seconds) override;

    FIELDS(UIHurtText, ShowDuration, text, captionText, IntroImg, HurtTextAnim, NormalFont, BoomFont, CureFont, IceFont,
           FireFont, WindFont, ElectricalFont)

private:
    const std::shared_ptr<const Font>& FontOfSkill(Element element) const;

    float ShowDuration = 2;
    Ref<Text> text, captionText;
    /// Behind the number of a critical hit.
    Ref<Image> IntroImg;
    Ref<ClipPlayer> HurtTextAnim;
    std::shared_ptr<const Font> NormalFont, BoomFont, CureFont, IceFont, FireFont, WindFont, ElectricalFont;
    bool IsBoom = false;
    float timer_ = 0;
};

/// Rises over a point of the world and fades away.
class UIHealText final : public Component {
public:
    void SetHurt(int hurt, bool absorbed);

    void OnCreated() override;
    void OnFrame(float seconds) override;

    FIELDS(UIHealText, ShowDuration, FloatingSpeed, text)

private:
    float ShowDuration = 2;
    float FloatingSpeed = 3;
    Ref<Text> text;
    float timer_ = 0;
    float initialAlpha_ = 1;
};

} // namespace game
