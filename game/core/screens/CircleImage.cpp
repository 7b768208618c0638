/*
 * Builds a disc or ring from one-unit-high strips, two for each height, left and right of the
 * centre. The setters count sprite changes, and DetectChanges compares that count along with the
 * shape fields.
 */
#include "game/core/screens/CircleImage.h"

#include "game/core/screens/UIUtil.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

// A painted quad shows an upright box of its texture, so the circle is made of thin horizontal strips.

namespace game {

REGISTER_COMPONENTS(CircleImage)

void CircleImage::SetSprite(const std::shared_ptr<const Sprite>& value) {
    // The count, not the pointer, is what DetectChanges tracks, so a change has to raise it.
    if (SetPropertyUtilityExt::SetClass(sprite, value)) ++spriteChanges_;
}

void CircleImage::SetOverrideSprite(const std::shared_ptr<const Sprite>& value) {
    if (SetPropertyUtilityExt::SetClass(overrideSprite_, value)) ++spriteChanges_;
}

/// Returns half the width of a circle at that height above its centre, or 0 outside it.
static float HalfChord(float radius, float height) {
    // The clamp keeps the root real above the circle: radius 3 at height 4 gives 0, not the root
    // of -7.
    return std::sqrt(std::max(0.0f, radius * radius - height * height));
}

void CircleImage::Draw(const Look& look) {
    constexpr float kStripHeight = 1;
    static const Sprite plain;
    const Sprite& shown = Shown() ? *Shown() : plain;
    const glm::vec4& region = shown.region;
    const Color shade = look.color.WithAlpha(look.color.a * look.opacity);
    std::vector<PaintedQuad>& quads = AddLayer(shown.texture.get());

    const auto addStrip = [&](float left, float right, float height) {
        const glm::vec2 a = look.size / 2.0f + glm::vec2(left, height - kStripHeight / 2);
        const glm::vec2 b = a + glm::vec2(right - left, kStripHeight);
        // The region's y is its top edge and w its bottom, while heights here grow upwards, hence
        // the swap.
        const glm::vec2 leftBottom(region.x, region.w), rightTop(region.z, region.y);
        const glm::vec2 from = glm::mix(leftBottom, rightTop, a / look.size);
        const glm::vec2 to = glm::mix(leftBottom, rightTop, b / look.size);
        quads.push_back({{a, {a.x, b.y}, b, {b.x, a.y}}, {from.x, to.y, to.x, from.y}, shade});
    };

    const float radius = std::min(look.size.x, look.size.y) / 2;
    // A thickness of at least the radius leaves no hole, so the ring becomes a full disc.
    const float holeRadius = fill ? 0 : std::max(0.0f, radius - thickness);
    // Heights are strip centres: radius 5 gives -4.5 to 4.5, ten strips. With thickness 2, the
    // strips at 0.5 run from about 2.96 to 4.97 on each side; beyond the hole's height of 3, inner
    // is 0 and they meet in the middle.
    for (float height = kStripHeight / 2 - radius; height < radius; height += kStripHeight) {
        const float outer = HalfChord(radius, height), inner = HalfChord(holeRadius, height);
        addStrip(-outer, -inner, height);
        addStrip(inner, outer, height);
    }
}

} // namespace game
