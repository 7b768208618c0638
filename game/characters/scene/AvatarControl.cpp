/*
 * Finds the rig of a figure and drives its animations, slot colours and shader parameters.
 * InitSkeleton turns `skeleton` and `animationState` from the empty rig to the real one, and the
 * other methods work through these pointers. SetWeaponType hangs a second rig below the figure for
 * the weapon's trail, which then follows the figure's animation, speed and facing. The shader
 * parameters are plain fields that OnLateFrame copies to the material, so a tween need only change
 * the field.
 */
#include "game/characters/scene/AvatarControl.h"

#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/ui/RigGraphic.h"
#include "game/core/resources/ResManager.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(AvatarControl)

void AvatarControl::InitSkeleton() {
    // Once the rig is found, further calls do nothing, so an owner may call this before OnCreated
    // does.
    if (player_ || !Owner()) return;
    const Object* carrier = Owner()->Find("skeletonCopy");
    Object* shown = (carrier ? carrier : Owner())->Find("skeleton");
    player_ = shown ? shown->Get<RigPlayer>() : nullptr;
    // `skeleton` and `animationState` still point to the empty rig here, so the methods that use
    // them need no null check.
    if (!player_) return Log::Error("The figure {0} has no child \"skeleton\" with a RigPlayer", Owner()->name);
    renderer_ = shown->Get<FigureRenderer>();
    skeletonGraphic = shown->Get<RigGraphic>();
    // A RigGraphic on the same object is what marks the figure as a widget.
    avatarType = skeletonGraphic ? AvatarType::AT_Graphic : AvatarType::AT_Animation;
    skeleton = &player_->Pose();
    animationState = &player_->Track();
}

// Colours

void AvatarControl::SetColor(const Color& color) {
    for (RigPose::Slot& slot : skeleton->slots) slot.color = color;
}

void AvatarControl::SetColorWithDuration(const Color& color, float seconds) {
    Tween::For(*this).Hold(seconds).Then([this, color] { SetColor(color); });
}

void AvatarControl::SetToSetUpSlotColor() {
    for (RigPose::Slot& slot : skeleton->slots) {
        // SetColor changes only `color`, but `dark` is put back here as well.
        slot.color = slot.setup->SetupColor();
        slot.dark = slot.setup->SetupDark();
    }
}

// Animations

void AvatarControl::SetAnimation(int, const std::string& animationName, bool loop, bool clearTracks) {
    if (clearTracks) animationState->Clear();
    if (skillEffect) {
        // StopAnimation deactivates the trail's object, so it has to be activated again before it
        // can be seen.
        if (clearTracks) {
            skillEffect->Owner()->SetActive(true);
            skillEffect->Track().Clear();
        }
        const Rig* effects = skillEffect->rig.get();
        // Not every animation has a trail. Without one the trail's track is left alone, which
        // after a clear means that it stays empty.
        if (effects && effects->FindAnimation(animationName)) skillEffect->Track().Set(animationName, loop);
    }
    animationState->Set(animationName, loop);
}

void AvatarControl::StopAnimation() {
    animationState->Clear();
    // Clearing the track doesn't by itself put the bones back, so both rigs are reset explicitly.
    skeleton->SetBonesToSetupPose();
    if (skillEffect) {
        skillEffect->Track().Clear();
        skillEffect->Pose().SetBonesToSetupPose();
        // The pictures are taken out too, so that nothing of the last strike is left when the
        // trail is shown again.
        for (RigPose::Slot& slot : skillEffect->Pose().slots) slot.attachment = nullptr;
        skillEffect->Owner()->SetActive(false);
    }
    SetToSetUpSlotColor();
    HideAllEffects();
}

void AvatarControl::HideAllEffects() {
    // The word may stand anywhere in the slot's name, but in lower case: "hand_effect" matches and
    // "Effect" doesn't.
    for (RigPose::Slot& slot : skeleton->slots)
        if (slot.setup->name.find("effect") != std::string::npos) slot.attachment = nullptr;
}

void AvatarControl::SetTimeScale(float timeScale) {
    animationState->timeScale = timeScale;
    if (skillEffect) skillEffect->Track().timeScale = timeScale;
}

