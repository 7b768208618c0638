/*
 * Decides when tutorial tips pop up and what happens once they are marked as done. The base class
 * handles the flag, and derived triggers add conditions or unlock parts of the interface.
 */
#include "game/exploration/scene/objects/TipTriggers.h"

#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/items/Talents.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(StrengthenTipTrigger, RefineTipTrigger, XiFanRuoTipTrigger, RewardHaterTipTrigger,
                    LevelUpTipTrigger, HungryTrigger)

bool TutorialTipTrigger::ShouldPopTip() const {
    return !GameProgressData::TutorialFinished(Flag());
}

void TutorialTipTrigger::SaveStatus() {
    // Sets the flag in the progress record only; nothing here writes the record out.
    GameProgressData::Instance()->TutorialFlagData[Flag()] = true;
}

void RewardHaterTipTrigger::SaveStatus() {
    TutorialTipTrigger::SaveStatus();
    UIManager::Inst().keysPanel->ShowHaterTaskButton(true);
}

bool LevelUpTipTrigger::ShouldPopTip() const {
    // The flag comes first, so a finished tip never asks CanLevelUp.
    return TutorialTipTrigger::ShouldPopTip() && BattleManager::Instance().CanLevelUp();
}

void HungryTrigger::SaveStatus() {
    TutorialTipTrigger::SaveStatus();
    // Hunger gets its starting value from the talent before the timer and the display are switched
    // on.
    GameProgressData::Instance()->CurrentRole()->hunger = TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY);
    BattleManager::Instance().player->EnableHungerTimer(true);
    UIManager::Inst().playerBattleStatusPanel->ShowHungerUI(true);
}

} // namespace game
