#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"

#include <string>
#include <vector>

namespace engine {

/// Shows one of several options, and on a click a list to choose another from.
///
///     Dropdown: {options: [Red, Green], caption: Caption, popup: Popup, list: List, row: Row}
///
/// The popup is a hidden child that holds the list. A click on it that no row takes closes it, so a clear image in
/// the popup that covers the screen makes a click beside the list cancel.
class Dropdown final : public Component, public PointerHandler {
public:
    /// Raised with the new index, inside the call that changes it.
    Event<int> changed;

    const std::vector<std::string>& Options() const { return options; }
    /// Replaces the options and shows the first. It raises nothing.
    void SetOptions(std::vector<std::string> newOptions);
    int Value() const { return value; }
    /// Ignores an index that has no option.
    void SetValue(int index);
    /// Returns the shown option, or an empty text if there is none.
    std::string Caption() const;

    void OnCreated() override { ShowCaption(); }
    void OnHidden() override { Close(); }
    bool Handles(PointerAction action) const override { return action == PointerAction::Click; }
    void Handle(PointerAction, const PointerEvent&) override { popup->ActiveSelf() ? Close() : Open(); }

    FIELDS(Dropdown, options, value, visibleRows, chosenColor, caption, popup, list, row)

private:
    void Open();
    void Close();
    void AddRow(int index);
    void PlaceList();
    void ShowCaption();

    // The fields have the names that templates use.
    std::vector<std::string> options;
    int value = 0;
    /// A longer list scrolls.
    int visibleRows = 8;
    /// The colour of the row of the shown option.
    Color chosenColor;
    Ref<Text> caption;
    Ref<Object> popup;
    /// The list's pivot is at its upper edge.
    Ref<ScrollView> list;
    /// A hidden button with a text below it. Each option gets a copy, which is named after it.
    Ref<Button> row;
};

} // namespace engine
