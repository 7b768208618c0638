#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

// An object's local position, rotation and scale, and the world transform that follows from them. The world matrix is
// computed on demand and cached until this or an ancestor's transform changes.

namespace engine {

class Transform {
public:
    const glm::vec3& LocalPosition() const { return position_; }
    const glm::quat& LocalRotation() const { return rotation_; }
    const glm::vec3& LocalScale() const { return scale_; }
    void SetLocalPosition(const glm::vec3& position);
    void SetLocalRotation(const glm::quat& rotation);
    /// Degrees about x, y and z; the turn about z comes first, then x, then y.
    void SetLocalAngles(const glm::vec3& degrees);
    void SetLocalScale(const glm::vec3& scale);
    void Reset();

    glm::vec3 Position() const;
    glm::quat Rotation() const;
    /// Returns the world scale. It is exact unless an ancestor is both rotated and scaled unevenly.
    glm::vec3 Scale() const;
    void SetPosition(const glm::vec3& position);
    void SetRotation(const glm::quat& rotation);
    void SetScale(const glm::vec3& scale);

    const glm::mat4& ToWorld() const;
    glm::vec3 PointToWorld(const glm::vec3& local) const;
    /// Converts a world point to local space. An axis that is scaled to 0 gives 0.
    glm::vec3 PointToLocal(const glm::vec3& world) const;

    /// Returns a number that grows with every change of the world matrix, for others' caches.
    unsigned Version() const;

private:
    friend class Object;

    /// Returns the parent's transform, or null at the root of a scene.
    const Transform* Above() const;
    void MakeStale();
    const glm::mat4& Matrix() const;
    glm::vec3 ToLocal(const glm::vec3& world) const;

    class Object* owner_ = nullptr;
    glm::vec3 position_{0};
    glm::quat rotation_{1, 0, 0, 0};
    glm::vec3 scale_{1};
    mutable glm::mat4 toWorld_{1};
    /// If this is set, it is set in all descendants too.
    mutable bool stale_ = true;
    mutable unsigned version_ = 0;
};

} // namespace engine
