#include "engine/ui/Pointers.h"

#include "engine/base/Clock.h"
#include "engine/scene/Object.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <utility>

// The receivers of a pointer's events are chosen when it goes down; only the targets of a click and a drop depend on
// what is under it when it comes up. A listener may destroy objects or release pointers, so after each callback the
// code uses only Refs and copies.

namespace engine {

static constexpr float kDragDistance = 8;
/// Two taps are a double tap if the second finger comes down within this many units and seconds of game time of the
/// first click. A frame that a request blocks counts as kLongestFrame at most, so an impatient tap during the request
/// is the second of a double tap too.
static constexpr double kDoubleTapTime = Clock::kLongestFrame + 0.02;
static constexpr float kDoubleTapDistance = 40;

static PointerHandler* HandlerIn(const std::unique_ptr<Component>& component, PointerAction action) {
    if (!component->Enabled()) return nullptr;
    auto* handler = dynamic_cast<PointerHandler*>(component.get());
    return handler && handler->Handles(action) ? handler : nullptr;
}

static bool Listens(const Object& object, PointerAction action) {
    return std::any_of(object.Components().begin(), object.Components().end(),
                       [action](const auto& component) { return HandlerIn(component, action) != nullptr; });
}

static Object* Nearest(Object* object, std::initializer_list<PointerAction> actions) {
    for (; object; object = object->Parent())
        for (PointerAction action : actions)
            if (Listens(*object, action)) return object;
    return nullptr;
}

Pointers::Press* Pointers::Find(int pointer) {
    const auto found = std::find_if(presses_.begin(), presses_.end(),
                                    [pointer](const Press& press) { return press.pointer == pointer; });
    return found == presses_.end() ? nullptr : &*found;
}

std::optional<glm::vec2> Pointers::Position(int pointer) const {
    const Press* press = const_cast<Pointers*>(this)->Find(pointer);
    return press ? std::optional(press->position) : std::nullopt;
}

std::optional<PolledPress> Pointers::FirstPress() const {
    if (presses_.empty() && !shortPress_) return std::nullopt;
    const Press& press = presses_.empty() ? *shortPress_ : presses_.front();
    return PolledPress{press.position, press.isNew, press.beganOnInterface};
}

void Pointers::BeginFrame() {
    for (Press& press : presses_) press.isNew = false;
    shortPress_.reset();
}

void Pointers::Dispatch(Object* object, PointerAction action, const Press& press) {
    if (!object || object->Destroyed()) return;
    const PointerEvent event{press.pointer, press.position, press.start, press.dragging ? press.drag.Get() : nullptr};
    for (std::size_t i = 0; i < object->Components().size(); ++i) {
        PointerHandler* handler = HandlerIn(object->Components()[i], action);
        if (handler) Guarded([&] { handler->Handle(action, event); });
        if (object->Destroyed()) return;
    }
}

Object* Pointers::Down(int pointer, glm::vec2 position) {
    using Is = PointerAction;
    if (Find(pointer)) Up(pointer, position);
    last_ = position;
    Object* hit = hit_(position);
    const Press press{pointer,
                      position,
                      position,
                      Clock::GameTime(),
                      Nearest(hit, {Is::Up}),
                      Nearest(hit, {Is::Click}),
                      Nearest(hit, {Is::BeginDrag, Is::Drag, Is::EndDrag}),
                      hit != nullptr};
    presses_.push_back(press);
    Dispatch(Nearest(hit, {Is::Down}), Is::Down, press);
    return hit;
}

void Pointers::Move(int pointer, glm::vec2 position) {
    last_ = position;
    Press* press = Find(pointer);
    if (!press || press->position == position) return;
    press->position = position;
    if (press->dragging) return Dispatch(press->drag, PointerAction::Drag, Press(*press));
    if (!press->drag || glm::distance(position, press->start) < kDragDistance) return;
    press->dragging = true;
    Dispatch(press->drag, PointerAction::BeginDrag, Press(*press));
}

bool Pointers::IsTapTooMany(const Press& press) const {
    return lastClick_ && press.startTime - lastClick_->time < kDoubleTapTime &&
           glm::distance(press.start, lastClick_->position) < kDoubleTapDistance &&
           Nearest(hit_(lastClick_->position), {PointerAction::Click}) != lastClick_->target;
}

void Pointers::Up(int pointer, glm::vec2 position) {
    using Is = PointerAction;
    Move(pointer, position);
    const Press* found = Find(pointer);
    if (!found) return;
    const Press press = *found;
    presses_.erase(presses_.begin() + (found - presses_.data()));
    if (press.isNew) shortPress_ = press;

    const Ref<Object> under = hit_(position);
    Dispatch(press.up, Is::Up, press);
    if (press.dragging) {
        Dispatch(Nearest(under, {Is::Drop}), Is::Drop, press);
        Dispatch(press.drag, Is::EndDrag, press);
    } else if (press.click && press.click->ActiveInHierarchy() && Nearest(under, {Is::Click}) == press.click &&
               !IsTapTooMany(press)) {
        lastClick_ = {press.click, position, Clock::GameTime()};
        Dispatch(press.click, Is::Click, press);
    }
}

void Pointers::CancelAll() {
    for (const Press& press : std::exchange(presses_, {})) {
        Dispatch(press.up, PointerAction::Up, press);
        if (press.dragging) Dispatch(press.drag, PointerAction::EndDrag, press);
    }
}

} // namespace engine
