#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

#include <array>

// Pointers (the mouse, fingers) send events to the objects of the interface. Any object can listen:
//
//     object.GetOrAdd<PointerEvents>().On(PointerAction::Down).Add(*this, [this](const PointerEvent&) { Open(); });
//
// An event starts at the topmost shown graphic under the pointer, and goes to the nearest object from there upward that
// listens to its kind. For one pointer the events come in this order:
//
//     Down
//     BeginDrag, once it has moved by 8 units, if somebody there listens to drags; then Drag
//     Up
//     Click, if it is still over the same listener and no drag has begun, unless it is the second of a double tap whose
//     first one has opened or closed something there;
//     or Drop, sent to what lies under the pointer, if a drag has begun
//     EndDrag
//
// The receivers of the drag, Up and EndDrag are chosen at Down. They get these events wherever the pointer is, even if
// they were hidden or all input was shut off meanwhile. Listeners may hide or destroy whatever they run on.

namespace engine {

enum class PointerAction { Down, BeginDrag, Drag, Up, Click, Drop, EndDrag };

struct PointerEvent {
    int pointer = 0;
    /// In screen units, from the lower left corner.
    glm::vec2 position{0};
    /// Where the pointer went down.
    glm::vec2 start{0};
    /// The object whose drag this is, or that is being dropped.
    Object* dragged = nullptr;
};

/// A component that receives pointer events.
class PointerHandler {
public:
    virtual bool Handles(PointerAction action) const = 0;
    virtual void Handle(PointerAction action, const PointerEvent& event) = 0;

protected:
    ~PointerHandler() = default;
};

/// A component that decides where the graphics of its object catch pointers.
class RaycastFilter {
public:
    /// Returning false lets a pointer at that point of the screen through to what lies below.
    virtual bool CatchesPointerAt(glm::vec2 screenPoint) const = 0;

protected:
    ~RaycastFilter() = default;
};

/// Exposes its object's pointer events to other listeners.
class PointerEvents final : public Component, public PointerHandler {
public:
    using Happening = Event<const PointerEvent&>;

    Happening& On(PointerAction action) { return events_[static_cast<int>(action)]; }

    bool Handles(PointerAction action) const override { return !events_[static_cast<int>(action)].Empty(); }
    void Handle(PointerAction action, const PointerEvent& event) override { On(action).Raise(event); }

    FIELDS(PointerEvents)

private:
    std::array<Happening, 7> events_;
};

} // namespace engine
