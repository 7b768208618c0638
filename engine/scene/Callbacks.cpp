/*
 * Tells components when their tree becomes active, inactive or removed, and runs the passes for
 * starts, steps and frames. Activate, Deactivate and Remove first set the flags of the tree and
 * collect its components in toTell_, then call from that list, so a callback may change the tree
 * meanwhile. Create enters a component in the lists of the callbacks that its type overrides, and
 * RunStarts makes it ready for them. The lists hold raw pointers, so Forget must run before
 * removed components are deleted.
 */
#include "engine/scene/Callbacks.h"

#include "engine/scene/Object.h"

#include <algorithm>

namespace engine {

namespace {

/// Calls each ready component of a list. Components that are added meanwhile are left for the next pass.
template <class Call> void ForEachReady(const std::vector<Component*>& list, Call call) {
    // The list is read by index up to a fixed count, because a callback may append to it and move
    // its storage. Of 3 entries, the second may add a fourth, which this pass doesn't reach.
    const std::size_t count = list.size();
    for (std::size_t i = 0; i < count; ++i) {
        Component& component = *list[i];
        // Tested just before the call, so a component that an earlier one has hidden or disabled
        // in this pass is skipped.
        if (component.Ready()) Guarded([&] { call(component); });
    }
}

} // namespace

void Callbacks::Activate(Object& top) {
    // Nested calls work behind this range: if this one holds entries 0 to 4, an Activate inside a
    // callback starts at 5 and cuts the list back to 5.
    const std::size_t first = toTell_.size();
    SetActive(top, true);
    const std::size_t last = toTell_.size();
    for (std::size_t i = first; i < last; ++i) Create(*toTell_[i]);
    // A loop of its own, so that OnCreated has gone through the whole tree before the first
    // OnShown.
    for (std::size_t i = first; i < last; ++i) Show(*toTell_[i]);
    toTell_.resize(first);
}

void Callbacks::Deactivate(Object& top) {
    const std::size_t first = toTell_.size();
    SetActive(top, false);
    const std::size_t last = toTell_.size();
    for (std::size_t i = first; i < last; ++i) Hide(*toTell_[i]);
    toTell_.resize(first);
}

void Callbacks::SetActive(Object& object, bool active) {
    object.activeInHierarchy_ = active;
    for (const auto& component : object.components_) toTell_.push_back(component.get());
    // Components are collected before those of the children, which gives parents first. A child
    // hidden by its own flag is skipped with all below it, as its state doesn't follow the
    // parent's.
    for (const auto& child : object.children_)
        if (child->activeSelf_ && child->activeInHierarchy_ != active) SetActive(*child, active);
}

void Callbacks::Add(Component& component) {
    Create(component);
    Show(component);
}

void Callbacks::Create(Component& component) {
    // A later activation comes here again and finds created_ set. If an earlier callback has
    // hidden the object, creation waits for the next activation.
    if (component.created_ || !component.owner_->activeInHierarchy_) return;
    component.created_ = true;
    component.order_ = ++created_;
    const OwnCallbacks& own = component.type_->callbacks;
    // A class that overrides none of the start, step and frame callbacks counts as started and
    // never enters toStart_.
    component.started_ = !own.NeedStart();
    if (own.step) steps_.push_back(&component);
    if (own.frame) frames_.push_back(&component);
    if (own.lateFrame) lateFrames_.push_back(&component);
    if (own.focusOrQuit) focusOrQuit_.push_back(&component);
    Guarded([&] { component.OnCreated(); });
}

void Callbacks::Show(Component& component) {
    if (component.shown_ || !component.created_ || !component.owner_->activeInHierarchy_) return;
    component.shown_ = true;
    WaitForStart(component);
    Guarded([&] { component.OnShown(); });
}

void Callbacks::Hide(Component& component) {
    // An earlier callback may have made the object active again; then there is nothing to hide.
    if (component.owner_->activeInHierarchy_) return;
    // OnCreated may have started routines and hidden the object before OnShown.
    component.StopRoutines();
    // OnHidden is owed only after the component was marked as shown.
    if (!std::exchange(component.shown_, false)) return;
    Guarded([&] { component.OnHidden(); });
}

void Callbacks::Remove(Object& top) {
    if (top.removed_) return;
    const std::size_t first = toTell_.size();
    SetRemoved(top);
    const std::size_t last = toTell_.size();
    for (std::size_t i = first; i < last; ++i) Hide(*toTell_[i]);
    for (std::size_t i = first; i < last; ++i)
        if (Component& component = *toTell_[i]; component.created_) Guarded([&] { component.OnDestroyed(); });
    toTell_.resize(first);
}

void Callbacks::SetRemoved(Object& object) {
    // From here on UpdateActive finds the object inactive, so even OnHidden can't show it again.
    object.removed_ = true;
    object.activeInHierarchy_ = false;
    for (const auto& component : object.components_) toTell_.push_back(component.get());
    // Unlike in SetActive, hidden children are visited too: they may have been created earlier and
    // are then owed OnDestroyed.
    for (const auto& child : object.children_)
        if (!child->removed_) SetRemoved(*child);
}

void Callbacks::Forget() {
    for (List* list : {&toStart_, &steps_, &frames_, &lateFrames_, &focusOrQuit_})
        std::erase_if(*list, [](const Component* component) { return component->owner_->removed_; });
}

void Callbacks::WaitForStart(Component& component) {
    // The waiting flag prevents a second entry. A component that isn't running is left out, and
    // Show or SetEnabled offers it again.
    if (component.started_ || component.waitsForStart_ || !component.Running()) return;
    component.waitsForStart_ = true;
    toStart_.push_back(&component);
}

void Callbacks::RunStarts() {
    // A call from within OnStarted returns here; sorting again would shift the entries under the
    // outer loop.
    if (toStart_.empty() || starting_) return;
    starting_ = true;
    std::sort(toStart_.begin(), toStart_.end(),
              [](const Component* a, const Component* b) { return a->order_ < b->order_; });
    // OnStarted may show or create more components. They are appended to the list and started in this pass.
    for (std::size_t i = 0; i < toStart_.size(); ++i) {
        Component& component = *toStart_[i];
        // Cleared before the test, so that a component hidden or disabled while waiting can be
        // queued again.
        component.waitsForStart_ = false;
        if (!component.Running()) continue;
        // Set before the call, so OnStarted isn't repeated if it throws.
        component.started_ = true;
        Guarded([&] { component.OnStarted(); });
    }
    toStart_.clear();
    starting_ = false;
}

void Callbacks::RunSteps(float seconds) {
    ForEachReady(steps_, [=](Component& component) { component.OnStep(seconds); });
}

void Callbacks::RunFrames(float seconds) {
    ForEachReady(frames_, [=](Component& component) { component.OnFrame(seconds); });
}

void Callbacks::RunLateFrames(float seconds) {
    ForEachReady(lateFrames_, [=](Component& component) { component.OnLateFrame(seconds); });
}

void Callbacks::TellFocusLost() {
    // OnFocusLost and OnQuit share this list; a class that overrides one gets the empty default of
    // the other.
    ForEachReady(focusOrQuit_, [](Component& component) { component.OnFocusLost(); });
}

void Callbacks::TellQuit() {
    ForEachReady(focusOrQuit_, [](Component& component) { component.OnQuit(); });
}

} // namespace engine
