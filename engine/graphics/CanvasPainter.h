#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Painter.h"

#include <glm/mat2x2.hpp>

#include <vector>

// Paints the interface into a draw list.
//
// A large opaque quad, such as the paper of a window, is also noted as a cover. Each cover moves what is painted from
// then on a step nearer, so the depth test can skip all that lies under it, the world included. Where pixels are drawn
// by the processor, that halves the time of a frame with an open window.

namespace engine {

class TexturePages;

class CanvasPainter final : public Painter {
public:
    explicit CanvasPainter(TexturePages& pages) : pages_(pages) {}

    void Begin();
    const DrawList& Painted() const { return list_; }
    const DrawList& Covers() const { return covers_; }

    void Paint(const Texture& texture, std::span<const PaintedQuad> quads) override;
    void PaintTriangles(std::span<const glm::vec2> corners, const Color& color) override;
    void PushClip(const glm::vec4& rectangle) override;
    void PopClip() override;

private:
    glm::vec4 ToClipSpace(glm::vec2 point) const;
    glm::vec2 WholePixels(const PaintedQuad& quad, glm::vec2 texels) const;
    bool IsCover(const Texture& texture, const PaintedQuad& quad) const;
    void ApplyClip();

    TexturePages& pages_;
    DrawList list_;
    DrawList covers_;
    /// In clip space, of what is painted now.
    float depth_ = 0;
    std::vector<glm::vec4> clips_;
    glm::vec2 toClipSpace_{0};
    float pixelsPerUnit_ = 1;
};

} // namespace engine
