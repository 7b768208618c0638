/*
 * Makes counters at zero for the flags up to AF_SUFFERER_KILL_TIME; a flag added after that one
 * gets none until the loop's end is moved.
 */
#include "game/records/Progress.h"

namespace game {

DeedCounts NoDeeds() {
    DeedCounts counts;
    for (int flag = 0; flag <= int(AchievementFlag::AF_SUFFERER_KILL_TIME); ++flag) counts[AchievementFlag(flag)] = 0;
    return counts;
}

} // namespace game
