#pragma once

#include "engine/base/VectorValues.h"
#include "engine/ui/Graphic.h"

#include <tuple>

namespace engine {

enum class HoleShape { Circle, Rectangle };
ENUM_NAMES(HoleShape, Circle, Rectangle)

/// Fills its rectangle with a colour, except for a hole with a soft edge: a spotlight. It catches pointers in
/// the hole too, unless a RaycastFilter on its object lets them through.
///
///     HoleMask: {shape: Circle, center: [200, -80], halfSize: [60, 60], color: shade}
class HoleMask final : public Graphic {
public:
    HoleShape shape = HoleShape::Circle;
    /// Counted from the middle of the rectangle.
    glm::vec2 center{0};
    /// Half the width and height of the hole. The radius of a circle is x.
    glm::vec2 halfSize{0};

    glm::vec2 ContentSize(float) const override { return glm::vec2(0); }
    void Paint(Painter& painter, const Look& look) override;

    FIELDS_AFTER(Graphic, HoleMask, shape, center, halfSize)

private:
    void DetectChanges() const override { TrackFields(std::tie(shape, center, halfSize), seen_); }
    void Draw(const Look& look) override;
    /// Returns a point of the hole's outline, moved outward by a distance and counted from the hole's centre.
    glm::vec2 OutlinePoint(int index, float distance) const;

    mutable std::tuple<HoleShape, glm::vec2, glm::vec2> seen_;
};

} // namespace engine
