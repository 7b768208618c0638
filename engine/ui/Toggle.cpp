/*
 * Switches toggles and lets one that goes on turn off the others of its group. Clicks go through
 * Switch, which checks whether switching off is allowed; Set then makes the change without that
 * check.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Object.h"

#include <algorithm>

namespace engine {

void Toggle::OnCreated() {
    Join();
    ShowMark();
}

ToggleGroup* Toggle::Join() {
    if (!group && Owner()) group = Owner()->GetInParents<ToggleGroup>();
    if (!group) return nullptr;
    auto& toggles = group->toggles_;
    // Join runs repeatedly, so a toggle already listed isn't added again.
    if (std::find(toggles.begin(), toggles.end(), this) == toggles.end()) toggles.push_back(this);
    return group;
}

std::vector<Ref<Toggle>> Toggle::OthersOn() {
    // A separate list is returned because switching these toggles runs listeners, which may change
    // the group's own list.
    std::vector<Ref<Toggle>> others;
    if (ToggleGroup* joined = Join())
        for (const Ref<Toggle>& toggle : joined->toggles_)
            if (toggle && toggle != this && toggle->on && !toggle->Destroyed()) others.push_back(toggle);
    return others;
}

void Toggle::SetGroup(ToggleGroup* wanted) {
    if (group) std::erase_if(group->toggles_, [this](const Ref<Toggle>& toggle) { return !toggle || toggle == this; });
    group = wanted;
    Join();
    if (on) SwitchOthersOff();
}

void Toggle::SwitchOthersOff() {
    for (const Ref<Toggle>& other : OthersOn())
        if (other) other->Set(false);
}

void Toggle::Switch(bool value) {
    if (value == on) return;
    // The last toggle that is on stays on, unless the group allows all to be off.
    if (!value && Join() && !group->allowAllOff && OthersOn().empty()) return;
    Set(value);
}

void Toggle::Set(bool value) {
    if (value == on) return;
    // Changed before the others are switched, so a listener that asks for the same state again has
    // no effect.
    on = value;
    ShowMark();
    if (on) SwitchOthersOff();
    // A listener of another toggle in the group may have switched this one back, which has raised the event already.
    if (on == value) changed.Raise(value);
}

void Toggle::Handle(PointerAction, const PointerEvent&) {
    if (interactable) Switch(!on);
}

void Toggle::ShowMark() {
    if (mark) mark->SetActive(on);
}

} // namespace engine
