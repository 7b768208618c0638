#include "game/exploration/scene/player/Death.h"

#include "engine/motion/Tween.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/Prices.h"
#include "game/items/RoleStats.h"
#include "game/records/GameProgressData.h"

namespace game {

static void Revive(Price price) {
    UIManager& ui = UIManager::Inst();
    ui.ShowDialogYesNoPanel(false);
    if (!DecreaseCost(price))
        return ui.ShowDialogOKPanel(true,
                                    Format(Localization::TEXT_COSTNOTENOUGH(), GenCostTypeString(price.currency)));
    ui.ShowDialogRevivePanel(false);
    PlayerInfo& player = BattleManager::Instance().playerInfo;
    player.curHP = player.HP + player.deltaHP;
    ui.playerBattleStatusPanel->UpdateHP();
    ui.ShowJoystick(true);
}

static void AskForPrice() {
    const Price price = GetOtherCost("COST_REVIVE").value_or(Price());
    UIManager::Inst().ShowDialogYesNoPanel(
        true, Format(Localization::TEXT_REVIVECOST(), GenCostAndCostTypeString(price)), [price] { Revive(price); },
        [] { UIManager::Inst().ShowDialogYesNoPanel(false); });
}

static Callback StayDead(DeadMessageAndFeeType type) {
    return [type] { UIManager::Inst().ShowDeadMessageAndFeePanel(true, type); };
}

void AskHowToGoOn() {
    using enum DeadMessageAndFeeType;
    UIManager::Inst().ShowDialogRevivePanel(true, AskForPrice, StayDead(T_DEADMESSAGE), StayDead(T_DEADMESSAGEANDFEE));
}

static void TurnRed(PlayerControl& player, float seconds) {
    player.SetColor(true);
    Tween::For(player).Hold(seconds).Then([&player] { player.SetColor(false); });
}

void HurtPlayer(float value, bool changeColor, float shineDuration) {
    BattleManager& manager = BattleManager::Instance();
    const int roleIdx = GameProgressData::Instance()->CurrentRoleIdx;
    const bool died = HurtPlayer(manager.playerInfo, value, GetDeltaHP(roleIdx));
    UIManager::Inst().playerBattleStatusPanel->UpdateHP();
    if (died) AskHowToGoOn();
    PlayerControl& player = *manager.player;
    UIManager::Inst().PopHurtText(player.Owner()->Place().Position(), -int(value), BattleRoleType::Player);
    if (changeColor) TurnRed(player, shineDuration);
}

} // namespace game
