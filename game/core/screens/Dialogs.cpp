/*
 * Connects the buttons of both boxes to callbacks that can be replaced at any time. The handlers
 * read the callback at the press, so the buttons are wired only once, in OnCreated.
 */
#include "game/core/screens/Dialogs.h"

#include "engine/scene/ComponentType.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"

namespace game {

REGISTER_COMPONENTS(UIDialogOKPanel, UIDialogYesNoPanel)

void UIDialogOKPanel::OnCreated() {
    OkButton->clicked.Add([this] { OnOkButtonClick(); });
}

void UIDialogOKPanel::OnOkButtonClick() {
    if (!okCallback_) return UIManager::Inst().ShowDialogOKPanel(false);
    // Call a copy, since the callback may replace itself.
    const Callback callback = okCallback_;
    callback();
    // Reached only when a callback was set, and after it has run.
    UIManager::Inst().JudgeBattleNewGuideProgress();
}

void UIDialogYesNoPanel::OnCreated() {
    yesButton->clicked.Add([this] { Answer(yesCallback_); });
    noButton->clicked.Add([this] { Answer(noCallback_); });
}

// Takes the callback by value, so it may replace the stored one while it runs.
void UIDialogYesNoPanel::Answer(Callback callback) {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    if (callback) callback();
}

} // namespace game
