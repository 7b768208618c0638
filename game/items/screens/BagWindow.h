#pragma once

#include "game/core/screens/UIManager.h"

// Helpers that the parts of the bag window share, and the two calls with which the stations open and close it.
//
// The window is two panels of `UIManager`, always shown together: `UIBagPanel` with the pages, and `UIRightTabPanel`
// with the title, the money and the action buttons.

namespace game {

inline UIBagPanel& BagWindow() {
    return *UIManager::Inst().bagPanel;
}
inline UIRightTabPanel& ActionPanel() {
    return *UIManager::Inst().rightTabPanel;
}

void OpenBagWindow(PanelType mode);
/// Hides both panels and brings the exploration screen back. Does nothing if they are not shown.
void CloseBagWindow();

/// Writes the save file after the player has paid for something, so that quitting cannot undo it.
void SavePurchase();

/// Shows the OK dialog. Its button closes it and advances a running guide.
void ShowBagMessage(const std::string& text);
/// Asks a yes/no question whose "no" only closes it. `onYes` has to close it itself.
void AskInBag(const std::string& question, Callback onYes);

} // namespace game
