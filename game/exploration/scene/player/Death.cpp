/*
 * Deducts HP from the exploring player and, on death, leads through the panels for revival.
 * AskHowToGoOn opens the revive panel, its first callback asks for the price, and PayAndRevive
 * charges it and runs the caller's callback. The revive panel is not closed until the payment
 * succeeds, so declining or lacking the money leaves the player with the same choice. A death on
 * the floor uses ReviveOnFloor as that callback.
 */
#include "game/exploration/scene/player/Death.h"

#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/screens/UIDialogManager.h"
#include "game/items/RoleStats.h"
#include "game/items/screens/ItemIntake.h"
#include "game/records/GameProgressData.h"
#include "game/records/Utils.h"

namespace game {

Price RevivePrice() {
    return GetOtherCost("COST_REVIVE").value_or(Price());
}

static void PayAndRevive(Price price, const Callback& revive) {
    UIManager& ui = UIManager::Inst();
    ui.ShowDialogYesNoPanel(false);
    if (!DecreaseCost(price))
        return ui.ShowDialogOKPanel(true, Format(Localization::TEXT_COSTNOTENOUGH(), GenCostTypeString(price.currency)),
                                    [] { UIManager::Inst().ShowDialogOKPanel(false); });
    ui.ShowDialogRevivePanel(false);
    revive();
    // Comes after revive, so that the save holds the payment together with what the callback
    // restored.
    GlobalInstance::Instance()->Save();
}

static void AskForPrice(const Callback& revive) {
    // Read once and captured by the callback, so the amount shown is the amount charged.
    const Price price = RevivePrice();
    UIManager::Inst().ShowDialogYesNoPanel(
        true, Format(Localization::TEXT_REVIVECOST(), GenCostAndCostTypeString(price)),
        [price, revive] { PayAndRevive(price, revive); }, [] { UIManager::Inst().ShowDialogYesNoPanel(false); });
}

void AskHowToGoOn(Callback revive, Callback stayDead) {
    UIManager::Inst().CloseWindows();
    // The outer lambda may capture by reference because it is used only within this call. The
    // inner one outlives the call and therefore copies stayDead, which is null for a death on the
    // floor.
    const auto askForLastWords = [&](DeadMessageAndFeeType type) {
        return [type, stayDead] {
            UIManager::Inst().ShowDeadMessageAndFeePanel(true, type);
            if (stayDead) stayDead();
        };
    };
    UIManager::Inst().ShowDialogRevivePanel(
        true, [revive] { AskForPrice(revive); }, askForLastWords(DeadMessageAndFeeType::T_DEADMESSAGE),
        askForLastWords(DeadMessageAndFeeType::T_DEADMESSAGEANDFEE));
}

static void ReviveOnFloor() {
    PlayerInfo& player = BattleManager::Instance().playerInfo;
    player.curHP = MaxHP(player);
    UIManager& ui = UIManager::Inst();
    ui.playerBattleStatusPanel->UpdateHP();
    ui.UIBagPanelShow(true);
    ui.ShowKeysPanel(true);
    if (BattleManager::Instance().player->IsInStory()) {
        UIDialogManager::OnStartDialogWhenExploring();
        UIDialogManager::Instance().Resume();
    }
    AskAboutWaitingItem();
}

void AskHowToGoOn() {
    AskHowToGoOn(ReviveOnFloor, nullptr);
}

void Utils::HurtPlayer(float value, bool changeColor, float shineDuration) {
    BattleManager& manager = BattleManager::Instance();
    // HP below 1 counts as dead, so a role with 0.5 left stops here, and further damage can't open
    // the revive panel a second time.
    if (manager.playerInfo.curHP < 1) return;
    const int roleIdx = GameProgressData::Instance()->CurrentRoleIdx;
    const bool died = HurtPlayer(manager.playerInfo, value, GetDeltaHP(roleIdx));
    UIManager::Inst().playerBattleStatusPanel->UpdateHP();
    if (died) AskHowToGoOn();
    PlayerControl& player = *manager.player;
    UIManager::Inst().PopHurtText(player.Owner()->Place().Position(), -Truncate(value), BattleRoleType::Player);
    if (!changeColor || !player.avatarControl) return;
    player.avatarControl->SetColor(Color_Red);
    player.avatarControl->SetColorWithDuration(Color_White, shineDuration);
}

} // namespace game
