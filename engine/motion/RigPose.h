#pragma once

#include "engine/motion/Rig.h"

#include <glm/mat3x2.hpp>

// The current state of one figure: its bones' transforms and its slots' attachments. Animations and code both write
// here, and what nobody writes stays. So the bones are reset before another animation starts, while clothes and colours
// persist.

namespace engine {

class RigPose {
public:
    struct Slot {
        const RigSlot* setup;
        /// Null shows nothing.
        std::shared_ptr<const Attachment> attachment;
        Color color;
        Color dark;
    };

    struct Bone {
        float x;
        float y;
        float rotation;
        float scaleX;
        float scaleY;
    };

    /// Without a rig the figure has no bones and no slots.
    explicit RigPose(std::shared_ptr<const Rig> rig = nullptr);

    /// The figure is to be drawn mirrored: pictures face left, so a flipped figure faces right. Bones and
    /// corners stay as they are.
    bool FlipX = false;
    /// In order of drawing, from the back to the front.
    std::vector<Slot> slots;

    const Rig* GetRig() const { return rig_.get(); }
    Slot* FindSlot(std::string_view name);

    void SetBonesToSetupPose();
    void Apply(const RigAnimation& animation, float time);

    /// Returns the matrix from a bone's space to the figure's.
    const glm::mat3x2& BoneToFigure(int bone) const;
    /// Returns the corners of the slot's attachment in the figure's space: bottom left, top left, top right, bottom
    /// right.
    std::array<glm::vec2, 4> Corners(const Slot& slot) const;

private:
    void UpdateMatrices() const;

    std::shared_ptr<const Rig> rig_;
    std::vector<Bone> bones_;
    mutable std::vector<glm::mat3x2> matrices_;
    mutable bool stale_ = true;
};

} // namespace engine
