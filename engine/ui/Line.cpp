#include "engine/ui/Line.h"

#include <glm/geometric.hpp>

namespace engine {

void Line::Draw(const Look& look) {
    if (from == to) return;
    const glm::vec2 along = glm::normalize(to - from);
    const glm::vec2 across(-along.y, along.x);
    const glm::vec2 a = from + look.size / 2.0f, b = to + look.size / 2.0f;
    auto& quads = AddLayer(nullptr);
    const auto addBand = [&](float bandWidth, float opacity) {
        const glm::vec2 side = across * (bandWidth / 2);
        quads.push_back({{a - side, a + side, b + side, b - side},
                         {0, 0, 1, 1},
                         look.color.WithAlpha(look.color.a * look.opacity * opacity)});
    };
    if (from.x == to.x || from.y == to.y) return addBand(width, 1);
    // Quads have hard edges. Two fainter, wider bands smooth the steps of a slanted line.
    addBand(width + 0.7f, 1 / 3.0f);
    addBand(width, 0.5f);
    addBand(width - 0.7f, 1);
}

} // namespace engine
