/*
 * Checks what lies over the ordinary interface tree: sorted canvases, a mask with a hole, and a
 * filter that lets pointers through. These tests place objects on the stage and compare what is
 * painted or hit at chosen points. A last test follows a key through the frames around its
 * release.
 */
#include "engine/ui/HoleMask.h"
#include "tests/ui/Stage.h"

namespace {

using OverlayTest = Stage;

TEST_F(OverlayTest, SortingCanvasesLieOverTheTreeByTheirOrder) {
    Object& window = Add("Window", {100, 100}, {200, 200});
    auto& group = window.Add<CanvasGroup>();
    Object& high = AddBox("High", {100, 100}, {10, 10}, &window);
    Object& low = AddBox("Low", {100, 100}, {20, 20}, &window);
    Object& plain = AddBox("Plain", {100, 100}, {30, 30});
    // High is created before Low, so only its order can put it on top.
    high.Add<SortingCanvas>().order = 2;
    low.Add<SortingCanvas>();
    group.opacity = 0.5f;

    const auto painted = Painted();
    ASSERT_EQ(painted.size(), 3u);
    EXPECT_THAT(painted[1].box, Box(90, 90, 110, 110));
    EXPECT_THAT(painted[2].box, Box(95, 95, 105, 105));
    // The opacity of the window's group still applies to canvases that are lifted out of the tree.
    EXPECT_EQ(painted[2].color.a, 0.5f);
    EXPECT_EQ(interface.HitAt({100, 100}), &high);
    // 108 is past the edge of High, which ends at 105, but within Low, which ends at 110.
    EXPECT_EQ(interface.HitAt({108, 100}), &low);

    group.takesInput = false;
    EXPECT_EQ(interface.HitAt({100, 100}), &plain);
    window.SetActive(false);
    EXPECT_EQ(Painted().size(), 1u);
}

/// Accumulates the opacity that the painted triangles put on one point.
class PointPainter : public RecordingPainter {
public:
    explicit PointPainter(glm::vec2 point) : point_(point) {}
    float alpha = 0;

    // A point inside lies on the same side of all three edges, so the signs add up to 3 or -3,
    // depending on the winding. Outside, a sign differs, as in 1 + 1 - 1 = 1. A point on an edge
    // gives a 0 and doesn't count, so tests must pick points off the edges. Overlapping triangles
    // add up.
    void PaintTriangles(std::span<const glm::vec2> corners, const Color& color) override {
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            const int sides = Side(corners[i], corners[i + 1]) + Side(corners[i + 1], corners[i + 2]) +
                              Side(corners[i + 2], corners[i]);
            if (std::abs(sides) == 3) alpha += color.a;
        }
    }

private:
    int Side(glm::vec2 from, glm::vec2 to) const {
        const float cross = (to.x - from.x) * (point_.y - from.y) - (to.y - from.y) * (point_.x - from.x);
        return (cross > 0) - (cross < 0);
    }

    glm::vec2 point_;
};

// The mask's centre is (640, 360), so the hole lies around (100, 100). The point (101, 156) is 56
// away, beyond the half height of 50, yet open in the circle; (158, 147) is about 75 away and open
// only in the rectangle.
TEST_F(OverlayTest, AHoleMaskCoversAllButItsHole) {
    auto& mask = Add("Mask", {640, 360}, {1280, 720}).Add<HoleMask>();
    mask.center = {-540, -260};
    mask.halfSize = {60, 50};
    const struct {
        HoleShape shape;
        glm::vec2 point;
        float alpha;
    } cases[] = {
        {HoleShape::Circle, {101, 156}, 0},    {HoleShape::Circle, {158, 147}, 1},
        {HoleShape::Circle, {1279, 719}, 1},   {HoleShape::Rectangle, {158, 147}, 0},
        {HoleShape::Rectangle, {101, 163}, 1}, {HoleShape::Rectangle, {1279, 719}, 1},
    };
    for (const auto& [shape, point, alpha] : cases) {
        mask.shape = shape;
        PointPainter painter(point);
        interface.Paint(painter);
        EXPECT_EQ(painter.alpha, alpha) << EnumName(shape) << " at " << point.x;
    }
}

class PassOverTarget : public Component, public RaycastFilter {
public:
    const RectTransform* target = nullptr;
    bool CatchesPointerAt(glm::vec2 point) const override { return !target->Contains(point); }
    FIELDS(PassOverTarget)
};

TEST_F(OverlayTest, AFilterLetsPointersThrough) {
    Object& target = AddBox("Target", {100, 100}, {50, 50});
    Object& mask = AddBox("Mask", {640, 360}, {1280, 720});
    mask.Add<PassOverTarget>().target = RectTransform::Of(&target);
    // The target ends at x = 125, so 120 falls through the mask above it and 130 does not.
    EXPECT_EQ(interface.HitAt({120, 100}), &target);
    EXPECT_EQ(interface.HitAt({130, 100}), &mask);
}

TEST_F(OverlayTest, AKeyCountsAsReleasedForOneFrame) {
    Do({InputEvent::Pressed(Key::Return)});
    EXPECT_FALSE(interface.KeyReleased(Key::Return));
    Do({InputEvent::Released(Key::Return)});
    EXPECT_TRUE(interface.KeyReleased(Key::Return));
    EXPECT_FALSE(interface.KeyReleased(Key::Up));
    Do({});
    EXPECT_FALSE(interface.KeyReleased(Key::Return));
}

} // namespace
