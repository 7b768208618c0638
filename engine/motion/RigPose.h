#pragma once

#include "engine/motion/Rig.h"

#include <glm/mat3x2.hpp>

// How one figure looks at the moment: where its bones are and what its slots show. Animations and
// code both write here, and what nobody writes stays. So before another animation the bones are put
// back to rest, while clothes and colours last.

namespace engine {

class RigPose {
public:
    struct Slot {
        const RigSlot* setup;
        /// None shows nothing.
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

    /// From the space of a bone to the one of the figure.
    const glm::mat3x2& BoneToFigure(int bone) const;
    /// Where the figure shows the slot's attachment: bottom left, top left, top right, bottom right.
    std::array<glm::vec2, 4> Corners(const Slot& slot) const;

private:
    void UpdateMatrices() const;

    std::shared_ptr<const Rig> rig_;
    std::vector<Bone> bones_;
    mutable std::vector<glm::mat3x2> matrices_;
    mutable bool stale_ = true;
};

} // namespace engine
