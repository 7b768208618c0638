/*
 * Turns offers, balances and presses into what the store windows show and play. Button handlers go
 * through Bind, which adds the sound, while tabs play theirs themselves and pass their category on
 * through changeType. The balance bar refreshes when it is shown and at every BalanceChanged.
 */
#include "game/stores/screens/StoreWidgets.h"

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/records/GameNews.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(BalanceBar, StoreToggleControl, UIStoreGrid)

std::shared_ptr<const Sprite> CurrencyIcon(CurrencyType currency) {
    // The paths must stand in the order of CurrencyType, whose value is the index. A value beyond
    // the last path makes at() throw.
    constexpr std::array kPaths{"Sprites/Icons/Diamond", "Sprites/Icons/Coin", "Sprites/Icons/HaterCoin"};
    return Resources::Load<Sprite>(kPaths.at(std::size_t(currency)));
}

std::string ColoredTotal(const StoreItemData& offer, int num) {
    // The color is markup inside the text: a total of 30 that can't be paid becomes
    // "<color=red>30</color>".
    return Format("<color={0}>{1}</color>", CanAfford(offer, num) ? "white" : "red", TotalPrice(offer, num));
}

bool HasCustomer() {
    // The checks run from left to right, so the role is asked for only when there is a saved game.
    return UIManager::initialized && GameProgressData::Instance() && GameProgressData::Instance()->CurrentRole();
}

static void Bind(Component& owner, Button& button, UISFXType sound, std::function<void()> handler) {
    button.clicked.Add(owner, [sound, handler = std::move(handler)] {
        // The sound starts first, so it doesn't depend on what the handler does, such as hiding
        // the window.
        BattleManager::Instance().PlayUISFX(sound);
        handler();
    });
}

void OnPress(Component& owner, Button& button, std::function<void()> handler) {
    Bind(owner, button, UISFXType::ButtonClick, std::move(handler));
}

void OnClosePress(Component& owner, Button& button, std::function<void()> handler) {
    Bind(owner, button, UISFXType::UIClose, std::move(handler));
}

void BalanceBar::OnCreated() {
    News().BalanceChanged.Add(*this, [this] { UpdateCoin(); });
}

void BalanceBar::UpdateCoin() {
    const auto textOf = [](CurrencyType currency) {
        // Without a saved game there are no balances to ask for, so the texts are left blank.
        return GameProgressData::Instance() ? ToText(GetBalance(currency)) : "";
    };
    diamondText->text = textOf(CurrencyType::CT_DIAMOND);
    coinText->text = textOf(CurrencyType::CT_COIN);
    haterCoinText->text = textOf(CurrencyType::CT_HATERCOIN);
}

void StoreToggleControl::OnCreated() {
    for (int category = 0; category < int(tabs.size()); ++category)
        tabs[category]->changed.Add(*this, [this, category](bool on) {
            // A tab also reports turning off. When tab 0 gives way to tab 2, only tab 2 gets past
            // this line, so the event is raised once, with 2.
            if (!on) return;
            BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
            changeType.Raise(category);
        });
}

void UIStoreGrid::SetOffer(StoreItemData offer) {
    offer_ = std::move(offer);
    cell->SetData(offer_.Data);
    NameText->text = offer_.Data ? offer_.Data->name.value_or("") : "";
    PriceImage->sprite = CurrencyIcon(offer_.Currency);
    PriceText->text = ToText(offer_.Price);
    // Cards are reused for new offers, so a highlight from the previous one must not remain.
    SetSelected(false);
}

} // namespace game
