#pragma once

#include "engine/ui/Button.h"
#include "game/items/screens/ItemIntake.h"

namespace game {

/// The window after a victory. It shows the rewards with what the role's talents add, and credits them at OK.
class UIBattleSettlementPanel final : public Component {
public:
    FIELDS(UIBattleSettlementPanel, expText, coinText, haterCoinText, item, okButton)

    /// Null hides the item.
    void SetData(ItemPointer data);
    void SetExp(int exp);
    void SetCoin(int coin);
    /// The line is hidden for 0.
    void SetHaterCoin(int haterCoin);

    void OnCreated() override;
    /// Credits the rewards if the game is closed while the window is open: the save no longer has the beaten monster.
    void OnQuit() override;

private:
    void OnOKButtonClick();

    Ref<Text> expText, coinText, haterCoinText;
    Ref<RewardItemView> item;
    Ref<Button> okButton;
    /// What OK credits, the talents' extras included.
    int exp_ = 0, coin_ = 0, haterCoin_ = 0;
};

} // namespace game
