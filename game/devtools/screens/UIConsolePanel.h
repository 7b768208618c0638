#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// The developer console. In developer mode Return opens it, and then runs the typed line:
//
//     getitem 60002
//
// A command is one word and one whole number. The arrow keys walk through the lines typed since it was opened.

namespace game {

class UIConsolePanel final : public Component {
public:
    FIELDS(UIConsolePanel, window, inputField, historyText, helpText, closeButton, killButton)

    /// Opening and closing both empty the output. Closing also forgets the typed lines.
    void ShowConsole(bool flag);
    void ProcessCommand();

    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    /// Shows the previous (-1) or the next (+1) typed line, wrapping around.
    void Recall(int step);

    Ref<Object> window;
    Ref<InputField> inputField;
    Ref<Text> historyText, helpText;
    Ref<Button> closeButton;
    /// Wins the running fight. The keys panel has such a button too, but is hidden during fights.
    Ref<Button> killButton;

    std::vector<std::string> historyCommands_;
    /// The position in `historyCommands_`, or -1 before an arrow key was used.
    int curIdx_ = -1;
};

} // namespace game
