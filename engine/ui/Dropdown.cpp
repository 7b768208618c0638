/*
 * Opens a popup with one copied row per option, and closes it by destroying those rows. A click on
 * a row goes through SetValue, which updates the caption before it raises the event.
 */
#include "engine/ui/Dropdown.h"

#include "engine/scene/World.h"
#include "engine/ui/Image.h"

#include <algorithm>

namespace engine {

void Dropdown::SetOptions(std::vector<std::string> newOptions) {
    Close();
    options = std::move(newOptions);
    value = 0;
    ShowCaption();
}

// Choosing the shown option again raises nothing.
void Dropdown::SetValue(int index) {
    if (index == value || index < 0 || index >= int(options.size())) return;
    value = index;
    ShowCaption();
    changed.Raise(value);
}

std::string Dropdown::Caption() const {
    return value >= 0 && value < int(options.size()) ? options[value] : "";
}

void Dropdown::ShowCaption() {
    caption->text = Caption();
}

void Dropdown::Open() {
    if (options.empty()) return;
    popup->SetActive(true);
    for (int index = 0; index < int(options.size()); ++index) AddRow(index);
    PlaceList();
}

void Dropdown::Close() {
    popup->SetActive(false);
    for (const auto& made : list->content->Owner()->Children()) made->Destroy();
}

void Dropdown::AddRow(int index) {
    Button& button = GetWorld()->InstanceOf(*row, list->content->Owner());
    Object& made = *button.Owner();
    made.name = options[index];
    made.SetActive(true);
    made.GetBelow<Text>()->text = options[index];
    if (Image* background = made.Get<Image>(); background && index == value) background->color = chosenColor;
    button.clicked.Add(*this, [this, index] {
        // The list closes first, so listeners to the change find it closed. The clicked row is
        // among those destroyed, but the world removes destroyed objects only at the end of the
        // frame.
        Close();
        SetValue(index);
    });
}

/// Fits the list to its rows, lifts it if it would leave the screen, and scrolls the shown option into view.
void Dropdown::PlaceList() {
    constexpr float kScreenMargin = 16;
    const int count = int(options.size()), shown = std::min(count, visibleRows);
    const float rowHeight = RectTransform::Of(row->Owner())->Size().y;
    RectTransform& window = *RectTransform::Of(list->Owner());
    window.SetSize({window.Size().x, rowHeight * float(shown)});
    // The bottom edge is measured at the unlifted position, so an earlier lift does not count. A
    // bottom of -40 gives a lift of 56.
    window.SetAnchoredPosition({0, 0});
    const float bottom = window.ToScreen(-window.Pivot() * window.Size()).y;
    window.SetAnchoredPosition({0, std::max(0.0f, kScreenMargin - bottom)});

    // Centres the shown option where possible. With 20 options and 8 visible rows, option 10 puts
    // row 6 first, and option 19 is limited to row 12.
    const int firstRow = std::clamp(value - shown / 2, 0, count - shown);
    list->content->SetAnchoredPosition({list->content->AnchoredPosition().x, rowHeight * float(firstRow)});
}

} // namespace engine
