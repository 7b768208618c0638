#pragma once

#include "game/items/screens/ItemDetails.h"
#include "game/stores/screens/StoreWidgets.h"

// What the merchant's and the game machine's windows have in common: cards of offers, the details of the chosen one,
// a quantity with its total, and the buy button. Both are made of the part `Store/OfferWindow`.
//
// The selection and the quantity stay after a purchase, so the quantity is checked against the bag again at every
// press of the buy button.

namespace game {

class OfferWindow : public Component {
public:
    FIELDS(OfferWindow, closeButton, buyButton, plusButton, minusButton, priceImage, numText, priceText, storeGrid,
           GridTrans, storeItemInfoPanel)

    /// Hides the window and brings the exploration screen back. Does nothing if it is not shown.
    void Close();

    void OnCreated() override;
    void OnShown() override;

protected:
    /// `idleCurrency` is the icon of the total while nothing is selected.
    OfferWindow(CarryRule rule, CurrencyType idleCurrency) : rule_(rule), idleCurrency_(idleCurrency) {}

    /// Fills the cards and clears the selection.
    void ShowOffers(const Offers& offers);
    virtual void Hide() = 0;

private:
    void SetCurStoreGrid(UIStoreGrid* grid);
    /// Returns the selected offer, or one without an item.
    StoreItemData SelectedOffer() const;
    /// Cuts the quantity to what can be bought right now, and shows it with its total.
    void SetNum(int wanted);
    void OnPlusButtonClick();
    void OnBuyButtonClick();

    Ref<Button> closeButton, buyButton, plusButton, minusButton;
    Ref<Image> priceImage;
    Ref<Text> numText, priceText;
    /// The hidden card that the others are copies of.
    Ref<UIStoreGrid> storeGrid;
    Ref<RectTransform> GridTrans;
    Ref<BagImageBorderMiddle> storeItemInfoPanel;

    CarryRule rule_;
    CurrencyType idleCurrency_;
    std::vector<Ref<UIStoreGrid>> grids;
    Ref<UIStoreGrid> curStoreGrid;
    int num = 0;
};

} // namespace game
