/*
 * Copies the state of the running scene into the records of the saved game, without writing a
 * file. SnapshotFloor takes the doors, opponents, current fight and pickups of a level,
 * SnapshotHall empties the lists of opponents and takes just the pickups, and SnapshotRole takes
 * the player's place and strength. Most lists are rebuilt from the children of the level's nodes
 * by Below, so whatever has been destroyed drops out of the save. The saved fight refers to its
 * opponent by index, which ties it to the order of those lists.
 */
#include "game/core/scene/FloorSnapshot.h"

#include "game/battle/scene/BattleScene.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/exploration/scene/objects/Boxes.h"
#include "game/exploration/scene/objects/HoloGraphicTrigger.h"
#include "game/exploration/scene/objects/Pickups.h"
#include "game/exploration/scene/objects/RadomEventBox.h"
#include "game/exploration/scene/objects/Station.h"
#include "game/items/Inventory.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/records/Utils.h"
#include "game/social/scene/HaterControl.h"

namespace game {
namespace {

/// Returns the components of one class on a node's children, in child order.
template <class Thing> std::vector<Thing*> Below(const Object* node) {
    // A null node gives an empty list, so callers needn't test whether the level has that node.
    std::vector<Thing*> things;
    if (!node) return things;
    // A destroyed child can still be among the children. Keeping it would save a thing that is
    // gone and shift the indices that IndexOf returns.
    for (const auto& child : node->Children())
        if (Thing* thing = child->Destroyed() ? nullptr : child->Get<Thing>()) things.push_back(thing);
    return things;
}

// Works for any record with posX, posY and posZ. The record is a copy, so the caller has to use
// the result, as SnapshotRole does by assigning it back.
template <class Record> Record WithPlace(Record record, const Component& thing) {
    const glm::vec3 position = thing.Owner()->Place().Position();
    record.posX = position.x;
    record.posY = position.y;
    record.posZ = position.z;
    return record;
}

std::vector<DoorData> Doors(const LevelAgent& level) {
    // Each entry starts with its index in doorList, because size() is read before the entry is
    // added: 0, 1, 2. A null door is saved as unlocked instead of being skipped, which would shift
    // the numbers of the doors after it.
    std::vector<DoorData> doors;
    for (const DoorAgent* door : level.doorList)
        doors.push_back({int(doors.size()), door ? int(door->param.type) : int(DoorType::Unlocked)});
    return doors;
}

// Keeps the order of Below, since the index in BattleDatas counts in the same order. Sorting or
// filtering only here would make that index point to another monster.
std::vector<MonsterData> Monsters(const LevelAgent& level) {
    std::vector<MonsterData> monsters;
    for (const MonsterControl* monster : Below<MonsterControl>(level.monsterNode))
        monsters.push_back(
            WithPlace(MonsterData{monster->ID, monster->monsterType, monster->keyType, monster->curHP}, *monster));
    return monsters;
}

// Stores each hater's task info without adding a position. The child order matters here too,
// because Battle saves a hater's index among its siblings.
HaterTaskList Haters(const Object* node) {
    HaterTaskList haters;
    for (const HaterControl* hater : Below<HaterControl>(node)) haters.push_back(hater->haterTaskInfo);
    return haters;
}

/// A box whose item waits for room in the bag is saved as closed, unless the save holds the item in the storage.
bool StillHoldsItem(const IBox& box) {
    // The owner is compared first, so the item is dereferenced only for the box that waits. Once
    // the storage has the item, saving the box as well would give it to the player twice; without
    // either, the item would be lost.
    const auto& waiting = BagWindow().waiting;
    return box.Closed() || (box.Owner() == waiting.box.Get() && !Inventory().Storage().Find(*waiting.item));
}

void SnapshotPickups(const LevelAgent& level, GameProgressData& savedGame) {
    // Old saves can have this list; haters are now kept in three lists by their kind.
    savedGame.HaterDatas.clear();
    // The saved game still has the previous snapshot, so each list is emptied before it is filled.
    // Otherwise its things would double with every save.
    savedGame.BoxDatas.clear();
    for (const IBox* box : Below<IBox>(level.boxNode))
        if (StillHoldsItem(*box)) savedGame.BoxDatas.push_back(WithPlace(BoxData{box->ID(), box->BoxType()}, *box));
    savedGame.PropDatas.clear();
    for (const Prop* prop : Below<Prop>(level.propNode))
        savedGame.PropDatas.push_back(WithPlace(PropData{prop->ID, prop->propType(), prop->storyID}, *prop));
    savedGame.HolographicDatas.clear();
    for (const HoloGraphicTrigger* figure : Below<HoloGraphicTrigger>(level.holographicNode))
        savedGame.HolographicDatas.push_back(WithPlace(HoloGraphicData{figure->ID, figure->subType}, *figure));
    savedGame.RandomEventDatas.clear();
    // Boxes that have been read are left out, so they don't return with the save.
    for (const RadomEventBox* box : Below<RadomEventBox>(level.radomEventNode)) {
        const glm::vec3 place = box->Owner()->Place().Position();
        if (!box->IsRead)
            savedGame.RandomEventDatas.push_back({box->ID, false, box->RadomEventID, place.x, place.y, place.z});
    }
    // An altar has no state of its own in the save, only its place.
    savedGame.PurifyAltarDatas.clear();
    for (const PurifyAltar* altar : Below<PurifyAltar>(level.staticObjNode))
        savedGame.PurifyAltarDatas.push_back(WithPlace(PurifyAltarData{}, *altar));
}

// Counts among the living children, as the saved lists do. A thing that isn't found gives 0, the
// index of the first child.
template <class Thing> int IndexOf(const Thing* wanted, const Object* node) {
    const std::vector<Thing*> things = Below<Thing>(node);
    const auto found = std::find(things.begin(), things.end(), wanted);
    return found == things.end() ? 0 : int(found - things.begin());
}

/// For a hater, the index has its HaterType above the lower 16 bits.
BattleData Battle(const LevelAgent& level, const PlayerControl& player, const BattleControl& battle) {
    // The status lasts through the fade after a victory or an escape, when nobody is left to fight.
    if (player.status != CharacterStatus::Battle || !(player.CurrMonster() || player.CurrHater())) return {};
    // A monster can touch the player during a hater fight. The contacts decide only in the fade before a fight.
    const bool isMonster = battle.isFighting ? !battle.Hater() : player.CurrMonster() != nullptr;
    // The third child below monsterNode, for example, is saved as {true, true, 2}.
    if (isMonster) return {true, true, IndexOf(player.CurrMonster(), level.monsterNode)};
    const HaterControl* hater = player.CurrHater();
    // Reached when the battle is with a hater but the player has no current one; the index and the
    // type bits are then 0.
    if (!hater) return {true, false, 0};
    // The shift binds tighter than the "or": type 2 and index 3 give 2 * 65536 + 3 = 131075.
    // Haters hang below three nodes, so the index is counted below the hater's own parent.
    return {true, false, IndexOf(hater, hater->Owner()->Parent()) | int(hater->haterType) << 16};
}

} // namespace

// Call this only while a level, a player and a battle field exist, as all three are dereferenced.
void SnapshotFloor(GameProgressData& savedGame) {
    const BattleManager& manager = BattleManager::Instance();
    const LevelAgent& level = *manager.levelAgent;
    savedGame.DoorDatas = Doors(level);
    savedGame.MonsterDatas = Monsters(level);
    savedGame.NonRewardHaterDatas = Haters(level.nonRewardHaterNode);
    savedGame.NonRewardSelfHaterDatas = Haters(level.nonRewardSelfHaterNode);
    savedGame.RewardSelfHaterDatas = Haters(level.rewardSelfHaterNode);
    savedGame.BattleDatas = Battle(level, *manager.player, manager.battleField->Battle());
    SnapshotPickups(level, savedGame);
}

// Leaves DoorDatas and VisitedRoomIDs as they are; ForgetFloor empties those.
void SnapshotHall(GameProgressData& savedGame) {
    savedGame.MonsterDatas.clear();
    savedGame.NonRewardHaterDatas.clear();
    savedGame.NonRewardSelfHaterDatas.clear();
    savedGame.RewardSelfHaterDatas.clear();
    // The same empty record that Battle returns when there is no fight.
    savedGame.BattleDatas = BattleData();
    SnapshotPickups(*BattleManager::Instance().levelAgent, savedGame);
}

void SnapshotRole(GameProgressData& savedGame) {
    RoleData* role = savedGame.CurrentRole();
    // Without a current role there is nothing to update, and the saved game stays unchanged.
    if (!role) return;
    const BattleManager& manager = BattleManager::Instance();
    // Level, experience and health come from the manager's playerInfo, but the place and the
    // battle power from the player's component in the scene.
    const PlayerInfo& strength = manager.playerInfo;
    role->ID = strength.ID;
    *role = WithPlace(*role, *manager.player);
    role->battlePower = Truncate(manager.player->BattlePower);
    role->curLevel = strength.level;
    role->curExp = strength.curExp;
    role->curHP = strength.curHP;
}

// Clears only what SnapshotHall doesn't touch. The lists of opponents and pickups need no clearing
// here, since either snapshot replaces them.
void ForgetFloor(GameProgressData& savedGame) {
    savedGame.DoorDatas.clear();
    savedGame.VisitedRoomIDs.clear();
}

} // namespace game
