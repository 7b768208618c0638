#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

// Where an object is: its place relative to its parent, and the one in the world that follows from
// it. The world's matrix is computed when it is asked for and kept until something above changes.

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
    /// Exact as long as nothing above is both turned and stretched unevenly.
    glm::vec3 Scale() const;
    void SetPosition(const glm::vec3& position);
    void SetRotation(const glm::quat& rotation);
    void SetScale(const glm::vec3& scale);

    const glm::mat4& ToWorld() const;
    glm::vec3 PointToWorld(const glm::vec3& local) const;
    /// Along an axis in which something above is scaled to 0, the point is at 0.
    glm::vec3 PointToLocal(const glm::vec3& world) const;

    /// Grows with every change of the world's matrix, so that others can keep what follows from it.
    unsigned Version() const;

private:
    friend class Object;

    /// The place of the object above; none at the root of a scene.
    const Transform* Above() const;
    void MakeStale();
    const glm::mat4& Matrix() const;
    glm::vec3 ToLocal(const glm::vec3& world) const;

    class Object* owner_ = nullptr;
    glm::vec3 position_{0};
    glm::quat rotation_{1, 0, 0, 0};
    glm::vec3 scale_{1};
    mutable glm::mat4 toWorld_{1};
    /// If this is set, it is set in everything below, too.
    mutable bool stale_ = true;
    mutable unsigned version_ = 0;
};

} // namespace engine
