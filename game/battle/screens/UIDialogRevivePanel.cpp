/*
 * Runs the dialog that a dead role sees, from showing the price to passing the choice on. OnShown
 * reads the price for display, and a click on the revive button reads it again, then either offers
 * the store or runs the callback that was set. The two hater buttons run their callbacks without a
 * check of money.
 */
#include "game/battle/screens/UIDialogRevivePanel.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/player/Death.h"
#include "game/records/GameProgressData.h"
#include "game/social/screens/UIDeadMessageAndFeePanel.h"

namespace game {

REGISTER_COMPONENTS(UIDialogRevivePanel)

/// A role that revived with an empty stomach would starve again at once.
static constexpr int kHungerAfterRevival = 20;

/// Takes a copy, because the callback may open the dialog anew and so replace itself.
static void Run(Callback callback) {
    if (callback) callback();
}

void UIDialogRevivePanel::OnCreated() {
    reviveButton->clicked.Add(*this, [this] { OnReviveButtonClick(); });
    // The lambda reads the member at the time of the click, so a callback set later still takes
    // effect.
    haterButton->clicked.Add(*this, [this] { Run(haterCallback_); });
    haterWithTaskButton->clicked.Add(*this, [this] { Run(haterWithTaskCallback_); });
}

void UIDialogRevivePanel::OnShown() {
    // Disabled before the early return, so the button stays off when no saved game is loaded.
    haterWithTaskButton->interactable = false;
    if (!UIManager::initialized || !GameProgressData::Instance()) return;
    const Price price = RevivePrice();
    RestartText->text = Format(Localization::TEXT_RESTART(), price.amount);
    diamondIcon->SetActive(price.currency == CurrencyType::CT_DIAMOND);
    coinIcon->SetActive(price.currency != CurrencyType::CT_DIAMOND);
    haterWithTaskButton->interactable = GameProgressData::TutorialFinished(TutorialFlag::TF_REWARD_HATER);
    UpdateCoin();
    UIManager::Inst().deadMessageAndFeePanel->RandomizeMushroomAndInitData();
}

void UIDialogRevivePanel::SetCost(int cost) {
    reviveButtonRightText->text = ToText(cost);
}

void UIDialogRevivePanel::UpdateCoin() {
    diamondNumText->text =
        Localization::TEXT_REMAINING_DIAMOND_NUM() + ToText(GameProgressData::Instance()->DiamondNum);
}

static void OfferStore(Price price) {
    const int owned = GetBalance(price.currency);
    const auto close = [] { UIManager::Inst().ShowDialogYesNoPanel(false); };
    // Captures close by value, because the callbacks can run after this function has returned.
    const auto openStore = [close] {
        close();
        UIManager::Inst().ShowDiamondAndCoinStorePanel(true, false);
    };
    UIManager::Inst().ShowDialogYesNoPanel(
        true, Format(Localization::UI_REVIVE_MONEY_NOT_ENOUGH(), GenCostAndCostTypeString(price), owned), openStore,
        close);
}

void UIDialogRevivePanel::OnReviveButtonClick() {
    const Price price = RevivePrice();
    if (!IsEnough(price)) return OfferStore(price);
    Run(reviveCallback_);
    // Looked up after the callback, which may have changed the role. Hunger of 0 becomes 20, while
    // 5 stays 5.
    RoleData* role = GameProgressData::Instance()->CurrentRole();
    if (role && role->hunger <= 0) role->hunger = kHungerAfterRevival;
}

} // namespace game
