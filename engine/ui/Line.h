#pragma once

#include "engine/base/VectorValues.h"
#include "engine/ui/Graphic.h"

#include <tuple>

namespace engine {

/// A straight line between two points, counted from the middle of its rectangle.
///
///     Line: {from: [0, 0], to: [120, -80], width: 6, color: rim}
class Line final : public Graphic {
public:
    glm::vec2 from{0};
    glm::vec2 to{0};
    float width = 4;

    Line() { raycastTarget = false; }

    glm::vec2 ContentSize(float) const override { return glm::vec2(0); }

    FIELDS_AFTER(Graphic, Line, from, to, width)

private:
    void DetectChanges() const override { TrackFields(std::tie(from, to, width), seen_); }
    void Draw(const Look& look) override;

    mutable std::tuple<glm::vec2, glm::vec2, float> seen_;
};

} // namespace engine
