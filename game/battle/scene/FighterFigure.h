#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/RigPlayer.h"
#include "engine/scene/Object.h"
#include "game/battle/BattleServices.h"

#include <array>

// The visible half of a fighter: the avatar, the effects around it and its shake. It plays what the rules ask for, and
// passes the notifications of its rigs on to the CharacterBattleControl that it shows. Its template is the part
// content/parts/Fighter.yaml.

namespace game {

class AvatarControl;
class UIAttributeImage;

class FighterFigure final : public Component, public FighterView, public ClipListener {
public:
    /// A marker on the interface that follows the figure and is destroyed with it. Null unless somebody sets it.
    Ref<UIAttributeImage> image;

    FIELDS(FighterFigure)

    /// Connects the figure to a fighter, which must outlive the figure's object, and dresses people. Works while the
    /// stage is hidden.
    void Bind(CharacterBattleControl& fighter);
    const CharacterBattleControl& Fighter() const { return *fighter_; }
    /// Does nothing: no monster has a marker of its own.
    void GenAttributeImage() {}

    void SetAnimation(const std::string& name, bool loop, bool clearTracks) override;
    void StopAnimation() override;
    std::string_view CurrentAnimation() const override;
    void SetTimeScale(float timeScale) override;
    void PlayEffect(EffectSlot slot, const std::string& name) override;
    void WalkTo(float distance, float seconds, BattleCallback done) override;
    void PlayOnUnderAttackAnim(BattleCallback done) override;
    void StartPropEffect(bool rising, EquipAttribute attribute, BattleCallback done) override;
    void ReturnToAnchor() override;
    void SetColor(FighterTint tint) override;
    void FlashHit() override;
    void PopHurtText(const HurtNumber& number) override;

    void OnFrame(float seconds) override;
    void OnDestroyed() override;
    void OnClipEvent(std::string_view operation) override;

private:
    void BindAvatar();
    void BindEffect(EffectSlot slot);
    void DressFighter();
    BattleRoleType Side() const;
    const Object& Anchor() const { return *Owner()->Parent(); }

    CharacterBattleControl* fighter_ = nullptr;
    AvatarControl* avatarControl_ = nullptr;
    std::array<RigPlayer*, int(EffectSlot::Property) + 1> effects_{};
    BattleCallback onUnderAttackComplete_;
};

} // namespace game
