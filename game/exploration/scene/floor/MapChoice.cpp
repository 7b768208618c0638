/*
 * Picks the map of a floor by name, and turns the file of that name into LevelData. ChooseMap
 * either repeats the index kept in the role or lets ChooseFreshMap pick one, and stores the result
 * in the role for a later resume. ReadMap loads, deciphers, parses and checks the file, and stops
 * at the first fault. A current role must exist before ChooseMap is called.
 */
#include "game/exploration/scene/floor/MapChoice.h"

#include "engine/base/Log.h"
#include "engine/resources/TextResource.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/exploration/MapFileNameList.h"
#include "game/net/Cipher.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/MapFaults.h"
#include "game/social/Bounties.h"

namespace game {

// Only the first bounty in the list counts, and a failed request is treated like having none.
static std::optional<int> MapIdxOfBounty(const std::string& scene, int floor) {
    const auto bounties = FetchAcceptedBounties();
    if (!bounties || bounties->List.empty()) return std::nullopt;
    const HaterRoleData& wanted = bounties->List.front()->RoleInfo.RoleData;
    if (wanted.curFloor != floor || wanted.curScene != scene) return std::nullopt;
    return wanted.mapIdx;
}

static std::optional<int> MapIdxOfDeadRole(int floor) {
    for (const auto& role : GameProgressData::Instance()->Roles)
        if (role && !role->isAlive && role->curFloor == floor) return role->mapIdx;
    return std::nullopt;
}

static std::optional<MapFileNameList::Pick> ChooseFreshMap(const std::string& scene, int floor) {
    GlobalVariables& variables = GlobalVariables::Instance();
    const MapFileNameList& maps = variables.Maps();
    // An index for which the list has no map counts as no pick, so the next source gets its turn.
    const auto named = [&](std::optional<int> idx) -> std::optional<MapFileNameList::Pick> {
        const auto name = idx ? maps.GetMapFileName(scene, floor, *idx) : std::nullopt;
        if (!name) return std::nullopt;
        return MapFileNameList::Pick{*idx, *name};
    };
    if (const auto pick = named(MapIdxOfBounty(scene, floor))) return pick;
    if (const auto pick = named(MapIdxOfDeadRole(floor))) return pick;
    const auto last = variables.mapRandomRecord.find(floor);
    // Passes the index last recorded for this floor, or -1 if there is none.
    return maps.GetRandomMapName(scene, floor, last == variables.mapRandomRecord.end() ? -1 : last->second);
}

std::string ChooseMap(const std::string& scene, int floor, bool useSaved) {
    GameProgressData& savedGame = *GameProgressData::Instance();
    RoleData& role = *savedGame.CurrentRole();
    std::string name;
    if (useSaved) {
        const auto saved = GlobalVariables::Instance().Maps().GetMapFileName(scene, floor, role.mapIdx);
        // If the saved index no longer leads to a map, the role falls back to index 0 and a name
        // made from the floor, such as "Level3" for floor 3.
        if (!saved) role.mapIdx = 0;
        name = saved.value_or("Level" + std::to_string(floor));
    } else if (const auto pick = ChooseFreshMap(scene, floor)) {
        // The role's index serves a resume, and the record serves the next fresh pick. Maps picked
        // for a bounty or a dead role are recorded too.
        role.mapIdx = GlobalVariables::Instance().mapRandomRecord[floor] = pick->idx;
        name = pick->name;
    }
    // Must follow the choice above, which may just have changed the index.
    if (floor == 1 && role.mapIdx == 0) savedGame.AchievementFlagData.HasVisitedFirstMapOfFloor1 = true;
    return name;
}

/// Returns the reason why the map file is unusable, or an empty string.
static std::string ReadMap(const std::string& name, LevelData& map) {
    if (name.empty()) return "Map_main has no row for this floor";
    const auto file = Resources::Load<std::string>(Path_Map + name);
    const auto text = file ? Encryptor::Decrypt(*file) : std::nullopt;
    if (!text) return file ? "it can't be deciphered" : "there is no such file";
    try {
        FromJson(*text, map);
    } catch (const JsonError& error) {
        return error.what();
    }
    return FindMapFault(map);
}

std::optional<LevelData> ReadMap(const std::string& name) {
    LevelData map;
    const std::string fault = ReadMap(name, map);
    // A failed read may leave the map partly filled, so it is handed out only without a fault.
    if (fault.empty()) return map;
    Log::Error("The map \"{0}\" can't be used: {1}", name, fault);
    return std::nullopt;
}

} // namespace game
