/*
 * Collects the rewards of a victory, shows them and credits them to the player. The setters store
 * the amounts with their extras, and CreditRewards pays out what is stored and empties it. Because
 * of that, a save, OK and Close can follow one another without paying twice. An item that finds no
 * room stays in the window until OK or Close deals with it.
 */
#include "game/battle/screens/UIBattleSettlementPanel.h"

#include "engine/scene/Object.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/Prices.h"
#include "game/items/Rewards.h"
#include "game/items/Talents.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/records/Utils.h"

namespace game {

REGISTER_COMPONENTS(UIBattleSettlementPanel)

/// Returns the talent's bonus on an amount. Its value is a percentage, and the result is truncated.
static int ExtraOf(TalentType talent, int amount) {
    return Truncate(float(TalentDataManager::Instance().GetValue(talent)) / 100 * float(amount));
}

void UIBattleSettlementPanel::OnCreated() {
    okButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
}

void UIBattleSettlementPanel::SetData(ItemPointer data) {
    item->Owner()->SetActive(data != nullptr);
    item->SetData(data);
    item_ = std::move(data);
}

void UIBattleSettlementPanel::SetExp(int exp) {
    const int extra = ExtraOf(TalentType::TT_EXTRA_EXP, exp);
    // With a talent value of 15, 50 points give an extra of 7.5, cut to 7. The text shows 50 and
    // 7, and 57 are stored for crediting.
    exp_ = AddSaturated(exp, extra);
    expText->text = Format(Localization::UI_EXPFORMAT(), exp, extra);
}

void UIBattleSettlementPanel::SetCoin(int coin) {
    const int extra = ExtraOf(TalentType::TT_EXTRA_COIN, coin);
    coin_ = AddSaturated(coin, extra);
    coinText->text = Format(Localization::UI_COINFORMAT(), coin, extra);
}

void UIBattleSettlementPanel::SetHaterCoin(int haterCoin) {
    haterCoin_ = haterCoin;
    haterCoinText->text = Format(Localization::UI_HATERCOINFORMAT(), haterCoin);
    haterCoinText->Owner()->SetActive(haterCoin > 0);
}

void UIBattleSettlementPanel::CreditRewards() {
    // A hidden window credits nothing, so callers must credit before they hide it.
    if (!Owner()->ActiveInHierarchy()) return;
    if (item_) {
        const Intake intake = TakeReward(item_);
        // The item is kept only if a bag was full. Any other outcome settles it, and forgetting it
        // here prevents a second intake at the next call.
        if (intake != Intake::BagFull && intake != Intake::StoryBagFull) item_ = nullptr;
    }
    // Each amount is set to 0 as it is read, so a save followed by OK adds it once.
    AddBalance(CurrencyType::CT_COIN, std::exchange(coin_, 0));
    AddBalance(CurrencyType::CT_HATERCOIN, std::exchange(haterCoin_, 0));
    PlayerInfo& player = BattleManager::Instance().playerInfo;
    player.curExp = AddSaturated(player.curExp, std::exchange(exp_, 0));
    UIManager::Inst().playerBattleStatusPanel->UpdatePlayerInfo();
    UIManager::Inst().expPanel->SetValue(player.curExp, player.exp);
}

ItemPointer UIBattleSettlementPanel::WaitingItem() const {
    return Owner()->ActiveInHierarchy() ? item_ : nullptr;
}

void UIBattleSettlementPanel::Close() {
    CreditRewards();
    // Read after crediting, so that only an item without room is left, and before the window is
    // hidden, since WaitingItem returns null from then on.
    const ItemPointer item = WaitingItem();
    if (item && item->enumType != EnumType::StoryProp) UIManager::Inst().bagPanel->waiting = {item};
    item_ = nullptr;
    Owner()->SetActive(false);
}

void UIBattleSettlementPanel::OnOKButtonClick() {
    // Takes the item out first, so that CreditRewards pays only the amounts and ReceiveItem
    // handles the item once the window is gone. The save comes last and therefore includes both.
    const ItemPointer won = std::exchange(item_, nullptr);
    CreditRewards();
    UIManager::Inst().ShowBattleSettlementPanel(false);
    ReceiveItem(won);
    GlobalInstance::Instance()->Save();
}

} // namespace game
