#include "game/items/screens/BagWindow.h"

#include "engine/scene/Object.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UIRightTabPanel.h"

namespace game {

void OpenBagWindow(PanelType mode) {
    UIManager::Inst().ShowRightTabPanel(true);
    ActionPanel().SetPanelType(mode, true);
}

void CloseBagWindow() {
    if (!ActionPanel().Owner()->ActiveSelf()) return;
    UIManager& ui = UIManager::Inst();
    ui.ShowBagPanel(false);
    ui.ShowRightTabPanel(false);
    ui.UIBagPanelShow(true);
    // During the tutorials `UIBagPanelShow` leaves the keys as they are, but the altar and pick mode have hidden them.
    ui.ShowKeysPanel(true);
}

void SavePurchase() {
    // The save stores the battle power, which an upgrade may just have changed.
    BagWindow().UpdatePlayerInfo();
    GlobalInstance::Instance()->Save();
}

void ShowBagMessage(const std::string& text) {
    UIManager::Inst().ShowDialogOKPanel(true, text, [] { UIManager::Inst().ShowDialogOKPanel(false); });
}

void AskInBag(const std::string& question, Callback onYes) {
    UIManager::Inst().ShowDialogYesNoPanel(true, question, std::move(onYes),
                                           [] { UIManager::Inst().ShowDialogYesNoPanel(false); });
}

} // namespace game
