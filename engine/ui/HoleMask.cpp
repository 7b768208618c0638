#include "engine/ui/HoleMask.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <cmath>
#include <numbers>

// Both shapes are rounded rectangles: a circle has no straight sides, a rectangle no radius. The mask is a set
// of rings around that outline, each more opaque than the last. The outermost reaches past the widget and is clipped.

namespace engine {

static constexpr int kPointsPerCorner = 16;
static constexpr int kOutlinePoints = 4 * kPointsPerCorner;
static constexpr int kSoftRings = 8;
static constexpr float kSoftRingWidth = 1.25f;

glm::vec2 HoleMask::OutlinePoint(int index, float distance) const {
    const int corner = index / kPointsPerCorner % 4;
    const float quarters = float(corner) + float(index % kPointsPerCorner) / (kPointsPerCorner - 1);
    const float angle = quarters * std::numbers::pi_v<float> / 2;
    const glm::vec2 outward(std::cos(angle), std::sin(angle));
    if (shape == HoleShape::Circle) return outward * (halfSize.x + distance);
    const glm::vec2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
    return side * halfSize + outward * distance;
}

void HoleMask::Draw(const Look& look) {
    const glm::vec2 middle = look.size / 2.0f + center;
    const float pastTheWidget = glm::length(look.size) + glm::length(center);
    std::vector<PaintedQuad>& quads = AddLayer(nullptr);
    for (int ring = 0; ring <= kSoftRings; ++ring) {
        const float inner = float(ring) * kSoftRingWidth;
        const float outer = ring < kSoftRings ? inner + kSoftRingWidth : pastTheWidget;
        const Color shade = look.color.WithAlpha(look.color.a * look.opacity * float(ring + 1) / (kSoftRings + 1));
        for (int i = 0; i < kOutlinePoints; ++i)
            quads.push_back({{middle + OutlinePoint(i, inner), middle + OutlinePoint(i, outer),
                              middle + OutlinePoint(i + 1, outer), middle + OutlinePoint(i + 1, inner)},
                             {0, 0, 1, 1},
                             shade});
    }
}

void HoleMask::Paint(Painter& painter, const Look& look) {
    const glm::vec2 one = look.place.origin, other = look.place.ToScreen(look.size);
    painter.PushClip({glm::min(one, other), glm::max(one, other)});
    Graphic::Paint(painter, look);
    painter.PopClip();
}

} // namespace engine
