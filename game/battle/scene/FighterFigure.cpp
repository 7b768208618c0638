/*
 * Shows one fighter and links its rigs to the battle rules in both directions. Bind must come
 * first, because it sets the fighter, the avatar and the effect players that the other methods
 * use. Afterwards the start, end, completion and named events of the body and effect tracks go to
 * the fighter, which can answer with new animations, effects or moves. Longer actions take a
 * callback that tells the caller when they are over.
 */
#include "game/battle/scene/FighterFigure.h"

#include "engine/motion/Tween.h"
#include "game/battle/Fighters.h"
#include "game/battle/screens/OpponentPanels.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/Dress.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(FighterFigure)

using Entry = RigTrack::Entry;

/// The child objects, in the order of EffectSlot.
static constexpr std::string_view kEffectObjects[] = {
    "HitEffectEye",        "HitEffect1",           "HitEffect2",         "HitEffect3",
    "SkillEffectMoving",   "SkillEffectStatic",    "SkillEffectArrow",   "SkillEffectIcon",
    "SkillEffectIconSide", "SkillEffectIconChest", "SkillEffectProperty"};

static constexpr Color kHitFlash{227 / 255.0f, 137 / 255.0f, 137 / 255.0f, 0};
static constexpr float kHitFlashSeconds = 0.1f;
static constexpr float kKnockBackSeconds = 0.2f;

// Setting up

void FighterFigure::Bind(CharacterBattleControl& fighter) {
    // Set before anything else, since dressing and the track callbacks read it.
    fighter_ = &fighter;
    BindAvatar();
    for (std::size_t slot = 0; slot < effects_.size(); ++slot) BindEffect(EffectSlot(slot));
    DressFighter();
    // A fighter without a weapon type leaves the avatar's setting as it is.
    if (fighter.weaponType) avatarControl_->SetWeaponType(*fighter.weaponType);
}

void FighterFigure::BindAvatar() {
    avatarControl_ = Owner()->Get<AvatarControl>();
    avatarControl_->InitSkeleton();
    RigTrack& track = *avatarControl_->animationState;
    track.started.Add(*this, [this](const Entry& entry) { fighter_->AnimationState_Start(entry.name); });
    track.completed.Add(*this, [this](const Entry& entry) { fighter_->AnimationState_Complete(entry.name); });
    track.ended.Add(*this, [this](const Entry& entry) { fighter_->AnimationState_End(entry.name); });
    track.reached.Add(*this, [this](const Entry& entry, const RigEvent& event) {
        fighter_->AnimationState_Event(entry.name, event.name, event.number);
    });
}

// The slot number picks the child object from kEffectObjects, so slot 3 is "HitEffect3". The
// template must contain all of these objects, each with a RigPlayer.
void FighterFigure::BindEffect(EffectSlot slot) {
    RigPlayer* effect = effects_[int(slot)] = Owner()->Find(kEffectObjects[int(slot)])->Get<RigPlayer>();
    RigTrack& track = effect->Track();
    track.started.Add(*this, [this, slot](const Entry& entry) { fighter_->EffectStart(slot, entry.name); });
    track.ended.Add(*this, [this, slot](const Entry& entry) { fighter_->EffectEnd(slot, entry.name); });
    track.reached.Add(*this, [this, slot](const Entry& entry, const RigEvent& event) {
        fighter_->EffectEvent(slot, entry.name, event.name, event.number);
    });
    track.completed.Add(*this, [this, slot, effect](const Entry& entry) {
        // Hidden first, because the fighter may play the next effect in the same slot.
        effect->Owner()->SetActive(false);
        fighter_->EffectComplete(slot, entry.name);
    });
}

void FighterFigure::DressFighter() {
    GameProgressData& savedGame = *GameProgressData::Instance();
    // A hater wears its own role's look and hat, the player those of the saved game. A monster
    // matches neither case and keeps the look of its blueprint.
    if (const auto* hater = dynamic_cast<const HaterBattleControl*>(fighter_))
        Dress(*avatarControl_, hater->Role().avatarData, hater->Equipment().hat.get());
    else if (fighter_->characterType == CharacterType::Player)
        Dress(*avatarControl_, savedGame.CurrentRole()->avatarData, savedGame.CurrentBag()->hat.get());
}

BattleRoleType FighterFigure::Side() const {
    return fighter_->characterType == CharacterType::Player ? BattleRoleType::Player : BattleRoleType::Monster;
}

// The marker over the figure

void FighterFigure::OnFrame(float) {
    if (image) image->UpdatePos(Owner()->Find("HurtTextPos")->Place().Position());
}

void FighterFigure::OnDestroyed() {
    // The marker is an object of its own, so it has to be removed together with the figure.
    if (image) image->Owner()->Destroy();
}

// Animations and effects

void FighterFigure::SetAnimation(const std::string& name, bool loop, bool clearTracks) {
    avatarControl_->SetAnimation(0, name, loop, clearTracks);
}

void FighterFigure::StopAnimation() {
    avatarControl_->StopAnimation();
}

