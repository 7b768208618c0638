#pragma once

#include "engine/graphics/FigureRenderer.h"
#include "engine/motion/RigPlayer.h"
#include "game/characters/AvatarTransforms.h"

// The figure of a character, on the object of whoever it shows: the player in the world and in battle,
// monsters, haters, statues, and the one that windows show. What stands and moves is the child "skeleton";
// an object around it, "skeletonCopy", may carry it.
//
// People are dressed like paper dolls. A look names a skeleton and six parts to lay over it; each part has
// one picture for each slot that it fills. Monsters come as they are drawn.

namespace engine {
class RigGraphic;
}

namespace game {

/// Whether a figure is drawn in the world or as a widget.
enum class AvatarType { AT_Animation, AT_Graphic };

class AvatarControl : public Component {
    /// Moves in place of a figure that isn't there. It stands first, since what follows refers to it.
    RigPlayer nobody_;

public:
    FIELDS(AvatarControl)

    /// The look. ResetAvatar puts it on.
    AvatarAttachmentAttributes data;
    std::shared_ptr<const AvatarAttachmentTransformsConfigs> config;

    /// Never none: without a child to show, an empty figure moves unseen.
    RigPose* skeleton = &nobody_.Pose();
    RigTrack* animationState = &nobody_.Track();
    /// Strikes leave traces in the air, each family of weapons its own. None until weaponType is set; whoever
    /// doesn't need it any longer destroys its object.
    Ref<RigPlayer> skillEffect;

    AvatarType avatarType = AvatarType::AT_Animation;
    /// Null unless the figure is a widget. A widget shows none of the material's effects.
    Ref<RigGraphic> skeletonGraphic;

    /// For owners that need the figure before it is first shown. Calling it again changes nothing.
    void InitSkeleton();
    void OnCreated() override { InitSkeleton(); }

    // Dressing

    /// `hat` says that one is worn, `hideHair` that it leaves no hair to see, and hideInvisibleSlots takes
    /// away bare legs, for which clothes have no room. False at the first part that can't be put on; the
    /// parts before it are on by then, the others stay as they were.
    bool ResetAvatar(bool hat, bool hideHair, bool hideInvisibleSlots);

    // Colours of all slots

    void SetColor(const Color& color);
    /// When the seconds are over.
    void SetColorWithDuration(const Color& color, float seconds);
    void SetToSetUpSlotColor();

    // Animations

    /// Figures have one track, 0. The trace of a weapon moves along where it knows the animation; once hidden
    /// it shows again with `clearTracks`.
    void SetAnimation(int trackIndex, const std::string& animationName, bool loop, bool clearTracks);
    /// Back to rest, and to the colours at rest.
    void StopAnimation();
    void HideAllEffects();
    /// Stop and restart the time of the figure and of its weapon's trace.
    void PauseAnimTime() { SetTimeScale(0); }
    void ResumeAnimTime() { SetTimeScale(1); }
    /// Returns whether the track has an animation, even one that has run through.
    bool IsPlaying() const { return animationState->Current(); }

    AvatarWeaponType GetWeaponType() const { return weaponType_; }
    void SetWeaponType(AvatarWeaponType type);

    // How the whole figure shines. What the values do stands in FigureRenderer.h, but here speeds are in
    // hundredths, and negative ones go up. They show with the next frame.

    std::shared_ptr<const Texture> wavingTex;
    Color blackPoint{0, 0, 0, 0};
    Color secondColor;
    float blend = 1;
    float speedX = 0;
    float speedY = 0;
    float scale = 10;
    bool isEliteMonster = false;

    void SetMaterialBlackPoint(const Color& color);
    void SetIsEliteMonster(bool elite);
    /// Everything but the elite look.
    void ResetMaterialParams();
    /// Lets a picture pass over the figure: it comes, stays and goes within these times. `strength` is the
    /// blend that it reaches.
    void StartPropEffect(std::shared_ptr<const Texture> texture, const Color& color, float strength, float speedX,
                         float speedY, float scale, float beginDuration, float middleDuration, float endDuration,
                         std::function<void()> onCompleteCallback);
    void OnLateFrame(float seconds) override;

    /// Of effects on an attribute, by EquipAttribute from Attack to BattleSpeed; 0 is none.
    static const std::array<Color, 9> colors;
    static std::shared_ptr<const Texture> WavingTexUp();
    static std::shared_ptr<const Texture> WavingTexDown();

private:
    using Slots = std::span<const std::string_view>;

    bool ResetSkeleton();
    bool ResetPart(const AvatarAttachmentAttribute& part, std::string_view word,
                   const AvatarAttachmentTransformsConfig& kind, Slots slots, bool hidden = false);
    bool ResetWeapon();
    void PutOn(Slots slots, const Atlas& atlas, const AvatarAttachmentTransforms& transforms);
    std::shared_ptr<const Attachment> Hang(const RigSlot& slot, std::shared_ptr<const Sprite> region,
                                           const AvatarAttachmentTransform& transform) const;
    void Clear(Slots slots);
    void Tint(Slots slots, const AvatarAttachmentAttribute& part);
    void WriteMaterial();
    void SetTimeScale(float timeScale);

    Ref<RigPlayer> player_;
    Ref<FigureRenderer> renderer_;
    AvatarWeaponType weaponType_ = AvatarWeaponType::A;
};

} // namespace game
