#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"

#include <vector>

// Paints the interface into a draw list.
//
// A quad of one opaque colour, such as the middle of a window's paper, goes into a list of its own: the covers. Each
// cover moves what is painted from then on a step nearer. Covers are drawn first and without a texture, and the depth
// test then skips all that lies under them, the world included. In a software renderer that halves the time of a
// frame with an open window.

namespace engine {

class TexturePages;

class CanvasPainter final : public Painter {
public:
    explicit CanvasPainter(TexturePages& pages) : pages_(pages) {}

    void Begin(float brightness);
    const DrawList& Painted() const { return list_; }
    const DrawList& Covers() const { return covers_; }

    void Paint(const Texture& texture, std::span<const PaintedQuad> quads) override;
    void PaintTriangles(std::span<const glm::vec2> corners, const Color& color) override;
    void PushClip(const glm::vec4& rectangle) override;
    void PopClip() override;

private:
    glm::vec4 ToClipSpace(glm::vec2 point) const;
    glm::vec2 WholePixels(const PaintedQuad& quad, glm::vec2 texels) const;
    bool MayCover(const PaintedQuad& quad, glm::vec2 texels) const;
    void AddCover(const PaintedQuad& quad, Texture::Pixel color);
    void ApplyClip();

    TexturePages& pages_;
    DrawList list_;
    DrawList covers_;
    /// Multiplies all colours.
    Color dimming_;
    /// In clip space, of what is painted now.
    float depth_ = 0;
    std::vector<glm::vec4> clips_;
    glm::vec2 toClipSpace_{0};
    float pixelsPerUnit_ = 1;
};

} // namespace engine
