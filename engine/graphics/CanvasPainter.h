#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Painter.h"

#include <glm/mat2x2.hpp>

#include <vector>

// Paints the interface into a draw list.

namespace engine {

class TexturePages;

class CanvasPainter final : public Painter {
public:
    explicit CanvasPainter(TexturePages& pages) : pages_(pages) {}

    void Begin();
    const DrawList& Painted() const { return list_; }

    void Paint(const Texture& texture, std::span<const PaintedQuad> quads) override;
    void PaintTriangles(std::span<const glm::vec2> corners, const Color& color) override;
    void PushClip(const glm::vec4& rectangle) override;
    void PopClip() override;

private:
    glm::vec4 ToClipSpace(glm::vec2 point) const;
    glm::vec2 WholePixels(const PaintedQuad& quad, glm::vec2 texels) const;
    void ApplyClip();

    TexturePages& pages_;
    DrawList list_;
    std::vector<glm::vec4> clips_;
    glm::vec2 toClipSpace_{0};
    float pixelsPerUnit_ = 1;
};

} // namespace engine
