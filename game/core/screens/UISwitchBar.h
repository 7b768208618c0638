#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

enum class RoleSex { Man, Women };

/// Selects one of a list of choices with two arrows. There is a list for each sex.
class UISwitchBar final : public Component {
public:
    /// The choices, which the owner fills before it calls Reset.
    std::map<RoleSex, std::vector<std::string>> items;
    /// Display texts for choices that players shouldn't see as they are.
    std::map<std::string, std::string> words;
    int currentIdx = 0;
    /// Raised by an arrow click only, with the new index.
    Event<int> OnValueChanged;

    /// Binds the arrows again and resets to the list for women. It runs when the bar is created.
    void Init();
    /// Selects the first choice for that sex.
    void Reset(RoleSex sex);
    /// Returns the selected choice, or an empty text if there is none.
    std::string Current() const;
    void ClearOnValueChangedEvents() { OnValueChanged.Clear(); }

    void OnCreated() override { Init(); }

    FIELDS(UISwitchBar, words, previousButton, nextButton, dispText, NextImg, LastImg)

private:
    void Move(int step);
    void Show();

    Ref<Button> previousButton, nextButton;
    Ref<Text> dispText;
    /// The pictures of the arrows.
    Ref<Image> NextImg, LastImg;
    RoleSex CurrentSexType = RoleSex::Women;
};

} // namespace game
