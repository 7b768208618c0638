/*
 * Turns a camera into what renderers need for culling, projecting and lighting. Open comes first,
 * because the other methods work from the matrix, planes and lamps that it stores. For each object
 * LightUp then narrows those lamps to the ones in reach, and LightAt sums only these, so its
 * result depends on the latest LightUp.
 */
#include "engine/graphics/RenderView.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Lamp.h"
#include "engine/graphics/Roster.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TexturePages.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// Returns the cross-section of a line as a texture: transparent at both edges, solid between.
const Texture& LinePicture() {
    // Static, so it is built once, at the first call. The first and last of its eight rows are
    // clear.
    static const Texture picture({8, 8}, [] {
        std::vector<Texture::Pixel> pixels(64, 0xffffffff);
        std::fill_n(pixels.begin(), 8, 0);
        std::fill_n(pixels.end() - 8, 8, 0);
        return pixels;
    }());
    return picture;
}

// GLM indexes the column first, so a row is gathered from all four columns.
glm::vec4 Row(const glm::mat4& matrix, int row) {
    return {matrix[0][row], matrix[1][row], matrix[2][row], matrix[3][row]};
}

glm::vec3 Rgb(const Color& color) {
    return {color.r, color.g, color.b};
}

} // namespace

void RenderView::Open(const Camera& camera, View& view, TexturePages& pages, const Roster<Lamp>& lamps) {
    view_ = &view;
    pages_ = &pages;
    position_ = camera.Position();
    const glm::vec2 size = camera.target ? glm::vec2(camera.target->Size()) : Screen::Size();
    widthToHeight_ = size.x / size.y;
    toClip_ = camera.ToClipSpace(widthToHeight_);
    ambient_ = Rgb(camera.ambient);

    // A point is in sight where -w <= x <= w, and likewise for y, so each sum or difference of
    // rows is a plane that is positive inside. The fifth is the near side; the far side has none,
    // so distance alone hides nothing.
    const glm::vec4 x = Row(toClip_, 0), y = Row(toClip_, 1), z = Row(toClip_, 2), w = Row(toClip_, 3);
    sides_ = {w + x, w - x, w + y, w - y, w + z};
    // With normals of length 1, a dot product is a distance in world units, which Sees can compare
    // with a radius.
    for (glm::vec4& side : sides_) side /= glm::length(glm::vec3(side));

    lamps_.clear();
    // Brightness is taken once here, so every point lit in this frame gets the same flicker.
    for (const Lamp* lamp : lamps)
        if (lamp->Running() && lamp->intensity > 0)
            lamps_.push_back({lamp->Owner()->Place().Position(), lamp->radius, Rgb(lamp->color), lamp->Brightness()});
}

// A ball is rejected only when it lies wholly beyond one plane: with radius 2, a middle 1 unit
// outside still counts as seen.
bool RenderView::Sees(const Ball& ball) const {
    return std::all_of(sides_.begin(), sides_.end(), [&](const glm::vec4& side) {
        return glm::dot(glm::vec3(side), ball.middle) + side.w > -ball.radius;
    });
}

bool RenderView::Misses(std::initializer_list<glm::vec4> corners) {
    // One bit for each side of the picture that a corner lies beyond.
    unsigned beyond = ~0u;
    // The bits are combined with "and", so all corners must lie beyond the same side. One corner
    // off the left and one off the right give 1 & 2 = 0, since the area between them may cross the
    // screen.
    for (const glm::vec4& corner : corners)
        beyond &= (corner.x < -corner.w) | (corner.x > corner.w) << 1 | (corner.y < -corner.w) << 2 |
                  (corner.y > corner.w) << 3;
    return beyond != 0;
}

glm::vec4 RenderView::AsUpright(glm::vec4 projected, const glm::vec3& point, float feet) const {
    // The point on the same line of sight that is at the depth of the feet.
    const float away = point.z - position_.z;
    // The division below needs a point clearly in front of the camera.
    if (away <= 0.01f) return projected;
    const float share = (feet - position_.z) / away;
    const glm::vec3 upright = position_ + (point - position_) * share;
    const glm::vec4 there = Project(upright);
    // The GPU divides z by w later, so the new depth is multiplied by the point's own w; x, y and
    // w stay as they were.
    if (there.w > 0.01f) projected.z = there.z / there.w * projected.w;
    return projected;
}