std::string_view FighterFigure::CurrentAnimation() const {
    const Entry* entry = avatarControl_->animationState->Current();
    // Empty when nothing is playing. The result is a view and not a copy, so don't keep it beyond
    // the next change of animation.
    return entry ? std::string_view(entry->name) : std::string_view();
}

void FighterFigure::SetTimeScale(float timeScale) {
    avatarControl_->animationState->timeScale = timeScale;
    // The traces run on a rig player of their own and would fall out of step with the body at
    // another speed. The effect slots keep their speed.
    if (RigPlayer* traces = avatarControl_->skillEffect) traces->timeScale = timeScale;
}

void FighterFigure::PlayEffect(EffectSlot slot, const std::string& name) {
    RigPlayer& effect = *effects_[int(slot)];
    // The effect that is cut short may have used more pieces than the new one.
    for (RigPose::Slot& piece : effect.Pose().slots) piece.attachment = nullptr;
    // The completion callback from BindEffect hid the object after its last effect, so it must be
    // shown again. The new effect doesn't loop and is hidden in the same way.
    effect.Owner()->SetActive(true);
    effect.Track().Set(name, false);
}

void FighterFigure::StartPropEffect(bool rising, EquipAttribute attribute, BattleCallback done) {
    const Color& color = AvatarControl::colors.at(int(attribute));
    if (rising)
        avatarControl_->StartPropEffect(AvatarControl::WavingTexUp(), color, 0.2f, 0, -75, 3, 0.1f, 0.4f, 0.2f, done);
    else
        avatarControl_->StartPropEffect(AvatarControl::WavingTexDown(), color, 0.3f, 0, 20, 3, 0.1f, 0.7f, 0.2f, done);
}

// Moving

void FighterFigure::WalkTo(float distance, float seconds, BattleCallback done) {
    // Both sides walk towards each other, and the distance counts from the anchor, not from the
    // present place. With anchors at -3 and 3, a distance of 2 leads the player to -1 and the
    // monster to 1.
    const float forward = Side() == BattleRoleType::Player ? distance : -distance;
    Tween::For(*this).ToX(*Owner(), Anchor().Place().Position().x + forward, seconds).Then(std::move(done));
}

/// Slides, so that a fighter who is struck in mid-attack is seen to be knocked back.
void FighterFigure::ReturnToAnchor() {
    // A figure within 0.01 of its anchor counts as being home and starts no slide.
    const float home = Anchor().Place().Position().x;
    if (std::abs(Owner()->Place().Position().x - home) > 0.01f)
        Tween::For(*this).ToX(*Owner(), home, kKnockBackSeconds);
}

void FighterFigure::PlayOnUnderAttackAnim(BattleCallback done) {
    // Replaces a callback that is still waiting, which is then not called any more.
    onUnderAttackComplete_ = std::move(done);
    ClipPlayer& clips = *Owner()->Get<ClipPlayer>();
    // Rewinds the clip, so that a second blow during the animation starts it afresh.
    clips.State("UnderAttack")->time = 0;
    clips.Play();
}

void FighterFigure::OnClipEvent(std::string_view operation) {
    // The spelling must match the event name stored in the clip, otherwise the waiting callback
    // doesn't run.
    if (operation != "InvokOnUnderAttackComplete") return;
    // The member is emptied before the call. The callback may thus start the next hit animation
    // and store a new callback without losing it, and a repeated event doesn't run the old one
    // twice.
    if (const BattleCallback done = std::exchange(onUnderAttackComplete_, nullptr)) done();
}

// Colours and numbers

void FighterFigure::SetColor(FighterTint tint) {
    if (tint == FighterTint::White) return avatarControl_->SetToSetUpSlotColor();
    // A tint alone would only darken a figure of the opposite colour, so its dark parts glow as well.
    const bool blue = tint == FighterTint::Blue;
    for (RigPose::Slot& slot : avatarControl_->skeleton->slots) {
        slot.color = blue ? Color{0.5f, 0.75f, 1} : Color{1, 0.88f, 0.4f};
        slot.dark = blue ? Color{0.04f, 0.18f, 0.5f} : Color{0.42f, 0.3f, 0};
    }
}

void FighterFigure::FlashHit() {
    avatarControl_->SetMaterialBlackPoint(kHitFlash);
    // An all-zero black point ends the flash after a tenth of a second.
    Tween::For(*this).Hold(kHitFlashSeconds).Then([this] { avatarControl_->SetMaterialBlackPoint({0, 0, 0, 0}); });
}

void FighterFigure::PopHurtText(const HurtNumber& number) {
    // The position is read once, at the anchor or at the figure's present place, so the number
    // doesn't follow a figure that moves on.
    const Object& from = number.atAnchor ? Anchor() : *Owner()->Find("HurtTextPos");
    UIManager::Inst().PopHurtText(from.Place().Position(), number.amount, Side(), number.type, number.element,
                                  number.hv, number.hh);
}

} // namespace game
