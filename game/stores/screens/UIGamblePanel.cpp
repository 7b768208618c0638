/*
 * Shows the offers that the server rolls for the player. Opening the window fetches the current
 * ones, and the button asks for a re-roll, at once while free ones are left and otherwise after a
 * confirmed price. Both ways go through RequestData, which replaces stock_, the state that the
 * button and the payment check read.
 */
#include "game/stores/screens/UIGamblePanel.h"

#include "engine/ui/Interface.h"
#include "game/designdata/Localization.h"
#include "game/items/screens/BagWindow.h"

namespace game {

REGISTER_COMPONENTS(UIGamblePanel)

void UIGamblePanel::OnCreated() {
    OfferWindow::OnCreated();
    OnPress(*this, *refreshButton, [this] { OnRefreshButtonClick(); });
}

void UIGamblePanel::OnShown() {
    OfferWindow::OnShown();
    if (!HasCustomer()) return;
    RequestData(false);
    refreshButton->Owner()->SetActive(stock_.has_value());
}

void UIGamblePanel::GetStoreData(int level) {
    maesid = GambleDataManager::Instance().GenerateData(level);
    curLevel = level;
}

void UIGamblePanel::Hide() {
    UIManager::Inst().ShowGamblePanel(false);
}

bool UIGamblePanel::RequestData(bool isRefresh) {
    UIManager& ui = UIManager::Inst();
    ui.ShowBusyPanel(true);
    auto fetched = RequestGambleData(isRefresh);
    ui.ShowBusyPanel(false);
    // Leaves before stock_ is touched, so the earlier offers and their count stay usable.
    if (!fetched) {
        ui.ShowTipPanel(true, Localization::TEXT_GETGAMBLEDATA_FAILED());
        return false;
    }
    stock_ = std::move(fetched);
    ShowOffers(stock_->offers);
    refreshTipText->text = Format(Localization::TEXT_GAMBLETIP(), stock_->TotalTimes, stock_->LeftTimes);
    return true;
}

void UIGamblePanel::OnRefreshButtonClick() {
    if (!HasCustomer() || !stock_) return;
    if (stock_->LeftTimes > 0) {
        RequestData(true);
        // Another re-roll would now discard the new offers.
        GetWorld()->Get<Interface>().IgnoreDoubleTap();
        return;
    }
    // Copied, because RequestData replaces stock_, and the player must pay the price that the
    // question named.
    const Price price = stock_->refreshPrice;
    AskInBag(Format(Localization::TEXT_REFRESHGAMBLECOST(), GenCostAndCostTypeString(price)),
             [this, price] { PayAndRefresh(price); });
}

void UIGamblePanel::PayAndRefresh(Price price) {
    UIManager& ui = UIManager::Inst();
    // Midnight may have made the re-rolls free again.
    const auto isFree = [this] { return RequestData(false) && stock_->LeftTimes > 0; };
    // The server is asked only if the money is short. That fetch also updates stock_, so LeftTimes
    // is current when it is compared.
    if (!IsEnough(price) && !isFree()) return ui.ShowDialogOKPanel(true, Localization::TEXT_MONEYISNOTENOUGH());
    ui.ShowDialogYesNoPanel(false);
    // The price is taken only once the new offers are there, and not for a free re-roll.
    if (!RequestData(true) || stock_->LeftTimes > 0) return;
    DecreaseCost(price);
    SavePurchase();
}

} // namespace game
