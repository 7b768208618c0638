/*
 * Keeps a world matrix that is computed when it is read. Setters mark the transform and its
 * descendants as stale, and Matrix recomputes from the topmost stale ancestor down. ToWorld and
 * PointToLocal first let the object update its place, then use Matrix and ToLocal, which climb the
 * parents without doing so again.
 */
#include "engine/scene/Transform.h"

#include "engine/scene/Object.h"

namespace engine {

static glm::vec3 Divide(const glm::vec3& a, const glm::vec3& b) {
    // A divisor of 0 gives 0 on that axis: (6, 4, 5) by (2, 0, 1) is (3, 0, 5).
    return {b.x != 0 ? a.x / b.x : 0, b.y != 0 ? a.y / b.y : 0, b.z != 0 ? a.z / b.z : 0};
}

void Transform::SetLocalPosition(const glm::vec3& position) {
    if (position != position_) {
        position_ = position;
        MakeStale();
    }
    // The placer is told even if the position is unchanged, because it must hold it from now on.
    // It isn't told while placing_ is set.
    if (owner_ && owner_->placer_ && !owner_->placing_) owner_->placer_->KeepPosition();
}

void Transform::SetLocalRotation(const glm::quat& rotation) {
    if (rotation == rotation_) return;
    rotation_ = rotation;
    MakeStale();
}

void Transform::SetLocalAngles(const glm::vec3& degrees) {
    const glm::vec3 angles = glm::radians(degrees);
    SetLocalRotation(glm::angleAxis(angles.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angles.x, glm::vec3(1, 0, 0)) *
                     glm::angleAxis(angles.z, glm::vec3(0, 0, 1)));
}

void Transform::SetLocalScale(const glm::vec3& scale) {
    if (scale == scale_) return;
    scale_ = scale;
    MakeStale();
}

void Transform::Reset() {
    SetLocalPosition(glm::vec3(0));
    SetLocalRotation(glm::quat(1, 0, 0, 0));
    SetLocalScale(glm::vec3(1));
}

const Transform* Transform::Above() const {
    const Object* parent = owner_ ? owner_->Parent() : nullptr;
    return parent ? &parent->place_ : nullptr;
}

void Transform::MakeStale() {
    // Descendants of a stale transform are stale already, so the walk can end here. Matrix keeps
    // this true by refreshing the ancestors before it clears the flag.
    if (stale_) return;
    stale_ = true;
    if (!owner_) return;
    for (const auto& child : owner_->children_) child->place_.MakeStale();
}

const glm::mat4& Transform::ToWorld() const {
    if (owner_) owner_->UpdatePlace();
    return Matrix();
}

const glm::mat4& Transform::Matrix() const {
    if (!stale_) return toWorld_;
    const glm::mat3 turned = glm::mat3_cast(rotation_);
    toWorld_ = {glm::vec4(turned[0] * scale_.x, 0), glm::vec4(turned[1] * scale_.y, 0),
                glm::vec4(turned[2] * scale_.z, 0), glm::vec4(position_, 1)};
    if (const Transform* above = Above()) toWorld_ = above->Matrix() * toWorld_;
    stale_ = false;
    // Several changes between two reads count as one, which is why Version calls ToWorld first.
    ++version_;
    return toWorld_;
}

unsigned Transform::Version() const {
    ToWorld();
    return version_;
}

glm::vec3 Transform::Position() const {
    return glm::vec3(ToWorld()[3]);
}

glm::quat Transform::Rotation() const {
    const Transform* above = Above();
    return above ? above->Rotation() * rotation_ : rotation_;
}

glm::vec3 Transform::Scale() const {
    const Transform* above = Above();
    return above ? above->Scale() * scale_ : scale_;
}

glm::vec3 Transform::PointToWorld(const glm::vec3& local) const {
    return glm::vec3(ToWorld() * glm::vec4(local, 1));
}

glm::vec3 Transform::PointToLocal(const glm::vec3& world) const {
    if (owner_) owner_->UpdatePlace();
    return ToLocal(world);
}

glm::vec3 Transform::ToLocal(const glm::vec3& world) const {
    const Transform* above = Above();
    const glm::vec3 inParent = above ? above->ToLocal(world) : world;
    // Undoes position, rotation and scale in the reverse order of Matrix. At a root with position
    // (5, 0, 0) and scale 2, the world point (9, 0, 0) becomes (2, 0, 0). The conjugate is the
    // inverse just for a unit quaternion.
    return Divide(glm::conjugate(rotation_) * (inParent - position_), scale_);
}

void Transform::SetPosition(const glm::vec3& position) {
    const Transform* above = Above();
    SetLocalPosition(above ? above->PointToLocal(position) : position);
}

void Transform::SetRotation(const glm::quat& rotation) {
    const Transform* above = Above();
    SetLocalRotation(above ? glm::conjugate(above->Rotation()) * rotation : rotation);
}

void Transform::SetScale(const glm::vec3& scale) {
    const Transform* above = Above();
    // To reach a world scale of 6 below a parent of scale 2, the local scale becomes 3.
    SetLocalScale(above ? Divide(scale, above->Scale()) : scale);
}

} // namespace engine
