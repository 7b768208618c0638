/*
 * Queues input events, passes them to the pointers and the focused field, and paints and hit-tests
 * the canvases. Painting and hit testing walk the same object trees in opposite directions, so
 * what is painted last is found first. An object with an enabled SortingCanvas is left out of its
 * parent's tree and handled after the plain canvases, by its order. Such a walk starts in the
 * middle of a hierarchy, so what the ancestors' groups impose has to be gathered separately. Both
 * walks place children before descending, so neither depends on the other having run.
 */
#include "engine/ui/Interface.h"

#include "engine/graphics/Display.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

#include <glm/common.hpp>

#include <algorithm>
#include <ranges>

namespace engine {

Interface::Interface() : pointers_([this](glm::vec2 position) { return HitAt(position); }) {}

void Interface::Add(Canvas& canvas) {
    // Empty references are dropped only here, so the loops over the list still have to test each
    // one.
    std::erase_if(canvases_, [](const Ref<Canvas>& known) { return !known; });
    canvases_.push_back(&canvas);
}

void Interface::Add(SortingCanvas& canvas) {
    std::erase_if(sortingCanvases_, [](const Ref<SortingCanvas>& known) { return !known; });
    sortingCanvases_.push_back(&canvas);
}

// Input

void Interface::Push(InputEvent event) {
    events_.push_back(std::move(event));
}

void Interface::HandleInput(World& world) {
    releasedKeys_.clear();
    pointers_.BeginFrame();
    // Events pushed while these are handled land in the other vector. They wait for the next call
    // and cannot disturb the loop.
    handled_.swap(events_);
    for (const InputEvent& event : handled_) {
        // Repeated for each event, because handling one may create objects that the next one
        // reaches.
        world.RunStarts();
        Handle(event);
    }
    handled_.clear();
}

void Interface::Handle(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    switch (event.kind) {
    case Kind::PointerDown:
        HandleDown(event);
        break;
    case Kind::PointerMove:
        pointers_.Move(event.pointer, event.position);
        break;
    case Kind::PointerUp:
        releasedKeys_.push_back(Key::MouseLeft);
        pointers_.Up(event.pointer, event.position);
        break;
    case Kind::CancelPointers:
        // Unlike PointerUp this records no released key, so KeyReleased does not report a
        // cancelled press.
        pointers_.CancelAll();
        break;
    case Kind::KeyDown:
        // Noted before the key is handled, since Return can clear the focus and Tab can move it.
        lastKeyTarget_ = focused_ && focused_->Running() ? focused_ : nullptr;
        HandleTyping(event);
        break;
    case Kind::KeyUp:
        releasedKeys_.push_back(event.key);
        break;
    default:
        HandleTyping(event);
    }
}

// The answer holds until the next HandleInput, which empties the list first.
bool Interface::KeyReleased(Key key) const {
    return std::ranges::find(releasedKeys_, key) != releasedKeys_.end();
}

/// A press outside the focused field clears the focus.
void Interface::HandleDown(const InputEvent& event) {
    const Ref<InputField> before = focused_;
    const Object* hit = pointers_.Down(event.pointer, event.position);
    // If the press itself moved the focus, the new choice stands. A press that hits nothing also
    // clears the focus.
    if (before && before == focused_ && before->Owner() != hit) Focus(nullptr);
}

/// Returns false if a CanvasGroup on the object or on an ancestor blocks input.
static bool TakesInput(const Object* object) {
    for (; object; object = object->Parent())
        if (const CanvasGroup* group = object->Get<CanvasGroup>())
            if (!group->takesInput) return false;
    return true;
}

void Interface::HandleTyping(const InputEvent& event) {
    if (!focused_ || !focused_->Running() || !focused_->interactable) return Focus(nullptr);
    // A blocked field loses the event but keeps the focus, so typing can go on once the group
    // takes input again.
    if (!TakesInput(focused_->Owner())) return;
    Guarded([&] {
        if (event.kind == InputEvent::Kind::Text) focused_->Type(event.text);
        if (event.kind == InputEvent::Kind::Composition) focused_->Compose(event.text);
        if (event.kind == InputEvent::Kind::KeyDown) focused_->Press(event.key);
    });
}

void Interface::Focus(InputField* field) {
    // A leftover composition would make the old field ignore keys when it gets the focus back,
    // because Press returns early while there is one.
    if (focused_ && focused_ != field) focused_->Compose("");
    focused_ = field;
}

// Painting

template <class Visit> void Interface::ForEachCanvas(Visit&& visit) {
    for (const Ref<Canvas>& canvas : canvases_) {
        if (!canvas || !canvas->Running()) continue;
        canvas->Owner()->Place();
        visit(*RectTransform::Of(canvas->Owner()));
    }
}

// Inserting at the upper bound keeps canvases of equal order as they were added: A, B and C with
// orders 1, 0 and 1 come out as B, A, C. The result is a member that the next call rebuilds.
const std::vector<SortingCanvas*>& Interface::SortedCanvases() {
    sorted_.clear();
    for (const Ref<SortingCanvas>& canvas : sortingCanvases_)
        if (canvas && canvas->Running())
            sorted_.insert(std::ranges::upper_bound(sorted_, canvas->order, {}, &SortingCanvas::order), canvas);
    return sorted_;
}

RectTransform* Interface::InTreeOrder(const Object& child) {
    if (!IsShown(child)) return nullptr;
    RectTransform* rect = RectTransform::Of(&child);
    const SortingCanvas* sorting = rect->Beside().sorting;
    // A child with an enabled sorting canvas is skipped here, or it would be painted twice. With
    // the canvas disabled it takes its usual place in the tree.
    return sorting && sorting->Enabled() ? nullptr : rect;
}

static RectTransform& PlacedRect(const Component& canvas) {
    canvas.Owner()->Place();
    return *RectTransform::Of(canvas.Owner());
}

static float OpacityAbove(const Object& object) {
    float opacity = 1;
    // Starts at the parent, because PaintTree applies the object's own group. Two groups of 0.5
    // above it give 0.25.
    for (const Object* parent = object.Parent(); parent; parent = parent->Parent())
        if (const CanvasGroup* group = parent->Get<CanvasGroup>()) opacity *= group->opacity;
    return opacity;
}

void Interface::Draw(World&) {
    Display* display = Display::Current();
    if (display && !display->paused) Paint(display->BeginCanvas(brightness));
}

std::optional<std::string> Interface::CapturePng(const glm::vec4& box) {
    Display* display = Display::Current();
    if (!display) return std::nullopt;
    // Paints afresh even while the display is paused, and without the interface's brightness.
    Paint(display->BeginCanvas());
    // The box is given in units and rounded to pixels: at 2 pixels per unit an edge at 10.3
    // becomes pixel 21.
    return display->InterfacePng(glm::ivec4(glm::round(box * Screen::PixelsPerUnit())));
}

void Interface::Paint(Painter& painter) {
    ForEachCanvas([&](RectTransform& root) { PaintTree(painter, root, {}); });
    for (const SortingCanvas* canvas : SortedCanvases())
        PaintTree(painter, PlacedRect(*canvas), {.opacity = OpacityAbove(*canvas->Owner())});
}

/// Snaps an unrotated, unscaled widget to whole pixels, where its picture is sharp.
static ScreenPlace OnPixels(ScreenPlace place) {
    // At 1.5 pixels per unit an origin of 10.3 lies at pixel 15.45, which is rounded to 15 and
    // gives 10.
    if (place.right == glm::vec2(1, 0) && place.up == glm::vec2(0, 1))
        place.origin = glm::round(place.origin * Screen::PixelsPerUnit()) / Screen::PixelsPerUnit();
    return place;
}

static float ShadowOf(const std::vector<Graphic*>& graphics) {
    // The first image decides, even a disabled one. Without an image the depth is 0 and a pressed
    // button stays in place.
    for (const Graphic* graphic : graphics)
        if (const auto* image = dynamic_cast<const Image*>(graphic)) return image->shadow;
    return 0;
}

/// Returns the left, bottom, right and top edges on the screen.
static glm::vec4 BoxOf(const ScreenPlace& lowerLeft, glm::vec2 size) {
    const glm::vec2 one = lowerLeft.origin, other = lowerLeft.ToScreen(size);
    // A negative scale can swap the corners, so the edges are put in order.
    return {glm::min(one, other), glm::max(one, other)};
}

// Changes to the style reach the widget's graphics and its children, while the returned colour is
// for its own graphics only. The toggle comes second, so its colours win over those of a disabled
// button.
std::optional<Color> Interface::ApplyWidgetState(RectTransform& rect, InheritedStyle& style) {
    const auto& beside = rect.Beside();
    std::optional<Color> pictureColor;
    if (const Button* button = beside.button) {
        style.opacity *= button->Opacity();
        if (!button->interactable) pictureColor = button->disabledColor, style.textColor = button->disabledTextColor;
        if (button->LiesLow()) {
            const float depth = ShadowOf(beside.graphics);
            // The widget moves down by its shadow's offset, and Image::Draw shortens the shadow by
            // the same amount. With a shadow of 5 the picture lands where the shadow was, and no
            // shadow is left. The children move along.
            style.sunk += depth;
            style.shift -= rect.place_.up * depth;
        }
    }
    if (const Toggle* toggle = beside.toggle) {
        if (!toggle->interactable) style.opacity /= 2;
        if (toggle->On()) pictureColor = toggle->onColor, style.textColor = toggle->onTextColor;
    }
    return pictureColor;
}

// The style is passed by value, so what a widget changes reaches its descendants but not its
// siblings.
void Interface::PaintTree(Painter& painter, RectTransform& rect, InheritedStyle style) {
    const auto& beside = rect.Beside();
    if (beside.group) style.opacity *= beside.group->opacity;
    // Nothing below can be visible, so the whole subtree is skipped. Hit testing ignores opacity,
    // and a fully transparent widget can still catch pointers.
    if (style.opacity <= 0) return;
    const std::optional<Color> pictureColor = ApplyWidgetState(rect, style);

    Graphic::Look look{.size = rect.size_, .opacity = style.opacity, .sunk = style.sunk};
    if (!beside.graphics.empty()) {
        look.place = rect.LowerLeft();
        look.place.origin += style.shift;
        look.place = OnPixels(look.place);
    }
    for (Graphic* graphic : beside.graphics) {
        if (!graphic->Enabled()) continue;
        const bool isText = dynamic_cast<const Text*>(graphic) != nullptr;
        // Text takes the inherited colour, which may come from a button further up. Other graphics
        // take only the colour of a widget on their own object. Without either, the graphic's own
        // colour applies.
        look.color = (isText ? style.textColor : pictureColor).value_or(graphic->color);
        graphic->Paint(painter, look);
    }

    rect.PlaceChildren();
    const bool masked = beside.mask && beside.mask->Enabled();
    // Pushed after the object's own graphics are painted, so the mask clips the children alone.
    if (masked) painter.PushClip(BoxOf(rect.LowerLeft(), rect.size_));
    for (const auto& child : rect.Owner()->Children())
        if (RectTransform* below = InTreeOrder(*child)) PaintTree(painter, *below, style);
    if (masked) painter.PopClip();
}

// Hit testing

Object* Interface::HitAt(glm::vec2 position) {
    Object* hit = nullptr;
    // The last canvas lies on top.
    ForEachCanvas([&](RectTransform& root) {
        if (Object* found = HitInTree(root, position)) hit = found;
    });
    // These walks start below the ancestors, so a group there that blocks input has to be looked
    // for first. A later find replaces an earlier one, as it is painted above it.
    for (const SortingCanvas* canvas : SortedCanvases())
        if (TakesInput(canvas->Owner()))
            if (Object* found = HitInTree(PlacedRect(*canvas), position)) hit = found;
    return hit;
}

static bool Catches(const std::vector<Graphic*>& graphics) {
    return std::any_of(graphics.begin(), graphics.end(),
                       [](const Graphic* graphic) { return graphic->raycastTarget && graphic->Enabled(); });
}

Object* Interface::HitInTree(RectTransform& rect, glm::vec2 position) {
    const auto& beside = rect.Beside();
    // Returning null lets the pointer through to whatever lies behind this subtree.
    if (beside.group && !beside.group->takesInput) return nullptr;

    // Children are clipped to the mask, so they must not be hit where they cannot be seen.
    if (beside.mask && beside.mask->Enabled() && !rect.Covers(position)) return nullptr;
    rect.PlaceChildren();
    // Children are painted over their parent and the last one on top, so they are tried in reverse
    // and before the object itself. Without a mask they can be hit outside the parent's rectangle
    // too.
    for (const auto& child : std::views::reverse(rect.Owner()->Children()))
        if (RectTransform* below = InTreeOrder(*child))
            if (Object* hit = HitInTree(*below, position)) return hit;

    if (!Catches(beside.graphics) || !rect.Covers(position)) return nullptr;
    // The filter decides for this object alone, since the children have already had their turn.
    const RaycastFilter* filter = rect.Owner()->Get<RaycastFilter>();
    return !filter || filter->CatchesPointerAt(position) ? rect.Owner() : nullptr;
}

} // namespace engine
