/*
 * Computes the slots of a rectangle's children for lines and grids. Arrange takes off the padding
 * and calls Place, which measures the children and hands each one to Put, the step that writes the
 * slot. ContentSize measures by the same rules but moves nothing. Both walk the children through
 * ForEachShown, so hidden ones take up no room.
 */
#include "engine/ui/Layout.h"

#include "engine/ui/RectTransform.h"

#include <glm/common.hpp>

#include <algorithm>

namespace engine {

template <class Visit> void Layout::ForEachShown(const RectTransform& rect, Visit&& visit) {
    for (const auto& child : rect.Owner()->Children())
        if (IsShown(*child))
            if (RectTransform* placed = RectTransform::Of(child.get())) visit(*placed);
}

glm::vec2 Layout::SizeOf(const RectTransform& child, float width, float limit) {
    return child.SizeInLayout(width, limit);
}

void Layout::Put(const RectTransform& rect, RectTransform& child, glm::vec2 corner, glm::vec2 size) const {
    // Slots are counted from the rectangle's pivot with y upward, while corner counts downward. In
    // a 200 by 100 rectangle with a centred pivot and padding 10, a 40 by 20 child at corner (0,
    // 0) gets its lower left corner at (-90, 20).
    const glm::vec2 upperLeft = glm::vec2(0, rect.size_.y) - rect.Pivot() * rect.size_;
    child.slot_ = {upperLeft + glm::vec2(padding + corner.x, -padding - corner.y - size.y), size};
}

void Layout::Arrange(const RectTransform& rect) {
    if (Enabled()) Place(rect, glm::max(rect.size_ - 2 * padding, 0.0f));
}

// Lines

static float Offset(LayoutAlign align, float room) {
    // The room is negative when the children overflow: at -20, Center gives -10, so they stick out
    // equally on both sides.
    if (align == LayoutAlign::Start) return 0;
    return align == LayoutAlign::Center ? room / 2 : room;
}

glm::vec2 LineLayout::ChildSize(const RectTransform& child, glm::vec2 room) const {
    if (axis_ == 1) return SizeOf(child, stretch ? room.x : 0, room.x);
    const glm::vec2 size = SizeOf(child, 0, 0);
    // ContentSize passes a height of 0, so a stretched row is still measured by its children's own
    // heights.
    return {size.x, stretch && room.y > 0 ? room.y : size.y};
}

glm::vec2 LineLayout::ContentSize(const RectTransform& rect, float width) const {
    const glm::vec2 room(std::max(width - 2 * padding, 0.0f), 0);
    glm::vec2 total(0);
    int count = 0;
    ForEachShown(rect, [&](const RectTransform& child) {
        const glm::vec2 size = ChildSize(child, room);
        // Spacing is added before each child but the first: three children of 40 with spacing 10
        // take 140.
        total[axis_] += size[axis_] + (count++ ? spacing : 0);
        total[1 - axis_] = std::max(total[1 - axis_], size[1 - axis_]);
    });
    return total + 2 * padding;
}

void LineLayout::Place(const RectTransform& rect, glm::vec2 room) {
    const int side = 1 - axis_;
    glm::vec2 corner(0);
    if (align != LayoutAlign::Start) {
        // ContentSize expects the outer width and returns an outer size, so the padding is added
        // and taken off again.
        const glm::vec2 taken = ContentSize(rect, room.x + 2 * padding) - 2 * padding;
        corner[axis_] = Offset(align, room[axis_] - taken[axis_]);
    }
    ForEachShown(rect, [&](RectTransform& child) {
        const glm::vec2 size = ChildSize(child, room);
        corner[side] = Offset(across, room[side] - size[side]);
        Put(rect, child, corner, size);
        corner[axis_] += size[axis_] + spacing;
    });
}

// Grids

glm::vec2 GridLayout::CellSize(const RectTransform& rect) const {
    glm::vec2 size = cell;
    ForEachShown(rect, [&](const RectTransform& child) {
        // A fixed width is kept for measuring: with cell (84, 0), the first child is measured at
        // width 84.
        if (size.x == 0 || size.y == 0) size = SizeOf(child, size.x, 0);
    });
    return size;
}

int GridLayout::ColumnsIn(float width, float cellWidth) const {
    if (columns > 0) return columns;
    // The last column needs no gap after it, hence the added spacing: width 348 with cells of 84
    // and spacing 4 gives 352 / 88 = 4 columns. The lower bounds prevent a division by 0 and a
    // grid without columns.
    return std::max(1, static_cast<int>((width + spacing) / std::max(cellWidth + spacing, 1.0f)));
}

glm::vec2 GridLayout::ContentSize(const RectTransform& rect, float width) const {
    int count = 0;
    ForEachShown(rect, [&](const RectTransform&) { ++count; });
    const glm::vec2 size = CellSize(rect);
    // Without a column count or a width, all children count as one row.
    const int across = columns == 0 && width == 0 ? std::max(count, 1) : ColumnsIn(width - 2 * padding, size.x);
    // Rounds up, so 9 children in 4 columns need 3 rows.
    const int down = (count + across - 1) / across;
    return glm::vec2(across, down) * (size + spacing) - spacing + 2 * padding;
}

void GridLayout::Place(const RectTransform& rect, glm::vec2 room) {
    const glm::vec2 size = CellSize(rect);
    const int across = ColumnsIn(room.x, size.x);
    int index = 0;
    ForEachShown(rect, [&](RectTransform& child) {
        Put(rect, child, glm::vec2(index % across, index / across) * (size + spacing), size);
        ++index;
    });
}

} // namespace engine
