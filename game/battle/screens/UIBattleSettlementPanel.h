#pragma once

#include "engine/ui/Button.h"
#include "game/items/screens/ItemIntake.h"

namespace game {

/// The window after a victory. It shows the rewards with what the role's talents add, and credits them at OK,
/// or earlier if the game is saved while it is open.
class UIBattleSettlementPanel final : public Component {
public:
    FIELDS(UIBattleSettlementPanel, expText, coinText, haterCoinText, item, okButton)

    /// Null hides the item.
    void SetData(ItemPointer data);
    void SetExp(int exp);
    void SetCoin(int coin);
    /// The line is hidden for 0.
    void SetHaterCoin(int haterCoin);

    /// Credits what the open window hasn't credited yet. Every save calls this first, because it no longer holds the
    /// beaten opponent. An item without room waits for OK, which asks the player.
    void CreditRewards();
    /// Returns the item that the open window hasn't credited yet, or null.
    ItemPointer WaitingItem() const;
    /// Closes the window without OK. An item without room then waits in the bag window.
    void Close();

    void OnCreated() override;

private:
    void OnOKButtonClick();

    Ref<Text> expText, coinText, haterCoinText;
    Ref<RewardItemView> item;
    Ref<Button> okButton;
    /// What is still to be credited, the talents' extras included.
    int exp_ = 0, coin_ = 0, haterCoin_ = 0;
    ItemPointer item_;
};

} // namespace game
