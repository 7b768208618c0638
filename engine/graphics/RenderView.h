#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Renderer.h"

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <array>
#include <initializer_list>
#include <vector>

// A RenderView is one camera's view of a frame: what is in sight, where it shows, and how much light falls on
// it. Renderers draw themselves with it.

namespace engine {

class Camera;
class Lamp;
class TexturePages;
template <class T> class Roster;

/// The lighting of a surface: a factor for its own colours, and the warm light that is added.
struct Light {
    glm::vec3 brightness;
    glm::vec3 warmth;
};

class RenderView {
public:
    void Open(const Camera& camera, View& view, TexturePages& pages, const Roster<Lamp>& lamps);

    const glm::vec3& Position() const { return position_; }
    View& Into() { return *view_; }
    TexturePages& Pages() { return *pages_; }
    float WidthToHeight() const { return widthToHeight_; }

    bool Sees(const Ball& ball) const;
    const glm::mat4& ToClipSpace() const { return toClip_; }
    glm::vec4 Project(const glm::vec3& point) const { return toClip_ * glm::vec4(point, 1); }

    /// Returns whether the area between the projected corners is entirely off the screen.
    static bool Misses(std::initializer_list<glm::vec4> corners);

    /// Returns the point moved toward the camera, so that its screen position stays the same.
    glm::vec3 Nearer(const glm::vec3& point, float distance) const;

    /// Flat things lean toward the camera, so their tops would sink into what stands behind them. This gives a
    /// projected point the depth that it would have if it stood upright at its feet.
    glm::vec4 AsUpright(glm::vec4 projected, const glm::vec3& point, float feet) const;

    /// Selects the lamps that reach the ball, for the following calls of LightAt.
    void LightUp(const Ball& ball);
    bool Lit() const { return !near_.empty(); }
    Light LightAt(const glm::vec3& point) const;

    /// Draws an outline whose width on the screen is constant.
    void DrawLine(DrawList& into, const glm::vec3& from, const glm::vec3& to, float width, std::uint32_t color);

private:
    struct Shining {
        glm::vec3 position;
        float radius;
        glm::vec3 color;
        float brightness;
    };

    View* view_ = nullptr;
    TexturePages* pages_ = nullptr;
    glm::vec3 position_{0};
    glm::mat4 toClip_{1};
    float widthToHeight_ = 1;
    std::array<glm::vec4, 5> sides_{};
    glm::vec3 ambient_{1};
    std::vector<Shining> lamps_;
    std::vector<Shining> near_;
};

} // namespace engine
