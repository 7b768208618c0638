/*
 * Holds one figure's bone transforms and slot contents, and turns them into positions in the
 * figure's space. Apply writes an animation's values for a given time over the current state. It
 * and SetBonesToSetupPose only mark the matrices stale; the next BoneToFigure or Corners call
 * rebuilds the whole set. Any new code that writes bones must set the same mark, or old matrices
 * would be returned.
 */
#include "engine/motion/RigPose.h"

#include <glm/trigonometric.hpp>

namespace engine {

namespace {

// The columns are the bone's scaled x axis, its scaled y axis and its origin. At 90 degrees with
// scales of 1 the axes are (0, 1) and (-1, 0), a counter-clockwise turn.
glm::mat3x2 Matrix(const RigPose::Bone& bone) {
    const float angle = glm::radians(bone.rotation);
    const float cos = glm::cos(angle);
    const float sin = glm::sin(angle);
    return {{cos * bone.scaleX, sin * bone.scaleX}, {-sin * bone.scaleY, cos * bone.scaleY}, {bone.x, bone.y}};
}

glm::vec2 Turn(const glm::mat3x2& m, const glm::vec2& v) {
    return m[0] * v.x + m[1] * v.y;
}

// The axes are directions and take only the parent's turn and scale. The origin is a point, so the
// parent's origin is added to it as well.
glm::mat3x2 Below(const glm::mat3x2& parent, const glm::mat3x2& child) {
    return {Turn(parent, child[0]), Turn(parent, child[1]), Turn(parent, child[2]) + parent[2]};
}

} // namespace

RigPose::RigPose(std::shared_ptr<const Rig> rig) : rig_(std::move(rig)) {
    if (!rig_) return;
    slots.reserve(rig_->slots.size());
    // Each slot keeps a pointer into the rig, which stays valid because the pose shares ownership
    // of the rig.
    for (const RigSlot& slot : rig_->slots)
        slots.push_back({&slot, slot.Find(slot.attachment), slot.SetupColor(), slot.SetupDark()});
    bones_.resize(rig_->bones.size());
    matrices_.resize(rig_->bones.size());
    SetBonesToSetupPose();
}

RigPose::Slot* RigPose::FindSlot(std::string_view name) {
    const int index = rig_ ? rig_->FindSlot(name) : -1;
    return index < 0 ? nullptr : &slots[index];
}

void RigPose::SetBonesToSetupPose() {
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        const RigBone& setup = rig_->bones[i];
        bones_[i] = {setup.x, setup.y, setup.rotation, setup.scaleX, setup.scaleY};
    }
    stale_ = true;
}

void RigPose::Apply(const RigAnimation& animation, float time) {
    for (const auto& [name, keys] : animation.bones) {
        const RigBone& setup = rig_->bones[keys.bone];
        Bone& bone = bones_[keys.bone];
        // Keys build on the value at rest, not on the current one, so applying them every frame
        // doesn't add up: 60 at rest and a key of 4 give 64 each time. Channels without keys keep
        // what was last written.
        if (!keys.x.Empty()) bone.x = setup.x + keys.x.At(time);
        if (!keys.y.Empty()) bone.y = setup.y + keys.y.At(time);
        if (!keys.rotation.Empty()) bone.rotation = setup.rotation + keys.rotation.At(time);
        if (!keys.scaleX.Empty()) bone.scaleX = setup.scaleX * keys.scaleX.At(time);
        if (!keys.scaleY.Empty()) bone.scaleY = setup.scaleY * keys.scaleY.At(time);
    }
    for (const auto& [name, keys] : animation.slots) {
        Slot& slot = slots[keys.slot];
        const auto* attachment = keys.attachments.At(time);
        // A null result leaves the slot's picture alone, whereas a result that points to a null
        // attachment hides the slot.
        if (attachment && slot.attachment != *attachment) slot.attachment = *attachment;
        slot.color = {keys.red.At(time, slot.color.r), keys.green.At(time, slot.color.g),
                      keys.blue.At(time, slot.color.b), keys.alpha.At(time, slot.color.a)};
    }
    stale_ = true;
}

const glm::mat3x2& RigPose::BoneToFigure(int bone) const {
    if (stale_) UpdateMatrices();
    return matrices_[bone];
}

std::array<glm::vec2, 4> RigPose::Corners(const Slot& slot) const {
    // The slot must have an attachment, since one that shows nothing has no corners to turn.
    const glm::mat3x2& bone = BoneToFigure(slot.setup->boneIndex);
    std::array<glm::vec2, 4> corners = slot.attachment->corners;
    for (glm::vec2& corner : corners) corner = Turn(bone, corner) + bone[2];
    return corners;
}

/// One pass is enough, since parents come before their children in the list of bones.
void RigPose::UpdateMatrices() const {
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        const int parent = rig_->bones[i].parentIndex;
        matrices_[i] = parent < 0 ? Matrix(bones_[i]) : Below(matrices_[parent], Matrix(bones_[i]));
    }
    stale_ = false;
}

} // namespace engine
