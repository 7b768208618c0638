#pragma once

#include "engine/graphics/FigureRenderer.h"
#include "engine/motion/RigPlayer.h"
#include "game/characters/AvatarTransforms.h"

// Shows and animates a character's figure: the player in the world and in battle, monsters, haters, statues, and the
// preview in windows. The rig is on the child "skeleton", which may be wrapped in an object "skeletonCopy".
//
// People are dressed like paper dolls. A look names a skeleton and six parts to lay over it; each part has one picture
// for each slot that it fills. Monsters aren't dressed.

namespace engine {
class RigGraphic;
}

namespace game {

/// Whether a figure is drawn in the world or as a widget.
enum class AvatarType { AT_Animation, AT_Graphic };

class AvatarControl : public Component {
    /// An empty rig that stands in for a missing figure. It is declared first, since the members below point into it.
    RigPlayer emptyRig_;

public:
    FIELDS(AvatarControl)

    /// The look, which takes effect with ResetAvatar.
    AvatarAttachmentAttributes data;
    std::shared_ptr<const AvatarAttachmentTransformsConfigs> config;

    /// Never null: without a "skeleton" child it is the pose of an empty rig.
    RigPose* skeleton = &emptyRig_.Pose();
    RigTrack* animationState = &emptyRig_.Track();
    /// The rig that draws the trails of strikes for the weapon's family. Null until weaponType is set. An owner that
    /// doesn't need it destroys its object.
    Ref<RigPlayer> skillEffect;

    AvatarType avatarType = AvatarType::AT_Animation;
    /// Null unless the figure is a widget. A widget shows none of the material's effects.
    Ref<RigGraphic> skeletonGraphic;

    /// For owners that need the figure before it is first shown. Calling it again changes nothing.
    void InitSkeleton();
    void OnCreated() override { InitSkeleton(); }

    // Dressing

    /// Dresses the figure in `data`. `hat` says that a hat is worn, `hideHair` that it covers the hair, and
    /// `hideInvisibleSlots` hides the bare legs under the clothes. Returns false at the first part that fails; the
    /// parts before it are applied, and the others stay as they were.
    bool ResetAvatar(bool hat, bool hideHair, bool hideInvisibleSlots);

    // Colours of all slots

    void SetColor(const Color& color);
    /// Sets the colour after that many seconds.
    void SetColorWithDuration(const Color& color, float seconds);
    void SetToSetUpSlotColor();

    // Animations

    /// `trackIndex` is always 0. The weapon's trail plays the same animation if it has one; `clearTracks` first stops
    /// both, and shows a hidden trail again.
    void SetAnimation(int trackIndex, const std::string& animationName, bool loop, bool clearTracks);
    /// Resets the pose and the colours.
    void StopAnimation();
    void HideAllEffects();
    /// Pause and resume the figure and its weapon's trail.
    void PauseAnimTime() { SetTimeScale(0); }
    void ResumeAnimTime() { SetTimeScale(1); }
    /// Returns whether the track has an animation, even a finished one.
    bool IsPlaying() const { return animationState->Current(); }

    AvatarWeaponType GetWeaponType() const { return weaponType_; }
    void SetWeaponType(AvatarWeaponType type);

    // The shader parameters of the whole figure, which apply from the next frame. FigureRenderer.h explains them, but
    // here speeds are in hundredths, and negative ones go up.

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
    /// Resets all parameters except the elite look.
    void ResetMaterialParams();
    /// Scrolls a texture over the figure, which fades in, stays and fades out in the given times. `strength` is its
    /// highest blend.
    void StartPropEffect(std::shared_ptr<const Texture> texture, const Color& color, float strength, float speedX,
                         float speedY, float scale, float beginDuration, float middleDuration, float endDuration,
                         std::function<void()> onCompleteCallback);
    void OnLateFrame(float seconds) override;

    /// The effect colour of each EquipAttribute, from Attack to BattleSpeed. Index 0 is for no attribute.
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
