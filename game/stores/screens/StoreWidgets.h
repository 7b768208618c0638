#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "game/items/screens/UIBagGrid.h"
#include "game/stores/StoreOffers.h"

// The pieces that the store windows share.

namespace game {

std::shared_ptr<const Sprite> CurrencyIcon(CurrencyType currency);

/// Returns the total in white, or in red if the player can't pay it.
std::string ColoredTotal(const StoreItemData& offer, int num);

/// Returns whether there is a saved game with a current role. There is none while the panels are being made.
bool HasCustomer();

/// Binds the handler to the button, after the click sound.
void OnPress(Component& owner, Button& button, std::function<void()> handler);
/// The same with the close sound.
void OnClosePress(Component& owner, Button& button, std::function<void()> handler);

/// Shows the player's three balances, and follows every change of them.
class BalanceBar : public Component {
public:
    FIELDS(BalanceBar, diamondText, coinText, haterCoinText)

    void OnCreated() override;
    void OnShown() override { UpdateCoin(); }

private:
    void UpdateCoin();

    Ref<Text> diamondText, coinText, haterCoinText;
};

/// The tabs of a store. They stand in the order of the store's categories.
class StoreToggleControl : public Component {
public:
    /// Raised with the category of a tab that has turned on.
    Event<int> changeType;

    FIELDS(StoreToggleControl, tabs)

    template <class Category> void SetCategory(Category category) { tabs.at(std::size_t(category))->Switch(true); }

    void OnCreated() override;

private:
    std::vector<Ref<Toggle>> tabs;
};

/// The card of one offer.
class UIStoreGrid final : public Component {
public:
    Ref<Button> button;

    FIELDS(UIStoreGrid, button, cell, NameText, PriceText, PriceImage, BackgroundImage, unselectedColor, selectedColor)

    const StoreItemData& Offer() const { return offer_; }
    void SetOffer(StoreItemData offer);
    void SetSelected(bool selected) { BackgroundImage->color = selected ? selectedColor : unselectedColor; }

private:
    Ref<UIBagGrid> cell;
    Ref<Text> NameText, PriceText;
    Ref<Image> PriceImage, BackgroundImage;
    Color unselectedColor, selectedColor;

    StoreItemData offer_;
};

} // namespace game
