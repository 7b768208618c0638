/*
 * Fills the store with invented accounts, each with a saved game and a dead role. A player's place
 * in the list decides floor, gender, profession, equipment and behaviour, so nothing is random and
 * the same tables give the same players. The equipment is chosen first, because looks, battle
 * power and skills follow from it. Nothing here checks for earlier invented players, so each call
 * adds a whole new set.
 */
#include "server/InventedPlayers.h"

#include "game/core/save/SaveFile.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/items/ItemFactory.h"
#include "game/items/RoleStats.h"
#include "server/Package.h"

#include <algorithm>

// Each of the first ten floors has two dead roles of invented players, one of them with a bounty. They get stronger
// with the floor, and wear equipment from the design tables that fits it.

namespace server {
namespace {

struct InventedPlayer {
    const char* name;
    const char* lastWords;
};

// The order matters: entries 0 and 1 belong to floor 1, entries 18 and 19 to floor 10. A further
// entry would open floor 11.
constexpr InventedPlayer kPlayers[] = {
    {"三楼的猫", "别学我，先看地图。"},
    {"阿圆", "左边那扇门……不要开左边那扇门。"},
    {"半瓶汽水", "谁捡到我的指虎，记得擦一擦。"},
    {"迟到大王", "我就说今天不该上楼。"},
    {"陈皮糖", "蘑菇是分颜色的，我现在知道了。"},
    {"夜班电工", "灯会回来的，我保证。"},
    {"小满", "替我跟大厅的冰箱说声再见。"},
    {"不吃香菜", "它明明已经没血了！"},
    {"旧雨伞", "下雨天不要走楼梯。"},
    {"二两面", "差一拳，就差一拳。"},
    {"阿默", "……"},
    {"放学别走", "我数到三，它数到二。"},
    {"一只拖鞋", "另一只在九楼，拜托了。"},
    {"南瓜灯", "原来那个箱子会咬人。"},
    {"林小树", "上面的风景很好，真的。"},
    {"加班到天亮", "终于可以躺一会儿了。"},
    {"糖醋排骨", "饿着肚子不要打架。"},
    {"没电了", "谁看到我的充电器？"},
    {"老周", "年轻人，节奏，注意节奏。"},
    {"最后一班", "电梯就在后面，你快跑。"},
};

constexpr int kPerFloor = 2;

/// Returns a piece of that kind in a quality that fits the floor, or null if the tables have none.
template <class Kind> std::shared_ptr<Kind> GearFor(AvatarGender wearer, int floor, int number) {
    // A default object of the wanted type tells which category to look for, so callers name only
    // the type.
    const EnumType kind = Kind().enumType;
    std::vector<int> fitting;
    Equipment_Equipment::Foreach([&](int id, const Equipment_Equipment& row) {
        const auto design = GetEnumTypeByID(id);
        // The division drops the remainder: floors 1 and 2 allow quality 1, floors 3 to 5 allow 2,
        // floors 6 to 8 allow 3, and floors 9 and 10 allow 4. IDs without a known design are
        // passed over.
        if (design && design->category == kind && row.Quality <= 1 + floor / 3) fitting.push_back(id);
    });
    if (fitting.empty()) return nullptr;
    // The remainder keeps the index in range for short lists. The cast gives null if the created
    // item is of another type.
    return std::dynamic_pointer_cast<Kind>(GenerateBagItemDataWithID(fitting[number % fitting.size()], wearer));
}

// A slot stays null where no piece fits, so whoever reads the bag must check for that.
BagData BagFor(AvatarGender wearer, int floor, int number) {
    BagData bag;
    bag.hat = GearFor<HatData>(wearer, floor, number);
    bag.necklace = GearFor<NecklaceData>(wearer, floor, number);
    bag.ring = GearFor<RingData>(wearer, floor, number);
    bag.clothes = GearFor<ClothesData>(wearer, floor, number);
    bag.handGuard = GearFor<HandGuardData>(wearer, floor, number);
    bag.legGuard = GearFor<LegGuardData>(wearer, floor, number);
    bag.weapon = GearFor<WeaponData>(wearer, floor, number);
    bag.shoes = GearFor<ShoesData>(wearer, floor, number);
    return bag;
}

AvatarAttachmentAttributes Dressed(AvatarAttachmentAttributes look, const BagData& bag) {
    // A missing piece clears the path, so the look shows nothing that the bag doesn't hold.
    const auto pathOf = [](const auto& item) { return item ? item->AvatarPath : ""; };
    look.Hat.Path = pathOf(bag.hat);
    look.Clothes.Path = pathOf(bag.clothes);
    look.Trousers.Path = pathOf(bag.legGuard);
    look.Weapon.Path = pathOf(bag.weapon);
    return look;
}

RoleData RoleFor(AvatarGender gender, int floor, int number, const BagData& bag) {
    constexpr int professions = 6;
    RoleData role;
    // ID and profession use the same remainder and must stay in step: number 8 gives 2, so the ID
    // is the first one plus 2 and the profession is the bit 1 << 2, or 4.
    role.ID = int(AvatarProfessionID::BALANCER_ID) + number % professions;
    role.profession = AvatarProfession(1 << number % professions);
    role.gender = gender;
    role.avatarData = Dressed(LookOf(gender, number), bag);
    // On floor 3 the even number gets level 6 and the odd one level 5.
    role.curLevel = 2 * floor - number % 2;
    role.curFloor = floor;
    role.maxFloor = floor;
    // Without a table row for this ID and level, the battle power keeps its default.
    const auto strength = GetPlayerInfo(role.ID, role.curLevel);
    if (strength) role.battlePower = BattlePower(*strength, GetEquipAttributes(WornBy(bag)));
    return role;
}

std::vector<IDProbabilityPair> EquallyLikely(std::vector<IDProbabilityPair> choices) {
    // Four choices get 0.25 each. An empty list skips the loop, so nothing is divided by zero.
    for (IDProbabilityPair& choice : choices) choice.P = 1.0f / choices.size();
    return choices;
}

/// Returns a behaviour that mixes plain strikes with the weapon's skills and with mushrooms.
BattleBehaviour BehaviourWith(const BagData& bag, int energy, int number) {
    BattleBehaviour behaviour;
    behaviour.NormalAttack.PKP = {0.5f, 0.5f};
    if (bag.weapon)
        for (const SkillInfo& skill : bag.weapon->Skills) {
            const Skill_Skill* row = Skill_Skill::GetData(skill.ID);
            // A skill is used only if it has no more keys than the role has energy. Skills without
            // a row or a key list are left out.
            if (row && row->KeyList && int(row->KeyList->size()) <= energy) behaviour.Skill.List.push_back({skill.ID});
        }
    behaviour.Skill.List = EquallyLikely(std::move(behaviour.Skill.List));
    // The share is set only when a skill is left, or a quarter of the moves would have nothing to
    // choose from.
    if (!behaviour.Skill.List.empty()) behaviour.Skill.P = 0.25f;

    std::vector<int> mushrooms;
    Medicine_Hater::Foreach([&](int, const Medicine_Hater& row) { mushrooms.push_back(row.MedicineID); });
    if (!mushrooms.empty()) behaviour.Prop = {0.25f, {{mushrooms[number % mushrooms.size()], 1}}};
    // Plain strikes take what the other two leave, so this must come last. With skills and
    // mushrooms that is 0.5.
    behaviour.NormalAttack.P = 1 - behaviour.Skill.P - behaviour.Prop.P;
    return behaviour;
}

void AddDeadRole(Store& store, const Account& owner, const RoleData& role, const BagData& bag, int number) {
    DeadRole dead;
    dead.IsInvented = true;
    // A reference into the dead role itself, so all that is written through it must be in place
    // before the role is added at the end.
    HaterTaskInfo& task = *dead.Task;
    task.PublisherID = owner.UserID;
    task.PublisherRoleIdx = 1;
    task.PublishTime = Now();
    task.PublisherName = owner.Name;
    task.IsFake = false;
    task.Message = kPlayers[number].lastWords;
    // Odd numbers carry the bounty, one on each floor. Number 5 is on floor 3 and has a fee of
    // 300.
    task.IsReward = number % kPerFloor == 1;
    if (task.IsReward) task.Fee = 100 * role.maxFloor;

    task.RoleInfo.Coin = 50 * role.maxFloor;
    HaterRoleData& fallen = task.RoleInfo.RoleData;
    fallen.ID = role.ID;
    fallen.gender = role.gender;
    fallen.profession = role.profession;
    fallen.avatarData = role.avatarData;
    fallen.curFloor = role.maxFloor;
    fallen.curLevel = role.curLevel;
    fallen.battlePower = role.battlePower;
    task.RoleInfo.EquipmentData = {bag.hat,     bag.ring,     bag.shoes,    bag.weapon,
                                   bag.clothes, bag.legGuard, bag.necklace, bag.handGuard};
    // The energy limit isn't set above, so the default of the role data decides which skills fit.
    task.RoleInfo.BattleBehaviour = BehaviourWith(bag, fallen.maxEnergyCnt, number);

    // Two in three have kills, so that the ranking isn't empty.
    dead.Kills = number % 3 * role.maxFloor;
    store.Add(dead);
}

} // namespace

void InventPlayers(Store& store) {
    for (int number = 0; number < int(std::size(kPlayers)); ++number) {
        const int floor = 1 + number / kPerFloor;
        // Gender changes after every four players, or two floors: 0 to 3 are male, 4 to 7 female.
        const AvatarGender gender = number / 4 % 2 == 1 ? AvatarGender::FEMALE : AvatarGender::MALE;
        const BagData bag = BagFor(gender, floor, number);
        const RoleData role = RoleFor(gender, floor, number, bag);

        // This is a local copy, and no call after KeepSave hands it over for changes. So its
        // fields must be set before that call.
        Account account = store.AddAccount();
        account.Name = kPlayers[number].name;
        account.IsInvented = true;
        // 7 and 20 share no factor, so the twenty players get each count from 0 to 19 once: number
        // 1 has 7 and number 3 has 1.
        account.HatersKilled = number * 7 % 20;
        GameProgressData game;
        game.Roles[0] = role;
        game.BagItems[0] = bag;
        store.KeepSave(account, *ToRegisterOrLoginResMessage(game));
        AddDeadRole(store, account, role, bag, number);
    }
}

} // namespace server