glm::vec3 RenderView::Nearer(const glm::vec3& point, float distance) const {
    return point + glm::normalize(position_ - point) * distance;
}

void RenderView::LightUp(const Ball& ball) {
    near_.clear();
    for (const Shining& lamp : lamps_) {
        const glm::vec3 away = lamp.position - ball.middle;
        const float reach = lamp.radius + ball.radius;
        if (glm::dot(away, away) < reach * reach) near_.push_back(lamp);
    }
}

Light RenderView::LightAt(const glm::vec3& point) const {
    float sum = 0;
    glm::vec3 warmth(0);
    for (const Shining& lamp : near_) {
        const glm::vec3 away = lamp.position - point;
        // Light falls smoothly to 0 at the radius. With radius 6 and distance 3, left is 1 - 9/36
        // = 0.75, and the light is 0.5625 times the brightness.
        const float left = 1 - glm::dot(away, away) / (lamp.radius * lamp.radius);
        if (left <= 0) continue;
        const float light = left * left * lamp.brightness;
        sum += light;
        warmth += lamp.color * lamp.color * light;
    }
    // Lamps fill the gap between the ambient light and 1, never beyond: ambient 0.4 and a sum of
    // 0.5 give 0.4 + 0.6 * 0.75 = 0.85. The warmth has no such limit here.
    return {ambient_ + (1.0f - ambient_) * std::min(sum * 1.5f, 1.0f), warmth * 0.28f};
}

void RenderView::DrawLine(DrawList& into, const glm::vec3& from, const glm::vec3& to, float width,
                          std::uint32_t color) {
    // The ends move toward the camera to get a smaller depth than the faces they border, which
    // would otherwise compete with the line.
    glm::vec4 ends[2] = {Project(Nearer(from, 0.12f)), Project(Nearer(to, 0.12f))};
    // What lies behind the camera has no place on the screen: cut the line off before that.
    constexpr float nearest = 0.1f;
    if (ends[0].w < nearest && ends[1].w < nearest) return;
    for (int i = 0; i < 2; ++i)
        if (ends[i].w < nearest) {
            // Moves the end to where w is exactly nearest: for w 2.1 and -1.9 the factor is 2 / 4,
            // and 2.1 - 4 * 0.5 = 0.1.
            const glm::vec4& other = ends[1 - i];
            ends[i] = other + (ends[i] - other) * ((other.w - nearest) / (other.w - ends[i].w));
        }

    if (Misses({ends[0], ends[1]})) return;

    const glm::vec2 shape(widthToHeight_, 1);
    // Scaling x by the screen's shape gives both axes the same unit, so lengths and right angles
    // hold.
    const glm::vec2 along = (glm::vec2(ends[1]) / ends[1].w - glm::vec2(ends[0]) / ends[0].w) * shape;
    const float length = glm::length(along);
    // A line seen end on has no direction to widen across.
    if (length < 1e-5f) return;
    // Half a unit more on each side for the soft edge, and square ends that fill the corners.
    const float half = (width + 1) / Screen::kHeight;
    // Clip space is 2 high, so width 4 gives 5/720, which is 2.5 units to each side.
    const glm::vec2 forward = along / length * half, aside(-forward.y, forward.x);

    const TexturePlace place = pages_->PlaceOf(LinePicture());
    const auto vertex = [&](int end, float side) {
        const glm::vec4& at = ends[end];
        // Multiplying by w cancels the later perspective division, which keeps the width constant
        // on the screen.
        const glm::vec2 shift = (aside * side + forward * (end == 0 ? -0.7f : 0.7f)) / shape * at.w;
        return Vertex{{at.x + shift.x, at.y + shift.y, at.z, at.w},
                      place.At({0.5f, 0.5f - side * 0.4375f}),
                      color,
                      place.layer << 24};
    };
    Vertex* vertices = into.AddQuad(place.source);
    vertices[0] = vertex(0, -1);
    vertices[1] = vertex(0, 1);
    vertices[2] = vertex(1, 1);
    vertices[3] = vertex(1, -1);
}

} // namespace engine
