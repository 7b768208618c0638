/*
 * Works out how large a rectangle is and where it lies. Reading a result first calls
 * BringUpToDate, which goes through the owner's Place(). UpdatePlace settles one rectangle after
 * its ancestors, while PlaceChildren settles the direct children of a rectangle that is already
 * current. Both end in Settle, which sets size_ and hands over to MoveTo or SettleCanvas. The
 * field size is what was asked for, while size_, slot_ and place_ are results that the next
 * settling replaces.
 */
#include "engine/ui/RectTransform.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"

#include <glm/common.hpp>

// A rectangle is placed after its parent. If the parent has a layout, that assigns it a slot; otherwise its anchors and
// size decide. The result is written to the object's Transform, for world positions, and to place_, for drawing and hit
// testing.

namespace engine {

void ValueOps<Anchors>::Write(const Anchors& value, JsonWriter& to) {
    ValueOps<glm::vec4>::Write({value.lower, value.upper}, to);
}

void ValueOps<Anchors>::Read(Anchors& value, const Json& from) {
    glm::vec4 sides;
    ValueOps<glm::vec4>::Read(sides, from);
    value = {{sides.x, sides.y}, {sides.z, sides.w}};
}

// Accessors

RectTransform& RectTransform::In(Object& object) {
    if (RectTransform* there = Of(&object)) return *there;
    // Settling a new rectangle writes its own position, at first 0, to the Transform. The old
    // local position is therefore read before the rectangle is added and set again afterwards.
    const glm::vec3 position = object.Place().LocalPosition();
    auto& added = object.Add<RectTransform>();
    object.Place().SetLocalPosition(position);
    return added;
}

// Without an owner there is no parent or Transform, so the rectangle settles directly against the
// screen. The cast is needed because settling writes size_ and place_.
void RectTransform::BringUpToDate() const {
    if (Owner())
        Owner()->Place();
    else
        const_cast<RectTransform*>(this)->Settle(nullptr);
}

glm::vec2 RectTransform::Size() const {
    BringUpToDate();
    return size_;
}

void RectTransform::SetSize(glm::vec2 wanted) {
    BringUpToDate();
    // Reverses OwnSize. Between anchors 0 and 1 in a parent 400 wide, a wanted width of 300 is
    // stored as -100. Space reads the parent's size_, which is why the update comes first.
    size = wanted - Space(Above());
}

glm::vec2 RectTransform::AnchoredPosition() const {
    BringUpToDate();
    return position;
}

void RectTransform::SetAnchoredPosition(glm::vec2 wanted) {
    position = wanted;
}

// Uses the pivot of this moment, so anchors and pivot must be set before. Offsets of 10 and -10
// with a pivot of 0.5 give a size of -20 and a position of 0.
void RectTransform::SetOffsets(glm::vec2 lower, glm::vec2 upper) {
    size = upper - lower;
    position = lower + Pivot() * size;
}

std::array<glm::vec3, 4> RectTransform::WorldCorners() const {
    BringUpToDate();
    const glm::vec2 lower = -Pivot() * size_;
    const glm::vec2 upper = lower + size_;
    std::array<glm::vec3, 4> corners{glm::vec3(lower, 0), {lower.x, upper.y, 0}, {upper, 0}, {upper.x, lower.y, 0}};
    if (Owner())
        for (glm::vec3& corner : corners) corner = Owner()->Place().PointToWorld(corner);
    return corners;
}

glm::vec2 RectTransform::FromScreen(glm::vec2 point) const {
    BringUpToDate();
    return place_.FromScreen(point);
}

glm::vec2 RectTransform::ToScreen(glm::vec2 local) const {
    BringUpToDate();
    return place_.ToScreen(local);
}

bool RectTransform::Contains(glm::vec2 screenPoint) const {
    BringUpToDate();
    return Covers(screenPoint);
}

// Relies on the last placement, which Contains refreshes first. The upper and right edges don't
// count, so of two rectangles that touch only one covers the shared edge. The area is checked
// because FromScreen returns 0 for a collapsed rectangle, which would pass as inside.
bool RectTransform::Covers(glm::vec2 screenPoint) const {
    const ScreenPlace lowerLeft = LowerLeft();
    const glm::vec2 inside = lowerLeft.FromScreen(screenPoint);
    return lowerLeft.Area() != 0 && inside.x >= 0 && inside.y >= 0 && inside.x < size_.x && inside.y < size_.y;
}

// Sizes

const RectTransform::Neighbours& RectTransform::Beside() const {
    // The casts are repeated only when the number of components differs from the one recorded. All
    // graphics are collected; of each other kind, the last one found is kept.
    if (!Owner() || Owner()->Components().size() == beside_.seen) return beside_;
    beside_ = {};
    for (const auto& component : Owner()->Components()) {
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) beside_.graphics.push_back(graphic);
        if (auto* layout = dynamic_cast<Layout*>(component.get())) beside_.layout = layout;
        if (auto* group = dynamic_cast<CanvasGroup*>(component.get())) beside_.group = group;
        if (auto* canvas = dynamic_cast<Canvas*>(component.get())) beside_.canvas = canvas;
        if (auto* sorting = dynamic_cast<SortingCanvas*>(component.get())) beside_.sorting = sorting;
        if (auto* mask = dynamic_cast<Mask*>(component.get())) beside_.mask = mask;
        if (auto* button = dynamic_cast<Button*>(component.get())) beside_.button = button;
        if (auto* toggle = dynamic_cast<Toggle*>(component.get())) beside_.toggle = toggle;
    }
    beside_.seen = Owner()->Components().size();
    return beside_;
}

