#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <memory>

// A camera looks along its object's z axis. The one on the object tagged "MainCamera" fills the
// screen; one with a target draws into that texture, which raw images can show. Every camera converts
// between the world and the screen, without a display, too: the interface's own camera does only that.
//
//     Camera: {fieldOfView: 48}
//     Camera: {halfHeight: 5}                                    # orthographic, 5 units up and down
//     Camera: {target: Textures/Portrait, only: Figure}          # draws one object and what is below it

namespace engine {

class Camera : public Component {
public:
    /// Vertical, in degrees.
    float fieldOfView = 48;
    /// Half the view's height for an orthographic camera, or 0 for a perspective one.
    float halfHeight = 0;
    Color background{17 / 255.0f, 15 / 255.0f, 25 / 255.0f, 1};
    /// The light where no lamp reaches.
    Color ambient{0.44f, 0.44f, 0.6f, 1};
    std::shared_ptr<const Texture> target;
    Ref<Object> only;
    /// The full-screen effect: "_Float" turns it black from 0 down to -1, "_On" darkens the corners, and "_HoloOn"
    /// multiplies all colours by "_HoloMultiplyColor" and adds "_HoloAddColor".
    std::shared_ptr<const Material> effect;
    FIELDS(Camera, fieldOfView, halfHeight, background, ambient, target, only, effect)

    /// Returns the point's position in screen units, with its depth along the camera's axis as z.
    glm::vec3 WorldToScreen(const glm::vec3& point) const;
    glm::vec3 ScreenToWorld(const glm::vec3& point) const;

    glm::vec3 Position() const;
    /// Returns the matrix from world to clip space, where z runs from -1 (near) to 1 (far).
    glm::mat4 ToClipSpace(float widthToHeight) const;

    void OnShown() override;
    void OnHidden() override;

private:
    glm::quat Rotation() const;
    /// Returns how many screen units one world unit covers at that distance.
    float UnitsAt(float distance) const;
};

} // namespace engine
