/*
 * Lets the player set a quantity with the buttons or by typing, and buys it. Every change ends in
 * SetNum, which cuts the number and refreshes the field, the total and the money left. The OK
 * button closes the dialog after a purchase or with a quantity of 0, but a refused payment leaves
 * it open.
 */
#include "game/stores/screens/StoreTweakNumPanel.h"

#include "engine/scene/Object.h"
#include "game/designdata/Localization.h"
#include "game/items/screens/BagWindow.h"

namespace game {

REGISTER_COMPONENTS(StoreTweakNumPanel)

void StoreTweakNumPanel::OnCreated() {
    PlusButton->clicked.Add(*this, [this] { OnPlusButtonClick(); });
    MinusButton->clicked.Add(*this, [this] { SetNum(num - 1); });
    OKButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
    CloseButton->clicked.Add(*this, [this] { Owner()->SetActive(false); });
    NumInputfield->changed.Add(*this, [this](const std::string& text) { OnNumInputFieldValueChanged(text); });
}

void StoreTweakNumPanel::Init(StoreItemData offer, std::shared_ptr<const Sprite> icon, int wanted) {
    offer_ = std::move(offer);
    IconImage->sprite = std::move(icon);
    PriceImage->sprite = CurrencyIcon(offer_.Currency);
    SetNum(wanted);
}

void StoreTweakNumPanel::SetNum(int wanted) {
    // The number is stored before the field is written, because writing comes back here. If 12 is
    // typed and 5 can be bought, the field is set to 5, and the nested call finds it right and
    // stops.
    num = BuyableCount(offer_, wanted, CarryRule::Plain);
    // Writing the field calls this again. The second time the text is already right.
    if (NumInputfield->GetText() != ToText(num)) NumInputfield->SetText(ToText(num));
    PriceText->text = ColoredTotal(offer_, num);
    // A balance of 30 and a total of 50 show 0 left, not -20.
    LeftText->text = ToText(std::max(0LL, GetBalance(offer_.Currency) - TotalPrice(offer_, num)));
}

void StoreTweakNumPanel::OnPlusButtonClick() {
    if (!offer_.Data) return;
    const int before = num;
    SetNum(num + 1);
    // The number can even drop if the bag has filled meanwhile: from 5, a wish for 6 may end at 3,
    // which also shows the message.
    if (num <= before) ShowBagMessage(Localization::TEXT_REACHLIMITORNOMORESPACE());
}

void StoreTweakNumPanel::OnNumInputFieldValueChanged(const std::string& text) {
    // Text that isn't a number leaves the quantity and the field alone, so half-typed input isn't
    // overwritten.
    if (const auto typed = ParseNumber<int>(text)) SetNum(*typed);
}

void StoreTweakNumPanel::OnOKButtonClick() {
    // The bag may have filled since the quantity was chosen.
    SetNum(num);
    if (num > 0) {
        if (!Buy(offer_, num)) return ShowBagMessage(Localization::TEXT_MONEYISNOTENOUGH());
        SavePurchase();
    }
    Owner()->SetActive(false);
}

} // namespace game
