#include "game/battle/screens/UIBattleSettlementPanel.h"

#include "engine/scene/Object.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/Prices.h"
#include "game/items/Talents.h"

namespace game {

REGISTER_COMPONENTS(UIBattleSettlementPanel)

/// A talent's value is a percentage. The result is cut, not rounded.
static int ExtraOf(TalentType talent, int amount) {
    return int(float(TalentDataManager::Instance().GetValue(talent)) / 100 * float(amount));
}

void UIBattleSettlementPanel::OnCreated() {
    okButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
}

void UIBattleSettlementPanel::OnQuit() {
    if (Owner()->ActiveInHierarchy()) OnOKButtonClick();
}

void UIBattleSettlementPanel::SetData(ItemPointer data) {
    item->Owner()->SetActive(data != nullptr);
    item->SetData(std::move(data));
}

void UIBattleSettlementPanel::SetExp(int exp) {
    const int extra = ExtraOf(TalentType::TT_EXTRA_EXP, exp);
    exp_ = exp + extra;
    expText->text = Format(Localization::UI_EXPFORMAT(), exp, extra);
}

void UIBattleSettlementPanel::SetCoin(int coin) {
    const int extra = ExtraOf(TalentType::TT_EXTRA_COIN, coin);
    coin_ = coin + extra;
    coinText->text = Format(Localization::UI_COINFORMAT(), coin, extra);
}

void UIBattleSettlementPanel::SetHaterCoin(int haterCoin) {
    haterCoin_ = haterCoin;
    haterCoinText->text = Format(Localization::UI_HATERCOINFORMAT(), haterCoin);
    haterCoinText->Owner()->SetActive(haterCoin > 0);
}

void UIBattleSettlementPanel::OnOKButtonClick() {
    UIManager& ui = UIManager::Inst();
    ui.ShowBattleSettlementPanel(false);
    if (item->Data()) ReceiveItem(item->Data());
    AddBalance(CurrencyType::CT_COIN, coin_);
    AddBalance(CurrencyType::CT_HATERCOIN, haterCoin_);
    PlayerInfo& player = BattleManager::Instance().playerInfo;
    player.curExp += exp_;
    ui.playerBattleStatusPanel->UpdatePlayerInfo();
    ui.expPanel->SetValue(player.curExp, player.exp);
    GlobalInstance::Instance()->Save();
}

} // namespace game
