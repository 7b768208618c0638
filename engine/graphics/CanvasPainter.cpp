/*
 * Turns the interface's quads and triangles into vertices in clip space. Begin must come first, as
 * it clears both lists and the clips and takes the screen's current scale. Paint sends large
 * opaque areas of one colour to covers_ and the rest to list_, and each cover moves the depth a
 * step nearer for itself and for what follows. Clips nest as a stack and apply to list_ alone.
 */
#include "engine/graphics/CanvasPainter.h"

#include "engine/graphics/Screen.h"
#include "engine/graphics/TexturePages.h"

#include <glm/common.hpp>

#include <cmath>

namespace engine {

namespace {

/// In square units. A smaller cover would cost more than it saves.
constexpr float kSmallestCover = 32 * 32;
constexpr float kDepthStep = 1.0f / 1024;

} // namespace

void CanvasPainter::Begin(float brightness) {
    dimming_ = {brightness, brightness, brightness, 1};
    list_.Clear();
    covers_.Clear();
    depth_ = 1 - kDepthStep;
    clips_.clear();
    toClipSpace_ = 2.0f / Screen::Size();
    pixelsPerUnit_ = Screen::PixelsPerUnit();
}

// Maps 0 to -1 and the screen's full size to 1, so the middle of the screen lands on 0.
glm::vec4 CanvasPainter::ToClipSpace(glm::vec2 point) const {
    return {point * toClipSpace_ - 1.0f, depth_, 1};
}

/// Returns the offset that snaps a quad to whole pixels if it shows its texture at 1:1, where it would otherwise blur.
glm::vec2 CanvasPainter::WholePixels(const PaintedQuad& quad, glm::vec2 texels) const {
    const auto& corners = quad.corners;
    // A quad with slanted edges has no whole pixels to snap to.
    if (corners[0].x != corners[1].x || corners[0].y != corners[3].y) return glm::vec2(0);
    const glm::vec2 first = corners[0] * pixelsPerUnit_, last = corners[2] * pixelsPerUnit_;
    if (std::abs(last.x - first.x - texels.x) > 0.1f || std::abs(last.y - first.y - texels.y) > 0.1f)
        return glm::vec2(0);
    // A corner at pixel 10.3 moves by -0.3, and one at 10.5 goes up to 11. The extra 0.001 makes
    // corners that rounding errors put just below a half go up as well. The result is in screen
    // units again.
    return (glm::floor(first + 0.501f) - first) / pixelsPerUnit_;
}

/// Only a stretched part of a picture is worth looking at: whole pictures hardly ever have just one colour.
bool CanvasPainter::MayCover(const PaintedQuad& quad, glm::vec2 texels) const {
    const glm::vec2 size = quad.corners[2] - quad.corners[0];
    const float area = std::abs(size.x * size.y);
    const bool isStretched = area > std::abs(texels.x * texels.y);
    // A cover can't be clipped, so any open clip rules it out. The depth starts at 1023/1024 and
    // must stay above 0 before a step, which allows 1023 covers after each Begin; later quads are
    // painted normally.
    return area >= kSmallestCover && isStretched && quad.color.a >= 1 && clips_.empty() && depth_ > 0;
}

void CanvasPainter::AddCover(const PaintedQuad& quad, Texture::Pixel color) {
    // The step comes before the vertices are made, so the cover lies in front of everything
    // painted earlier. Later quads share its depth until the next cover.
    depth_ -= kDepthStep;
    // Red is the lowest byte: 0xFF804020 gives 32, 64 and 128, each over 255. The alpha byte is
    // not read.
    const auto channel = [color](int index) { return static_cast<float>(color >> 8 * index & 255) / 255; };
    const Color tinted = Color{channel(0), channel(1), channel(2), 1} * quad.color * dimming_;
    Vertex* vertices = covers_.AddQuad(TexturePages::kSource);
    for (const glm::vec2 corner : quad.corners) *vertices++ = {ToClipSpace(corner), {0, 0}, tinted.Packed(), 0};
}

void CanvasPainter::Paint(const Texture& texture, std::span<const PaintedQuad> quads) {
    const TexturePlace place = pages_.PlaceOf(texture);
    const glm::vec2 size(texture.Size());
    for (const PaintedQuad& quad : quads) {
        if (quad.color.a <= 0) continue;
        const glm::vec4& region = quad.region;
        const auto texels = TexelsOf(region);
        // WholePixels compares signed sizes, so y is negated to match the direction of the
        // corners.
        const glm::vec2 regionSize = (texels[2] - texels[0]) * glm::vec2(size.x, -size.y);
        // The texture is searched for a single colour only after the cheaper tests have passed. If
        // it has none there, the quad is painted normally.
        if (const auto solid = MayCover(quad, regionSize) ? texture.SolidColorIn(region) : std::nullopt) {
            AddCover(quad, *solid);
            continue;
        }
        const glm::vec2 shift = WholePixels(quad, regionSize);
        const std::uint32_t color = (quad.color * dimming_).Premultiplied().Packed();
        Vertex* vertices = list_.AddQuad(place.source);
        // The layer travels in the top byte of the last field.
        for (int i = 0; i < 4; ++i)
            vertices[i] = {ToClipSpace(quad.corners[i] + shift), place.At(texels[i]), color, place.layer << 24};
    }
}

void CanvasPainter::PaintTriangles(std::span<const glm::vec2> corners, const Color& color) {
    if (color.a <= 0) return;
    const TexturePlace white = pages_.White();
    const std::uint32_t packed = (color * dimming_).Premultiplied().Packed();
    const auto vertex = [&](glm::vec2 corner) {
        return Vertex{ToClipSpace(corner), white.At({0.5f, 0.5f}), packed, white.layer << 24};
    };
    // Takes three corners at a time and ignores a remainder: 7 corners make two triangles.
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        Vertex* vertices = list_.AddQuad(white.source);
        for (int corner = 0; corner < 3; ++corner) vertices[corner] = vertex(corners[i + corner]);
        // The list holds quads, so the third corner is repeated and the second half has no area.
        vertices[3] = vertices[2];
    }
}

void CanvasPainter::PushClip(const glm::vec4& rectangle) {
    // An inner clip can't reach beyond the outer one: x from 50 to 150 inside 0 to 100 leaves 50
    // to 100. The top entry therefore already includes all clips below it.
    glm::vec4 inside = rectangle;
    if (!clips_.empty()) {
        const glm::vec4& outer = clips_.back();
        inside = {glm::max(glm::vec2(rectangle), glm::vec2(outer)),
                  glm::min(glm::vec2(rectangle.z, rectangle.w), glm::vec2(outer.z, outer.w))};
    }
    clips_.push_back(inside);
    ApplyClip();
}

// Needs an earlier PushClip that is still open, since the stack must not be empty here.
void CanvasPainter::PopClip() {
    clips_.pop_back();
    ApplyClip();
}

void CanvasPainter::ApplyClip() {
    if (clips_.empty()) return list_.ClearClip();
    // Rounded to whole pixels, as the list takes integers.
    list_.SetClip(glm::ivec4(glm::round(clips_.back() * pixelsPerUnit_)));
}

} // namespace engine