glm::vec2 RectTransform::ContentSize(float width) const {
    const Neighbours& beside = Beside();
    // A layout decides alone, and graphics beside it don't count. Without one, each axis takes its
    // own maximum: graphics of 30 x 80 and 50 x 20 give 50 x 80.
    if (beside.layout) return beside.layout->ContentSize(*this, width);
    glm::vec2 largest(0);
    for (const Graphic* graphic : beside.graphics) largest = glm::max(largest, graphic->ContentSize(width));
    return largest;
}

// An axis takes its content's size only if its anchors coincide and its size is exactly 0. The
// width is found before the height, because wrapped text needs it. A stretched size can be
// negative, such as 100 - 120, and is then raised to 0.
glm::vec2 RectTransform::OwnSize(glm::vec2 space) const {
    const bool wide = anchor.lower.x != anchor.upper.x || size.x != 0;
    const bool high = anchor.lower.y != anchor.upper.y || size.y != 0;
    glm::vec2 own = space + size;
    if (!wide) own.x = ContentSize(0).x;
    if (!high) own.y = ContentSize(own.x).y;
    return glm::max(own, 0.0f);
}

glm::vec2 RectTransform::SizeInLayout(float width, float limit) const {
    if (width <= 0) width = size.x;
    if (width <= 0) {
        width = ContentSize(0).x;
        // The limit holds back only a width measured from the content. Content 500 wide with a
        // limit of 300 becomes 300, and its height is then measured at 300.
        if (limit > 0) width = std::min(width, limit);
    }
    return {width, size.y > 0 ? size.y : ContentSize(width).y};
}

// Placing

glm::vec2 RectTransform::Space(const RectTransform* parent) const {
    return parent ? (anchor.upper - anchor.lower) * parent->size_ : glm::vec2(0);
}

glm::vec2 RectTransform::AnchorPoint(const RectTransform* parent) const {
    if (!parent) return glm::vec2(0);
    // Goes from the parent's pivot to the lower anchor, then across the space by this pivot's
    // share. With a parent 200 wide, pivots of 0.5 and 0.25 and anchors 0 and 1, x is -100 + 50 =
    // -50.
    return (anchor.lower - parent->Pivot()) * parent->size_ + Pivot() * Space(parent);
}

