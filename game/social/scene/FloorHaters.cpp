/*
 * Fills a newly built floor with what the saved game lists for it. Each hater record goes through
 * CreateHater, which checks its position, builds the figure, lets HaterControl fill it in and then
 * adds it to its room. Tombstones and last words are first filtered by ThoseOnFloor; the stones
 * become objects, and the words go to the barrage panel. A bad record is logged and skipped, and
 * the rest still appear.
 */
#include "game/social/scene/FloorHaters.h"

#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/floor/RoomAgent.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/PlayerText.h"
#include "game/social/scene/HaterControl.h"
#include "game/social/scene/HaterTombStone.h"
#include "game/social/screens/UIBarrageTextPanel.h"

namespace game {
namespace {

/// Every role walks at this height, so a record's own is not trusted.
constexpr float kStandingHeight = 0.2f;

/// A record that was null or had no position reads as the origin, which lies in a wall on every map.
bool IsOnFloor(const LevelAgent& floor, float x, float z) {
    // Only both coordinates at zero rule a record out at once: (0, 4) is still looked up in the
    // grid.
    return (x != 0 || z != 0) && floor.grid.Find(x, z);
}

Object& Create(std::string_view templatePath, float x, float y, float z, Object& node) {
    const auto blueprint = Resources::Load<Template>(templatePath);
    // glm::quat takes w first, so this is the identity: the object gets no rotation of its own.
    return World::Current().Instance(blueprint->Root(), {x, y, z}, glm::quat(1, 0, 0, 0), &node);
}

void CreateHater(LevelAgent& floor, const std::shared_ptr<HaterTaskInfo>& task, HaterType type, Object& node) {
    if (!task) return Log::Warning("Left out an empty entry of a list of haters");
    const HaterRoleData& role = task->RoleInfo.RoleData;
    // Tested before anything is built, and before the position is used to look up a room.
    if (!IsOnFloor(floor, role.posX, role.posZ)) return Log::Warning("Left out hater {0}: not on this floor", task->ID);

    Object& object = Create(Path_Blueprint_Character_Rigs_Haters_Explore + std::string("Hater"), role.posX,
                            kStandingHeight, role.posZ, node);
    HaterControl& hater = *object.Get<HaterControl>();
    // InitData reads the role from this task, so it must be set first. The figure shares the task
    // with the saved game's list instead of copying it.
    hater.haterTaskInfo = task;
    hater.haterNameText->text = ToPlainLine(task->PublisherName, kLongestName);
    // A failed figure is destroyed before it enters a room's list, so that the list doesn't keep a
    // pointer to it.
    if (!hater.InitData(type)) {
        object.Destroy();
        return Log::Warning("Left out hater {0}: unknown profession, level, equipment or look", task->ID);
    }
    // The room is found by the same position that passed IsOnFloor, and its ID serves as the index
    // into the room list.
    const int roomID = floor.grid.RoomIdAt(role.posX, role.posZ);
    floor.roomList[roomID]->haterList.push_back(&hater);
    floor.HideWithRoom(object, roomID);
}

template <class Memorial> std::vector<Memorial> ThoseOnFloor(const LevelAgent& floor, std::vector<Memorial> records) {
    const auto isElsewhere = [&](const Memorial& record) { return !IsOnFloor(floor, record.Pos.X, record.Pos.Z); };
    // The records came in by value, so erasing here leaves the saved game's own list whole.
    if (const auto count = std::erase_if(records, isElsewhere))
        Log::Warning("Left out {0} tombstones or last words: not on this floor", count);
    return records;
}

} // namespace

void CreateHaterRelatedStuffs(LevelAgent& floor) {
    using enum HaterType;
    const GameProgressData& savedGame = *GameProgressData::Instance();
    for (const auto& task : savedGame.NonRewardHaterDatas)
        CreateHater(floor, task, HT_NONREWARD, *floor.nonRewardHaterNode);
    for (const auto& task : savedGame.NonRewardSelfHaterDatas)
        CreateHater(floor, task, HT_NONREWARDSELF, *floor.nonRewardSelfHaterNode);
    for (const auto& task : savedGame.RewardSelfHaterDatas)
        CreateHater(floor, task, HT_REWARDSELF, *floor.rewardSelfHaterNode);

    // The loop keeps the returned temporary list alive until it ends. The stone stores its own
    // copy of the record, which therefore outlasts the list.
    for (const TombstoneInfo& info : ThoseOnFloor(floor, savedGame.TombstoneDatas)) {
        Object& stone =
            Create("Blueprints/Item/Building/HaterTombStone", info.Pos.X, 0, info.Pos.Z, *floor.tombstoneNode);
        stone.Get<HaterTombStone>()->tombstoneInfo = info;
    }

    UIBarrageTextPanel& barrage = *UIManager::Inst().BarrageTextPanelUI;
    // The panel gets the new words before it is told to show them; an empty list is passed on as
    // well.
    barrage.SetDeadMessageInfos(ThoseOnFloor(floor, savedGame.DeadMessageDatas));
    barrage.ShowBarrages(true);
}

} // namespace game
