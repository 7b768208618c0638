#include "engine/ui/Line.h"

#include <glm/geometric.hpp>

namespace engine {

void Line::Draw(const Look& look) {
    if (from == to) return;
    const glm::vec2 along = glm::normalize(to - from);
    const glm::vec2 side = glm::vec2(-along.y, along.x) * (width / 2);
    const glm::vec2 a = from + look.size / 2.0f, b = to + look.size / 2.0f;
    AddLayer(nullptr).push_back(
        {{a - side, a + side, b + side, b - side}, {0, 0, 1, 1}, look.color.WithAlpha(look.color.a * look.opacity)});
}

} // namespace engine
