#pragma once

#include "engine/graphics/Values.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

#include <vector>

// A layout places the shown children of its object, whatever their anchors say:
//
//     RowLayout:    {spacing: 12, align: Center}
//     ColumnLayout: {spacing: 8, padding: 16, stretch: true}
//     GridLayout:   {columns: 4, cell: [84, 84], spacing: 4}
//
// It never has to be triggered: positions are up to date whenever they are read.

namespace engine {

class RectTransform;

enum class LayoutAlign { Start, Center, End };
ENUM_NAMES(LayoutAlign, Start, Center, End)

class Layout : public Component {
public:
    /// Gives each shown child its place in the rectangle.
    void Arrange(const RectTransform& rect);
    /// Returns the size that the children need at that width, or at any width if it is 0.
    virtual glm::vec2 ContentSize(const RectTransform& rect, float width) const = 0;

    /// The gap between two children.
    float spacing = 0;
    /// The margin around all children.
    float padding = 0;

    FIELDS(Layout, spacing, padding)

protected:
    /// Places are counted from the upper left corner inside the padding, to the right and down.
    virtual void Place(const RectTransform& rect, glm::vec2 room) = 0;

    template <class Visit> static void ForEachShown(const RectTransform& rect, Visit&& visit);
    static glm::vec2 SizeOf(const RectTransform& child, float width, float limit);
    void Put(const RectTransform& rect, RectTransform& child, glm::vec2 corner, glm::vec2 size) const;
};

/// Places the children in one line, each at its preferred size.
class LineLayout : public Layout {
public:
    glm::vec2 ContentSize(const RectTransform& rect, float width) const override;

    /// The children's alignment along the line and across it.
    LayoutAlign align = LayoutAlign::Start;
    LayoutAlign across = LayoutAlign::Center;
    /// The children become as wide as the column, or as high as the row.
    bool stretch = false;

    FIELDS_AFTER(Layout, LineLayout, align, across, stretch)

protected:
    /// 0 for a row, 1 for a column.
    explicit LineLayout(int axis) : axis_(axis) {}

private:
    void Place(const RectTransform& rect, glm::vec2 room) override;
    glm::vec2 ChildSize(const RectTransform& child, glm::vec2 room) const;

    int axis_;
};

class RowLayout final : public LineLayout {
public:
    RowLayout() : LineLayout(0) {}
    FIELDS_AFTER(LineLayout, RowLayout)
};

class ColumnLayout final : public LineLayout {
public:
    ColumnLayout() : LineLayout(1) {}
    FIELDS_AFTER(LineLayout, ColumnLayout)
};

/// Places the children in equal cells, from left to right and top to bottom.
class GridLayout final : public Layout {
public:
    glm::vec2 ContentSize(const RectTransform& rect, float width) const override;

    /// 0 means as many as fit.
    int columns = 0;
    /// The cell size. 0 means the size of the first child.
    glm::vec2 cell{0};

    FIELDS_AFTER(Layout, GridLayout, columns, cell)

private:
    void Place(const RectTransform& rect, glm::vec2 room) override;
    glm::vec2 CellSize(const RectTransform& rect) const;
    int ColumnsIn(float width, float cellWidth) const;
};

} // namespace engine
