/*
 * Caches quads in screen coordinates and hands them to the painter in each Paint. They are rebuilt
 * when a tracked field or the look, which includes the place, has changed.
 */
#include "engine/ui/Graphic.h"

namespace engine {

// Reuses layers of earlier draws to keep their memory. The returned reference holds only until the
// next call, which may move the layers.
std::vector<PaintedQuad>& Graphic::AddLayer(const Texture* texture) {
    if (used_ == layers_.size()) layers_.emplace_back();
    Layer& layer = layers_[used_++];
    layer.texture = texture;
    layer.quads.clear();
    return layer.quads;
}

void Graphic::Paint(Painter& painter, const Look& look) {
    DetectChanges();
    // The versions start out different, so the first Paint draws.
    if (paintedVersion_ != version_ || look != painted_) {
        paintedVersion_ = version_;
        painted_ = look;
        used_ = 0;
        Draw(look);
        for (std::size_t i = 0; i < used_; ++i)
            for (PaintedQuad& quad : layers_[i].quads)
                for (glm::vec2& corner : quad.corners) corner = look.place.ToScreen(corner);
    }
    for (std::size_t i = 0; i < used_; ++i) {
        if (layers_[i].texture)
            painter.Paint(*layers_[i].texture, layers_[i].quads);
        else
            PaintPlain(painter, layers_[i].quads);
    }
}

void Graphic::PaintPlain(Painter& painter, const std::vector<PaintedQuad>& quads) const {
    for (const auto& [corners, region, color] : quads) {
        const glm::vec2 triangles[] = {corners[0], corners[1], corners[2], corners[0], corners[2], corners[3]};
        painter.PaintTriangles(triangles, color);
    }
}

} // namespace engine
