/*
 * Lets the player choose how many units of a stack, or how many coins, to move between bag and
 * storage. Init() sets what is moved and where to, and each change of the number, by button or by
 * typing, ends in SetNum(), which limits it and updates the buttons. OK closes the panel and hands
 * the number to MoveItem() or MoveCoins(). Null item data means that coins are moved.
 */
#include "game/items/screens/BagTweakNumPanel.h"

#include "game/designdata/Localization.h"
#include "game/items/Inventory.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/UIBagPanel.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(BagTweakNumPanel)

void BagTweakNumPanel::OnCreated() {
    PlusButton->clicked.Add(*this, [this] { OnPlusButtonClick(); });
    MinusButton->clicked.Add(*this, [this] { SetNum(num_ - 1); });
    OKButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
    CloseButton->clicked.Add(*this, [this] { Owner()->SetActive(false); });
    NumInputfield->changed.Add(*this, [this](const std::string& text) { OnNumInputFieldValueChanged(text); });
}

void BagTweakNumPanel::Init(int num, ItemPointer data, std::shared_ptr<const Sprite> icon, MoveDirection dir) {
    dir_ = dir;
    data_ = std::move(data);
    ArrowImage->sprite = dir == MoveDirection::MD_RIGHT ? RightArrow : LeftArrow;
    IconImage->sprite = icon ? std::move(icon) : CoinIcon;
    // Comes last, because the limit in SetNum() depends on the item and the direction.
    SetNum(num);
}

void BagTweakNumPanel::SetNum(long long num) {
    const int most = data_ ? MovableCount(*data_, dir_) : MovableCoins(dir_);
    // The wide parameter lets a typed number beyond the int range arrive intact: 5000000000 with
    // 40 movable units becomes 40. The inner max keeps the upper bound from falling below the
    // lower one, which std::clamp does not allow.
    num_ = int(std::clamp<long long>(num, 0, std::max(0, most)));
    // At the carry limit the button stays clickable although the number can't rise, so that a
    // click can explain why.
    PlusButton->interactable = num_ < most || IsAtCarryLimit();
    MinusButton->interactable = OKButton->interactable = num_ > 0;
    // Writing the field calls this again. The second time the text is already right.
    if (NumInputfield->GetText() != ToText(num_)) NumInputfield->SetText(ToText(num_));
}

bool BagTweakNumPanel::IsAtCarryLimit() const {
    return data_ && dir_ == MoveDirection::MD_RIGHT && Inventory().ExceedsCarryLimit(*data_, num_ + 1);
}

void BagTweakNumPanel::OnPlusButtonClick() {
    // Tells the player about the limit instead of letting SetNum() silently cut the number back.
    if (IsAtCarryLimit()) return ShowBagMessage(Localization::TEXT_REACHLIMITORNOMORESPACE());
    SetNum(num_ + 1LL);
}

void BagTweakNumPanel::OnNumInputFieldValueChanged(const std::string& text) {
    // Text without a number, such as an emptied field, only blocks OK; the next valid number
    // passes through SetNum(), which sets the button again.
    if (const auto typed = ParseNumber<long long>(text)) return SetNum(*typed);
    // The count keeps its last value, which the player can't see.
    OKButton->interactable = false;
}

void BagTweakNumPanel::OnOKButtonClick() {
    Owner()->SetActive(false);
    if (data_) return MoveSelectedItem();
    MoveCoins(num_, dir_);
    BagWindow().UpdatePlayerInfo();
}

void BagTweakNumPanel::MoveSelectedItem() {
    UIBagPanel& window = BagWindow();
    // The selection may have changed since the panel was opened; then nothing is moved.
    if (window.SelectedItem() != data_) return;
    if (MoveItem(data_, num_, dir_) == MoveResult::NoRoom)
        ShowBagMessage(dir_ == MoveDirection::MD_RIGHT ? Localization::TEXT_BAGISFULL()
                                                       : Localization::UI_STORAGEISFULL());
    window.UpdateItems();
    // Moving a whole stack can leave the selected cell empty after the refresh, so the selection
    // is dropped.
    if (!window.SelectedItem()) window.SetCurBagGrid(nullptr);
}

} // namespace game
