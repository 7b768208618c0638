#pragma once

#include "engine/base/Fields.h"
#include "engine/graphics/Values.h"
#include "engine/scene/Object.h"
#include "engine/ui/ScreenPlace.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <array>
#include <optional>
#include <vector>

// The rectangle that an object of the interface takes up. Templates write it as the object's "rect".
//
// The anchors are two corners, as fractions of the parent's rectangle. Where they coincide, the
// rectangle has the size that it names; a width or height of 0 there means: as large as its content
// (a text, a sprite, the children of a layout). Where they are apart, it stretches with the parent,
// and its size says how much larger it is than the space between them.
//
// The position is that of the pivot, the point about which the rectangle turns and grows, counted from
// the same point between the anchors. A pivot that isn't set follows the anchors: a rectangle anchored
// in the upper right corner at [-16, -16] lies 16 units inside it.
//
// Whatever is read here or from the object's Transform is up to date, on hidden objects too. Setting
// the Transform's position moves the rectangle. Nothing is kept that could be out of date: the place
// is computed from the top when it is read, and once a frame for what is shown.

namespace engine {

class Canvas;
class CanvasGroup;
class Button;
class Graphic;
class Layout;
class Mask;
class SortingCanvas;
class Toggle;

struct Anchors {
    glm::vec2 lower{0.5f};
    glm::vec2 upper{0.5f};

    bool operator==(const Anchors&) const = default;
};

/// Written as [left, bottom, right, top].
template <> struct ValueOps<Anchors> {
    static void Write(const Anchors& value, JsonWriter& to);
    static void Read(Anchors& value, const Json& from);
};

/// Returns whether a child is drawn when its parent is.
inline bool IsShown(const Object& child) {
    return child.ActiveSelf() && !child.Destroyed();
}

class RectTransform final : public Component, public Placer {
public:
    /// Returns the object's rectangle, or null.
    static RectTransform* Of(const Object* object) {
        return object ? static_cast<RectTransform*>(object->GetPlacer()) : nullptr;
    }
    /// Returns the object's rectangle, and adds one if it has none.
    static RectTransform& In(Object& object);

    glm::vec2 Size() const;
    /// Sets the size, whatever the anchors. On an axis whose anchors coincide, 0 means the content's size.
    void SetSize(glm::vec2 size);
    glm::vec2 AnchoredPosition() const;
    void SetAnchoredPosition(glm::vec2 position);

    const Anchors& GetAnchors() const { return anchor; }
    void SetAnchors(const Anchors& anchors) { anchor = anchors; }
    glm::vec2 Pivot() const { return pivot.value_or((anchor.lower + anchor.upper) / 2.0f); }
    void SetPivot(glm::vec2 value) { pivot = value; }

    /// Sets the offset of the lower left corner from the lower anchor, and of the upper right from the upper. With both
    /// 0, the rectangle covers the space between its anchors.
    void SetOffsets(glm::vec2 lower, glm::vec2 upper);

    /// Bottom left, top left, top right, bottom right.
    std::array<glm::vec3, 4> WorldCorners() const;
    /// Converts a screen point to this rectangle's own units, relative to its pivot.
    glm::vec2 FromScreen(glm::vec2 point) const;
    glm::vec2 ToScreen(glm::vec2 local) const;
    /// Returns whether a point of the screen lies inside the rectangle.
    bool Contains(glm::vec2 screenPoint) const;

    void UpdatePlace() override;
    void KeepPosition() override;

    FIELDS(RectTransform, anchor, pivot, position, size)

private:
    friend class Interface;
    friend class Layout;

    /// The other interface components on the rectangle's object.
    struct Neighbours {
        std::size_t seen = 0;
        std::vector<Graphic*> graphics;
        Layout* layout = nullptr;
        CanvasGroup* group = nullptr;
        Canvas* canvas = nullptr;
        SortingCanvas* sorting = nullptr;
        Mask* mask = nullptr;
        Button* button = nullptr;
        Toggle* toggle = nullptr;
    };

    const Neighbours& Beside() const;
    RectTransform* Above() const { return Of(Owner() ? Owner()->Parent() : nullptr); }
    void BringUpToDate() const;

    /// Places the shown children. This rectangle must be up to date.
    void PlaceChildren();
    /// Computes the placement from the parent's, which must be up to date.
    void Settle(const RectTransform* parent);
    void SettleCanvas();
    void MoveTo(glm::vec2 local, const ScreenPlace& above);
    /// Returns the rectangle's own size, given the space between its anchors.
    glm::vec2 OwnSize(glm::vec2 space) const;
    /// Returns its size in a layout, which ignores anchors. With a width of 0 it uses its own width or, if that is 0
    /// too, its content's up to the limit.
    glm::vec2 SizeInLayout(float width, float limit) const;
    /// Returns the content's size. Texts wrap at the width, unless it is 0.
    glm::vec2 ContentSize(float width) const;
    /// Returns the point that the position is relative to, measured from the parent's pivot.
    glm::vec2 AnchorPoint(const RectTransform* parent) const;
    glm::vec2 Space(const RectTransform* parent) const;
    bool Covers(glm::vec2 screenPoint) const;
    ScreenPlace LowerLeft() const { return place_.MovedBy(-Pivot() * size_); }

    // The fields have the names that templates use.
    Anchors anchor;
    std::optional<glm::vec2> pivot;
    glm::vec2 position{0};
    glm::vec2 size{0};

    /// Given by the parent's layout: the lower left corner, from the parent's pivot, and the size.
    struct Slot {
        glm::vec2 corner;
        glm::vec2 size;
    };
    std::optional<Slot> slot_;
    glm::vec2 size_{0};
    ScreenPlace place_;
    Transform* transform_ = nullptr;
    bool settling_ = false;
    mutable Neighbours beside_;
};

} // namespace engine
