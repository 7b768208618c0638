#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

enum class RoleSex { Man, Women };

/// Chooses one of a row of words with two arrows. There is a row for each sex.
class UISwitchBar final : public Component {
public:
    /// Filled by whoever owns the bar. Reset shows them.
    std::map<RoleSex, std::vector<std::string>> items;
    /// What the bar says for an entry that is no word for players.
    std::map<std::string, std::string> words;
    int currentIdx = 0;
    /// Only an arrow raises it.
    Event<int> OnValueChanged;

    /// Binds the arrows anew and shows the first word for women. It runs when the bar is created.
    void Init();
    /// Shows the first word for that sex.
    void Reset(RoleSex sex);
    /// Empty when there is nothing to choose from.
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