void RectTransform::UpdatePlace() {
    transform_ = &Owner()->Place();
    // Settle reads the parent's size_ and place_, so the parent must be placed before.
    if (const Object* above = Owner()->Parent()) above->Place();
    const RectTransform* parent = Above();
    // An old slot is dropped first, so a rectangle that gets no new one falls back to its anchors.
    slot_.reset();
    if (parent)
        if (Layout* layout = parent->Beside().layout) layout->Arrange(*parent);
    Settle(parent);
}

// Runs in two passes, because the layout needs a rectangle on each shown child before it arranges
// them. In adds a missing one, which lets the second loop use Of without a null check. A child
// without transform_ goes through Place() first, since MoveTo could not move its Transform.
void RectTransform::PlaceChildren() {
    for (const auto& child : Owner()->Children()) {
        if (!IsShown(*child)) continue;
        RectTransform& rect = In(*child);
        if (!rect.transform_) child->Place();
        rect.slot_.reset();
    }
    if (Layout* layout = Beside().layout) layout->Arrange(*this);
    for (const auto& child : Owner()->Children())
        if (IsShown(*child)) Of(child.get())->Settle(this);
}

// Turns a position set on the Transform back into an anchored one. While settling_ is set, the
// change comes from this class and must not be taken for a new wish; SettleCanvas would otherwise
// overwrite position.
void RectTransform::KeepPosition() {
    if (transform_ && !settling_) position = glm::vec2(transform_->LocalPosition()) - AnchorPoint(Above());
}

void RectTransform::Settle(const RectTransform* parent) {
    if (!parent && Beside().canvas) return SettleCanvas();

    const glm::vec2 point = AnchorPoint(parent);
    if (slot_) {
        size_ = slot_->size;
        // Chosen so that point + position below gives the slot's place again. A corner at (-100,
        // 0) and a size of 40 x 20 with a centred pivot put the pivot at (-80, 10).
        position = slot_->corner + Pivot() * size_ - point;
    } else {
        size_ = OwnSize(Space(parent));
    }
    MoveTo(point + position, parent ? parent->place_ : ScreenPlace{Screen::Size() / 2.0f});
}

void RectTransform::MoveTo(glm::vec2 local, const ScreenPlace& above) {
    place_ = above.MovedBy(local);
    if (!transform_) return;

    const glm::vec3& old = transform_->LocalPosition();
    // The Transform is written only if x or y differs, and its z is kept.
    if (old.x != local.x || old.y != local.y) {
        settling_ = true;
        transform_->SetLocalPosition({local, old.z});
        settling_ = false;
    }
    const glm::vec3& scale = transform_->LocalScale();
    const glm::quat& turn = transform_->LocalRotation();
    // A w of 1 means no rotation, so scaling the axes copied from above is enough.
    if (turn.w == 1) {
        place_.right *= scale.x;
        place_.up *= scale.y;
        return;
    }
    // The turned axes are expressed in those of the parent. After a quarter turn to the left at
    // scale 1, right becomes above.up and up becomes -above.right.
    const glm::vec2 right = turn * glm::vec3(scale.x, 0, 0);
    const glm::vec2 up = turn * glm::vec3(0, scale.y, 0);
    place_.right = above.right * right.x + above.up * right.y;
    place_.up = above.right * up.x + above.up * up.y;
}

void RectTransform::SettleCanvas() {
    size_ = Screen::Size();
    // place_ counts from the screen's lower left corner, but the Transform from its centre. For a
    // screen of 800 x 600 and a pivot of 0, the origin is (0, 0) and the local position (-400,
    // -300) divided by the units per world unit.
    place_ = {size_ * Pivot()};
    if (!transform_) return;
    settling_ = true;
    transform_->SetLocalPosition({(Pivot() - 0.5f) * size_ / Canvas::kUnitsPerWorldUnit, 0});
    transform_->SetLocalScale(glm::vec3(1 / Canvas::kUnitsPerWorldUnit));
    settling_ = false;
}

} // namespace engine
