/*
 * Keeps an index into the list of the current sex and redraws the text and both arrows whenever it
 * changes. Clicks go through Move, which raises OnValueChanged after the redraw, while Reset
 * changes the selection silently.
 */
#include "game/core/screens/UISwitchBar.h"

#include "engine/scene/ComponentType.h"

namespace game {

REGISTER_COMPONENTS(UISwitchBar)

void UISwitchBar::Init() {
    // Without clearing, a second Init would make one click move two steps.
    previousButton->clicked.Clear();
    nextButton->clicked.Clear();
    previousButton->clicked.Add(*this, [this] { Move(-1); });
    nextButton->clicked.Add(*this, [this] { Move(1); });
    Reset(RoleSex::Women);
}

void UISwitchBar::Reset(RoleSex sex) {
    CurrentSexType = sex;
    currentIdx = 0;
    Show();
}

std::string UISwitchBar::Current() const {
    const auto row = items.find(CurrentSexType);
    return row == items.end() || currentIdx >= int(row->second.size()) ? "" : row->second[currentIdx];
}

void UISwitchBar::Move(int step) {
    const int wanted = currentIdx + step;
    // The ends don't wrap: with 3 choices, a step from index 2 to 3 is ignored and raises nothing.
    if (wanted < 0 || wanted >= int(items[CurrentSexType].size())) return;
    currentIdx = wanted;
    Show();
    OnValueChanged.Raise(currentIdx);
}

void UISwitchBar::Show() {
    constexpr float pale = 122 / 255.f;
    const auto enable = [this](Button& button, Image& picture, bool on) {
        button.interactable = on;
        picture.color = NextImg->color;
        picture.color.a = on ? 1 : pale;
    };
    const auto word = words.find(Current());
    dispText->text = word == words.end() ? Current() : word->second;
    enable(*previousButton, *LastImg, currentIdx > 0);
    enable(*nextButton, *NextImg, currentIdx + 1 < int(items[CurrentSexType].size()));
}

} // namespace game
