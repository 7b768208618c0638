/*
 * Converts points between world and screen, and builds the matrix for drawing. Both ways go
 * through camera space, where z is the depth, and UnitsAt supplies the scale there. The camera is
 * in the renderer's list only while shown, but the conversions don't depend on that.
 */
#include "engine/graphics/Camera.h"

#include "engine/graphics/Screen.h"
#include "engine/graphics/WorldRenderer.h"
#include "engine/scene/Object.h"

#include <cmath>

namespace engine {

namespace {

constexpr float kNearPlane = 0.5f;
constexpr float kFarPlane = 80;

} // namespace

void Camera::OnShown() {
    GetWorld()->Get<WorldRenderer>().cameras.Add(*this);
}
void Camera::OnHidden() {
    GetWorld()->Get<WorldRenderer>().cameras.Remove(*this);
}

glm::vec3 Camera::Position() const {
    return Owner() ? Owner()->Place().Position() : glm::vec3(0);
}
glm::quat Camera::Rotation() const {
    return Owner() ? Owner()->Place().Rotation() : glm::quat(1, 0, 0, 0);
}

float Camera::UnitsAt(float distance) const {
    // An orthographic scale ignores distance: with halfHeight 5, one unit is a tenth of the
    // screen's height.
    if (halfHeight > 0) return Screen::kHeight / 2 / halfHeight;
    // Keeps a point in the camera's own plane from dividing by zero. Negative distances stay
    // negative.
    const float side = std::abs(distance) < 1e-4f ? 1e-4f : distance;
    return Screen::kHeight / 2 / std::tan(glm::radians(fieldOfView) / 2) / side;
}

glm::vec3 Camera::WorldToScreen(const glm::vec3& point) const {
    const glm::vec3 seen = glm::inverse(Rotation()) * (point - Position());
    return {Screen::Size() / 2.0f + glm::vec2(seen) * UnitsAt(seen.z), seen.z};
}

glm::vec3 Camera::ScreenToWorld(const glm::vec3& point) const {
    // Undoes WorldToScreen, so z must be the depth along the axis, not a world coordinate.
    const glm::vec2 seen = (glm::vec2(point) - Screen::Size() / 2.0f) / UnitsAt(point.z);
    return Position() + Rotation() * glm::vec3(seen, point.z);
}

glm::mat4 Camera::ToClipSpace(float widthToHeight) const {
    const glm::mat4 toCamera = glm::mat4_cast(glm::inverse(Rotation())) * glm::translate(glm::mat4(1), -Position());
    const float depth = kFarPlane - kNearPlane;
    glm::mat4 toClip(0);
    if (halfHeight > 0) {
        toClip[0][0] = 1 / (halfHeight * widthToHeight);
        toClip[1][1] = 1 / halfHeight;
        toClip[2][2] = 2 / depth;
        toClip[3] = {0, 0, -(kFarPlane + kNearPlane) / depth, 1};
    } else {
        const float scale = 1 / std::tan(glm::radians(fieldOfView) / 2);
        toClip[0][0] = scale / widthToHeight;
        toClip[1][1] = scale;
        // The 1 copies the depth into w, for the perspective division. At the near plane z becomes
        // -0.5 with w 0.5, hence -1; at 80 both are 80, hence 1.
        toClip[2] = {0, 0, (kFarPlane + kNearPlane) / depth, 1};
        toClip[3][2] = -2 * kFarPlane * kNearPlane / depth;
    }
    return toClip * toCamera;
}

} // namespace engine
