/*
 * Keeps the selected card, the quantity and the total in step. Every change of the selection goes
 * through SetCurStoreGrid, which starts the quantity at 0 again, and every change of the quantity
 * goes through SetNum, which cuts it and refreshes the total and the buttons. A derived window
 * supplies Hide and passes its offers to ShowOffers.
 */
#include "game/stores/screens/OfferWindow.h"

#include "engine/scene/World.h"
#include "game/designdata/Localization.h"
#include "game/items/screens/BagWindow.h"

namespace game {

void OfferWindow::OnCreated() {
    OnClosePress(*this, *closeButton, [this] { Close(); });
    OnPress(*this, *plusButton, [this] { OnPlusButtonClick(); });
    OnPress(*this, *minusButton, [this] { SetNum(num - 1); });
    OnPress(*this, *buyButton, [this] { OnBuyButtonClick(); });
}

void OfferWindow::OnShown() {
    SetCurStoreGrid(nullptr);
}

void OfferWindow::Close() {
    if (!Owner()->ActiveSelf()) return;
    Hide();
    UIManager::Inst().UIBagPanelShow(true);
}

void OfferWindow::ShowOffers(const Offers& offers) {
    SetCurStoreGrid(nullptr);
    // Cards are reused and never removed, so each gets its press handler once and the captured
    // pointer stays good. With 5 cards, 8 offers add three more, while 3 offers hide the last two.
    while (grids.size() < offers.size()) {
        UIStoreGrid* grid = &GetWorld()->InstanceOf(*storeGrid, GridTrans->Owner());
        OnPress(*this, *grid->button, [this, grid] { SetCurStoreGrid(grid); });
        grids.push_back(grid);
    }
    for (std::size_t i = 0; i < grids.size(); ++i) {
        grids[i]->Owner()->SetActive(i < offers.size());
        if (i < offers.size()) grids[i]->SetOffer(offers[i]);
    }
    GridTrans->SetAnchoredPosition({GridTrans->AnchoredPosition().x, 0});
}

StoreItemData OfferWindow::SelectedOffer() const {
    // The offer without an item lets the code that shows prices and details run the same way when
    // nothing is selected.
    return curStoreGrid ? curStoreGrid->Offer() : StoreItemData{nullptr, idleCurrency_, 0};
}

void OfferWindow::SetCurStoreGrid(UIStoreGrid* grid) {
    // The old card is cleared before the new one is marked, so pressing the selected card again
    // leaves it selected.
    if (curStoreGrid) curStoreGrid->SetSelected(false);
    curStoreGrid = grid;
    if (grid) grid->SetSelected(true);
    storeItemInfoPanel->UpdateInfo(SelectedOffer().Data);
    priceImage->sprite = CurrencyIcon(SelectedOffer().Currency);
    SetNum(0);
}

void OfferWindow::SetNum(int wanted) {
    num = BuyableCount(SelectedOffer(), wanted, rule_);
    numText->text = ToText(num);
    priceText->text = ColoredTotal(SelectedOffer(), num);
    plusButton->interactable = SelectedOffer().Data != nullptr;
    minusButton->interactable = buyButton->interactable = num > 0;
}

void OfferWindow::OnPlusButtonClick() {
    const int before = num;
    SetNum(num + 1);
    // An unchanged quantity means that the limit was reached: at 5, a wish for 6 was cut back to
    // 5.
    if (num == before) ShowBagMessage(Localization::TEXT_REACHLIMITORNOMORESPACE());
}

void OfferWindow::OnBuyButtonClick() {
    // A second finger that was already down can still click while the first purchase's message is shown.
    if (UIManager::Inst().IsDialogOKShown()) return;
    const int wanted = num;
    // If 5 were chosen but only 3 can be taken now, the tip appears and 3 are bought. If none can
    // be taken, it ends after the tip.
    SetNum(wanted);
    if (num < wanted) UIManager::Inst().ShowTipPanel(true, Localization::UI_AUTOADJUSTNUM());
    if (num < 1) return;
    if (!Buy(SelectedOffer(), num)) return ShowBagMessage(Localization::TEXT_MONEYISNOTENOUGH());
    SavePurchase();
    ShowBagMessage(Localization::TEXT_PURCHASE_FINISHED());
}

} // namespace game
