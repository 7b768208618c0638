#pragma once

#include "engine/graphics/Values.h"
#include "engine/ui/Pointer.h"

#include <optional>
#include <vector>

namespace engine {

class Toggle;

/// Lets one of its toggles be on at a time: switching one on switches the others off.
///
///     ToggleGroup: {}
class ToggleGroup final : public Component {
public:
    /// Whether the one that is on can be switched off.
    bool allowAllOff = false;

    FIELDS(ToggleGroup, allowAllOff)

private:
    friend class Toggle;

    std::vector<Ref<Toggle>> toggles_;
};

/// A switch. It belongs to the group that it names, or else to the nearest one on its object or above it.
///
///     Toggle: {on: true, mark: Check}
///     Toggle: {onColor: paper, onTextColor: ink}
///
/// It is pale while it is not interactable.
class Toggle final : public Component, public PointerHandler {
public:
    bool interactable = true;
    /// The colours of its images and texts while it is on.
    std::optional<Color> onColor;
    std::optional<Color> onTextColor;
    /// Raised inside the call that switches it, after the others of its group have raised theirs.
    Event<bool> changed;

    bool On() const { return on; }
    void Switch(bool value);
    void SetGroup(ToggleGroup* group);

    void OnCreated() override;
    bool Handles(PointerAction action) const override { return action == PointerAction::Click; }
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS(Toggle, interactable, onColor, onTextColor, on, mark, group)

private:
    /// Adds this toggle to its group and returns the group, or null if it has none.
    ToggleGroup* Join();
    /// Returns the other toggles of the group that are on.
    std::vector<Ref<Toggle>> OthersOn();
    void SwitchOthersOff();
    void Set(bool value);
    void ShowMark();

    // The fields have the names that templates use.
    bool on = false;
    /// Shown while the toggle is on.
    Ref<Object> mark;
    Ref<ToggleGroup> group;
};

} // namespace engine
