#include "game/characters/NewRoles.h"

#include "game/records/GameProgressData.h"

namespace game {

void MakeUpForTutorial(GameProgressData& savedGame, int roleIdx) {
    RoleData* role = savedGame.FindRole(roleIdx);
    TalentProgressData* talents = savedGame.FindTalents(roleIdx);
    if (!role || !talents || !GameProgressData::TutorialFinished(TutorialFlag::TF_BATTLE_TUTORIAL_FINISHED)) return;
    role->curFloor = std::max(role->curFloor, 0);
    int& energy = talents->Progress[TalentType::TT_ENERGY];
    energy = std::max(energy, 1);
    role->maxEnergyCnt = std::max(role->maxEnergyCnt, 4);
}

} // namespace game
