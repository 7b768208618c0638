#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

// The message box and the question box, which UIManager shows. They keep their content while hidden, so that they can
// be restored.

namespace game {

class UIDialogOKPanel final : public Component {
public:
    void SetInfo(std::string info) { infoText->text = std::move(info); }
    /// Without a callback the button hides the box; with one, the callback has to.
    void SetOKCallback(Callback callback) { okCallback_ = std::move(callback); }
    void SetOKButtonText(std::string text) { OkText->text = std::move(text); }

    void OnCreated() override;

    FIELDS(UIDialogOKPanel, infoText, OkButton, OkText)

private:
    void OnOkButtonClick();

    Ref<Text> infoText, OkText;
    Ref<Button> OkButton;
    Callback okCallback_;
};

/// The question box stays open until one of its callbacks hides it.
class UIDialogYesNoPanel final : public Component {
public:
    void SetQuestion(std::string question) { questionText->text = std::move(question); }
    void SetYesCallback(Callback callback) { yesCallback_ = std::move(callback); }
    void SetNoCallback(Callback callback) { noCallback_ = std::move(callback); }
    void SetYesButtonText(std::string text) { yesText->text = std::move(text); }
    void SetNoButtonText(std::string text) { noText->text = std::move(text); }

    void OnCreated() override;

    FIELDS(UIDialogYesNoPanel, questionText, yesButton, yesText, noButton, noText)

private:
    static void Answer(Callback callback);

    Ref<Text> questionText, yesText, noText;
    Ref<Button> yesButton, noButton;
    Callback yesCallback_, noCallback_;
};

} // namespace game
