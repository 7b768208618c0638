#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Battle.h"

// The numbers that fly up when somebody loses or regains HP. UIManager makes them.

namespace game {

/// What a number looks like.
enum class HurtLook { Normal, Boom, Cure, Ice, Fire, Wind, Electrical };

/// Its way comes from one of four clips: for either side, critical or not. It is used again and again.
class UIHurtText final : public Component {
public:
    /// Whose HP changed, and whether by a critical hit. Both choose the clip, so they are set before it shows.
    BattleRoleType RoleType = BattleRoleType::Player;
    bool IsBoom = false;

    /// What was lost, or with the look of a cure regained.
    void SetHurt(int hurt, HurtLook look);

    void OnShown() override;
    void OnFrame(float seconds) override;

    FIELDS(UIHurtText, ShowDuration, text, IntroImg, HurtTextAnim, NormalColor, BoomColor, CureColor, IceColor,
           FireColor, WindColor, ElectricalColor)

private:
    const Color& ColorOf(HurtLook look) const;

    float ShowDuration = 2;
    Ref<Text> text;
    /// Behind the number of a critical hit.
    Ref<Image> IntroImg;
    Ref<ClipPlayer> HurtTextAnim;
    Color NormalColor, BoomColor, CureColor, IceColor, FireColor, WindColor, ElectricalColor;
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
