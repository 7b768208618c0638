/*
 * Raises a role's energy talent to at least 1 and its maxEnergyCnt to at least 4, leaving higher
 * values as they are.
 */
#include "game/characters/NewRoles.h"

#include "game/records/GameProgressData.h"

namespace game {

void MakeUpForTutorial(GameProgressData& savedGame, int roleIdx) {
    RoleData* role = savedGame.FindRole(roleIdx);
    TalentProgressData* talents = savedGame.FindTalents(roleIdx);
    if (!role || !talents || role->curFloor < 0) return;
    int& energy = talents->Progress[TalentType::TT_ENERGY];
    energy = std::max(energy, 1);
    role->maxEnergyCnt = std::max(role->maxEnergyCnt, 4);
}

} // namespace game
