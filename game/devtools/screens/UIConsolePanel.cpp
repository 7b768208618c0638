/*
 * Runs a developer console that changes the player's balance, role, bag and floor by typed
 * commands. OnFrame reads the keys: Return opens the window or hands the line to ProcessCommand,
 * which stores it, passes it to Run and prints the status that comes back. Run splits the line,
 * checks the number, and picks the function for the command. The arrow keys go to Recall, which
 * shares the list of typed lines and the position in it with ShowConsole, where both are reset on
 * closing.
 */
#include "game/devtools/screens/UIConsolePanel.h"

#include "engine/base/DeveloperMode.h"
#include "engine/ui/Interface.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/MapFileNameList.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/Prices.h"
#include "game/records/Utils.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIConsolePanel)

namespace {

constexpr const char* kHelp = "<color=yellow>Help:</color>\n"
                              "\taddcoin <num>:\t\t\tadd coin num\n"
                              "\tadddiamond <num>:\tadd diamond num\n"
                              "    addhatercoin <num>: add hatercoin num\n"
                              "    addexp <num>:   add experience\n"
                              "\tgetitem <id>:\t\t\t\tget an item with specified ID\n"
                              "    setmaxfloor <num>:  set max floor\n"
                              "    gotofloor <num>:    goto specified floor\n\t";

// Each command returns the status line that follows it in the output.

using Status = const char*;
constexpr Status kComplete = "<color=green>Commond Complete!</color>\n";
constexpr Status kError = "<color=red>Commond Error!</color>\n";
constexpr Status kItemMissing = "<color=red>Item ID Not Exist!</color>\n";

Status AddCurrency(CurrencyType currency, int amount) {
    if (!GameProgressData::Instance()) return kError;
    AddBalance(currency, amount);
    return kComplete;
}

/// Returns null during start-up, on the role screens and while a floor is loading.
RoleData* RoleInPlay() {
    // InPlay is asked first, because the saved game is dereferenced without a test of its own.
    return GlobalVariables::Instance().InPlay() ? GameProgressData::Instance()->CurrentRole() : nullptr;
}

Status AddExperience(int amount) {
    PlayerInfo& player = BattleManager::Instance().playerInfo;
    player.curExp = AddSaturated(player.curExp, amount);
    UIManager::Inst().playerBattleStatusPanel->UpdatePlayerInfo();
    // The bar is given curExp itself, so this has to follow the addition.
    UIManager::Inst().expPanel->SetValue(player.curExp, player.exp);
    return kComplete;
}

Status SetMaxFloor(RoleData& role, int floor) {
    // A negative number counts as zero: "setmaxfloor -5" sets 0.
    role.maxFloor = std::max(0, floor);
    return kComplete;
}

/// Refuses during a fight, whose stage and camera would stay behind.
Status GoToFloor(const RoleData& role, int floor) {
    if (BattleManager::Instance().player->status == CharacterStatus::Battle) return kError;
    // Both the current floor and a number that is no key of the main maps are refused before the
    // level change begins.
    if (floor == role.curFloor || !GlobalVariables::Instance().Maps().Main.contains(floor)) return kError;
    GlobalInstance::Instance()->ChangeLevel(role.curFloor, floor);
    return kComplete;
}

Status GetItem(int itemID) {
    const ItemPointer item = GenerateBagItemDataWithID(itemID);
    if (!item) return kItemMissing;
    // One item is asked for, so any result but 1 is reported as an error.
    return Inventory().PutBagItemsIntoBag(*item, 1) == 1 ? kComplete : kError;
}

Status Run(std::string_view line) {
    const std::vector<std::string> parts = Split(line, ' ');
    // parts[1] is read only when there are exactly two parts. "addcoin" has one and "addcoin 5 6"
    // has three, so both end in the error status, as does a second part that isn't a number.
    const std::optional<int> number = parts.size() == 2 ? ParseNumber<int>(parts[1]) : std::nullopt;
    if (!number) return kError;
    const std::string& command = parts[0];
    if (command == "addcoin") return AddCurrency(CurrencyType::CT_COIN, *number);
    if (command == "adddiamond") return AddCurrency(CurrencyType::CT_DIAMOND, *number);
    if (command == "addhatercoin") return AddCurrency(CurrencyType::CT_HATERCOIN, *number);

    // The currency commands above need only a saved game, so they come before this test. The
    // commands below work on a role in play, and an unknown word also ends in the error status.
    RoleData* role = RoleInPlay();
    if (!role) return kError;
    if (command == "addexp") return AddExperience(*number);
    if (command == "setmaxfloor") return SetMaxFloor(*role, *number);
    if (command == "gotofloor") return GoToFloor(*role, *number);
    if (command == "getitem") return GetItem(*number);
    return kError;
}

} // namespace

void UIConsolePanel::OnCreated() {
    closeButton->clicked.Add(*this, [this] { ShowConsole(false); });
    killButton->clicked.Add(*this, [] {
        // The fight is looked up again at the click, and a click without one does nothing.
        if (BattleControl* battle = RunningBattle()) battle->KillMonsrer();
    });
    helpText->text = kHelp;
    ShowConsole(false);
}

void UIConsolePanel::ShowConsole(bool flag) {
    window->SetActive(flag);
    inputField->SetText("");
    historyText->text.clear();
    // Opening ends here. Only closing goes on to drop the typed lines, and the position must go
    // with them, since it would point into an empty list.
    if (flag) return inputField->Focus();
    historyCommands_.clear();
    curIdx_ = -1;
}

void UIConsolePanel::OnFrame(float) {
    if (!DeveloperMode::On()) return;
    killButton->Owner()->SetActive(RunningBattle() != nullptr);
    const Interface& input = GetWorld()->Get<Interface>();
    const InputField* typedInto = input.LastKeyTarget();
    // Keys typed into another input field belong to that field, so a Return there neither opens
    // the console nor runs a line. With no field as the target, the keys count.
    if (typedInto && typedInto != inputField) return;
    if (input.KeyReleased(Key::Return)) window->ActiveSelf() ? ProcessCommand() : ShowConsole(true);
    if (input.KeyReleased(Key::Up)) Recall(-1);
    if (input.KeyReleased(Key::Down)) Recall(+1);
}

void UIConsolePanel::Recall(int step) {
    const int count = int(historyCommands_.size());
    if (count == 0) return;
    if (curIdx_ == -1)
        curIdx_ = step < 0 ? count - 1 : 0;
    else
        curIdx_ = (curIdx_ + count + step) % count;
    inputField->SetText(historyCommands_[curIdx_]);
}

void UIConsolePanel::ProcessCommand() {
    const std::string line = Trim(inputField->GetText());
    inputField->SetText("");
    if (!line.empty()) {
        // A line equal to the one before it is stored once: A, A, B, A is kept as A, B, A.
        if (historyCommands_.empty() || historyCommands_.back() != line) historyCommands_.push_back(line);
        historyText->text += Format("{0}\n", line) + Run(line);
    }
    // The focus is asked for again even after an empty line, so typing can go on.
    inputField->Focus();
}

} // namespace game