void AvatarControl::SetWeaponType(AvatarWeaponType type) {
    weaponType_ = type;
    // The old trail goes before the early return below, so a type without a blueprint leaves no
    // trail of the former weapon.
    if (skillEffect) skillEffect->Owner()->Destroy();
    skillEffect = nullptr;
    const auto effects = ResManager::GetSkillEffectBlueprint(type);
    if (!effects || !player_) return;
    Object& made = GetWorld()->Instance(effects->Root(), player_->Owner());
    // The small offset in depth keeps the trail out of the figure's own plane.
    made.Place().SetLocalPosition({0, 0, -0.1f});
    skillEffect = made.Get<RigPlayer>();
    // Stays hidden until SetAnimation is called with `clearTracks`.
    made.SetActive(false);
}

// Shader parameters

const std::array<Color, 9> AvatarControl::colors{{{0, 0, 0, 0},
                                                  {1, 0, 0, 1},
                                                  {0, 0, 1, 1},
                                                  {0, 1, 0, 1},
                                                  {1, 1, 0, 1},
                                                  {0, 1, 1, 1},
                                                  {1, 0, 1, 1},
                                                  {1, 1, 1, 1},
                                                  {0, 1, 1, 1}}};

std::shared_ptr<const Texture> AvatarControl::WavingTexUp() {
    return Resources::Load<Texture>(Path_Rigs_Players_Skeletons + std::string("Female/Yellow/up_shader"));
}

std::shared_ptr<const Texture> AvatarControl::WavingTexDown() {
    return Resources::Load<Texture>(Path_Rigs_Players_Skeletons + std::string("Female/Yellow/down_shader"));
}

void AvatarControl::SetMaterialBlackPoint(const Color& color) {
    blackPoint = color;
    // Written at once, so the change doesn't wait for the next OnLateFrame.
    WriteMaterial();
}

void AvatarControl::SetIsEliteMonster(bool elite) {
    isEliteMonster = elite;
    WriteMaterial();
}

void AvatarControl::ResetMaterialParams() {
    wavingTex = nullptr;
    blackPoint = {0, 0, 0, 0};
    secondColor = {};
    blend = 1;
    speedX = speedY = 0;
    scale = 10;
}

void AvatarControl::StartPropEffect(std::shared_ptr<const Texture> texture, const Color& color, float strength,
                                    float passesX, float passesY, float repeats, float beginDuration,
                                    float middleDuration, float endDuration, std::function<void()> onCompleteCallback) {
    // Clears what an earlier effect left and puts `blend` back to 1, from which the tween starts.
    ResetMaterialParams();
    wavingTex = std::move(texture);
    secondColor = color;
    speedX = passesX;
    speedY = passesY;
    scale = repeats;
    // With durations of 0.5, 1 and 0.5, `blend` reaches `strength` after 0.5 seconds, stays there
    // until 1.5 and is back at 1 after 2, when the callback runs. The texture and the colour stay
    // set afterwards.
    Tween::For(*this).To(blend, strength, beginDuration).Hold(middleDuration).To(blend, 1, endDuration).Then([=] {
        if (onCompleteCallback) onCompleteCallback();
    });
}

void AvatarControl::OnLateFrame(float) {
    // The trail is a rig of its own, so it has to be turned along with the figure.
    if (skillEffect) skillEffect->Pose().FlipX = skeleton->FlipX;
    WriteMaterial();
}

void AvatarControl::WriteMaterial() {
    if (!renderer_) return;
    Material& material = renderer_->material;
    material.SetTexture("_WavingTex", wavingTex);
    material.SetColor("_Black", blackPoint);
    material.SetFloat("_Blend", blend);
    material.SetColor("_SecondColor", secondColor);
    // Turns hundredths into the shader's unit and reverses the direction: a speed of 50 is written
    // as -0.5.
    material.SetFloat("_SpeedX", -speedX / 100);
    material.SetFloat("_SpeedY", -speedY / 100);
    material.SetFloat("_Scale", scale);
    material.SetFloat("_IsEliteMonster", isEliteMonster ? 1.0f : 0.0f);
}

} // namespace game
