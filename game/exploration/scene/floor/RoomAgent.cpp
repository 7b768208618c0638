/*
 * Ties entering and leaving a room to its lights and to the characters listed in it. The level
 * agent switches the lights by room ID, so BattleManager must have one before either call.
 */
#include "game/exploration/scene/floor/RoomAgent.h"

#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/social/scene/HaterControl.h"

namespace game {

void RoomAgent::EnterRoom() {
    BattleManager::Instance().levelAgent->TurnLights(int(param.id), true);
}

void RoomAgent::ExitRoom() {
    BattleManager::Instance().levelAgent->TurnLights(int(param.id), false);
    IdleAll();
}

void RoomAgent::IdleAll() {
    for (MonsterControl* monster : monsterList)
        if (monster) monster->Idle();
    for (HaterControl* hater : haterList)
        if (hater) hater->Idle();
}

} // namespace game
