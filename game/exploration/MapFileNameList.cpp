/*
 * Holds each floor's list of map files and chooses from it. `Load` fills the lists, and the
 * lookups find nothing until it has run. `GetRandomMapName` hands out an index with the name. That
 * index, given back later, continues the rotation or finds the same name through `GetMapFileName`.
 */
#include "game/exploration/MapFileNameList.h"

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

namespace game {

void MapFileNameList::Load() {
    if (!Main.empty()) return;
    Map_main::Foreach([this](int floor, const Map_main& row) { Main[floor] = Split(row.FileNameList, '|'); });
}

const std::vector<std::string>* MapFileNameList::FindNames(std::string_view scene, int floor) const {
    const auto found = Main.find(floor);
    return scene == Scene_Main && found != Main.end() ? &found->second : nullptr;
}

std::optional<std::string> MapFileNameList::GetMapFileName(std::string_view scene, int floor, int idx) const {
    const std::vector<std::string>* names = FindNames(scene, floor);
    // A stored index may not fit the list, so one outside it yields nothing.
    if (!names || idx < 0 || idx >= int(names->size())) return std::nullopt;
    return (*names)[idx];
}

// Floor 1 starts on its first map until that was played once, and never goes back to it.
static int PickOfFloor1(int count, int lastMapIdx, bool isFirstPick) {
    const GameProgressData* savedGame = GameProgressData::Instance();
    const bool knowsFirstMap = savedGame && savedGame->AchievementFlagData.HasVisitedFirstMapOfFloor1;
    if (!knowsFirstMap || count < 2) return 0;
    // Both ways leave out index 0. With three maps the picks after index 2 go on with 1, because
    // (2 + 1) % 3 is 0 and is raised to 1.
    return isFirstPick ? Random::Int(1, count) : std::max(1, (lastMapIdx + 1) % count);
}

std::optional<MapFileNameList::Pick> MapFileNameList::GetRandomMapName(std::string_view scene, int floor,
                                                                       int lastMapIdx) const {
    const std::vector<std::string>* names = FindNames(scene, floor);
    if (!names) return std::nullopt;
    const int count = int(names->size());
    const bool isFirstPick = lastMapIdx == -1 || count == 1;
    int idx = 0;
    if (floor == 1)
        idx = PickOfFloor1(count, lastMapIdx, isFirstPick);
    else
        idx = isFirstPick ? Random::Int(0, count) : (lastMapIdx + 1) % count;
    return Pick{idx, (*names)[idx]};
}

} // namespace game
