#include "engine/graphics/GlyphShape.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// Returns a shape that is larger by `border` on each side. `value` gives each pixel, in the glyph's own coordinates.
template <class Value> GlyphShape Grow(const GlyphShape& glyph, glm::ivec2 border, Value value) {
    GlyphShape grown(glyph.size + 2 * border);
    auto next = grown.pixels.begin();
    for (int y = 0; y < grown.size.y; ++y)
        for (int x = 0; x < grown.size.x; ++x) *next++ = std::min(value(glm::ivec2(x, y) - border), 1.0f);
    return grown;
}

} // namespace

float GlyphShape::At(glm::ivec2 at) const {
    const bool inside = at.x >= 0 && at.y >= 0 && at.x < size.x && at.y < size.y;
    return inside ? pixels[static_cast<std::size_t>(at.y) * size.x + at.x] : 0;
}

GlyphShape GlyphShape::Bold(float width) const {
    GlyphShape bold = *this;
    for (float left = width; left > 0; left -= 1) {
        const auto widen = [&](glm::ivec2 along, float part) {
            const GlyphShape& thin = bold;
            return Grow(thin, along, [&, along, part](glm::ivec2 at) {
                return thin.At(at) + part * (thin.At(at - along) + thin.At(at + along));
            });
        };
        // Horizontal strokes are closer together, so they are thickened by half as much.
        bold = widen({1, 0}, std::min(left, 1.0f));
        bold = widen({0, 1}, std::min(left, 1.0f) / 2);
    }
    return bold;
}

GlyphShape GlyphShape::Outline(int width) const {
    return Grow(*this, glm::ivec2(width), [&](glm::ivec2 at) {
        float most = 0;
        for (int y = -width; y <= width; ++y)
            for (int x = -width; x <= width; ++x) {
                // A round pen with a soft edge.
                const float reach =
                    static_cast<float>(width) + 0.5f - std::hypot(static_cast<float>(x), static_cast<float>(y));
                if (reach > 0) most = std::max(most, std::min(reach, 1.0f) * At(at + glm::ivec2(x, y)));
            }
        return most;
    });
}

} // namespace engine
