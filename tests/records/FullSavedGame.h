/*
 * Assembles a GameProgressData that puts something into nearly every part of a save, so that a
 * member lost on the way to the file and back shows up in a comparison. GiveItemRows comes first,
 * because the items take their texts from the table rows when they are made. The two FullItem
 * functions then make single items, Fill spreads them over pages, and FullSavedGame puts the whole
 * together.
 */
#pragma once

#include "game/designdata/rows/ItemRows.h"
#include "game/items/ItemFactory.h"
#include "game/items/ItemPlace.h"
#include "game/records/GameProgressData.h"
#include "tests/items/Tables.h"

// For tests and the benchmark: the largest saved game there is. Five roles, all pages full of every kind
// of item, a crowded floor and something in every list.

namespace game {

// Fill deals the kinds out in this order and starts again after the last, so a change here moves
// the items in all filled pages. A kind added here may also need a row in GiveItemRows.
inline const EnumType kItemKinds[] = {
    EnumType::Weapon,    EnumType::Hat,      EnumType::Ring,      EnumType::Necklace, EnumType::Clothes,
    EnumType::HandGuard, EnumType::LegGuard, EnumType::Shoes,     EnumType::Medicine, EnumType::Chip,
    EnumType::Card,      EnumType::Tool,     EnumType::StoryProp, EnumType::Mushroom, EnumType::ComposeProp,
    EnumType::Material,  EnumType::Food,
};

/// Adds a table row for the first item of every kind, so that all of them have texts.
inline void GiveItemRows() {
    std::vector<Equipment_Equipment> equipment;
    std::vector<Medicine_Medicine> medicines;
    for (EnumType kind : kItemKinds) {
        // The ID decides the table: below 60000 it is equipment, from there up to 69999 medicine.
        // Higher IDs get no row in this loop; the chip's row, 70000, is added by hand below.
        const int id = NewItem(kind)->ID;
        if (id < 60000)
            equipment.push_back({.ID = id, .Name = "装备", .Quality = 3, .Suit = 2, .Tips = "结实耐用"});
        else if (id < 70000)
            medicines.push_back({.ID = id, .Name = "道具", .Tips = "有点用处"});
    }
    GiveRows(equipment);
    GiveRows(medicines);
    GiveRows<Chip_Chip>({{.ID = 70000, .Name = "芯片"}});
}

template <class Kind> std::shared_ptr<Kind> FullItem() {
    auto item = std::make_shared<Kind>();
    UpdateText(*item);
    // The check is made at compile time, because the members below exist in equipment alone and
    // other kinds would not compile with them.
    if constexpr (std::is_base_of_v<EquipmentData, Kind>) {
        item->AvatarPath = "Rigs/Players/Clothes/017/";
        item->EquipAttribB = {{EquipAttribute::Attack, 120}, {EquipAttribute::HP, 300}};
        item->EquipAttribA = {{EquipAttribute::Critical, 12}, {EquipAttribute::AntiBurn, 1}};
        item->Purified = true;
    }
    return item;
}

// For a kind known only at run time, so the extras depend on what the item turns out to be. A
// weapon passes two of the checks and gets both attributes and skills.
inline ItemPointer FullItem(EnumType kind) {
    ItemPointer item = NewItem(kind);
    UpdateText(*item);
    if (item->stackable) item->num = 99;
    if (auto* equipment = dynamic_cast<EquipmentData*>(item.get()))
        equipment->EquipAttribB = FullItem<HatData>()->EquipAttribB;
    if (auto* weapon = dynamic_cast<WeaponData*>(item.get())) weapon->Skills = {{101, Element::E_FIRE}, {102, {}}};
    if (auto* mushroom = dynamic_cast<MushroomData*>(item.get())) mushroom->buffInfo.emplace().Delta = -0.25f;
    return item;
}

inline void Fill(std::vector<BagTabData>& tabs, std::size_t count) {
    tabs.resize(count);
    // The count runs on from one page to the next instead of starting anew. With 17 kinds, the
    // cell visited eighteenth has next = 17, and 17 % 17 = 0 makes it a weapon again.
    std::size_t next = 0;
    ItemPlace(tabs).ForEachCell(
        [&](ItemPointer& cell) { cell = FullItem(kItemKinds[next++ % std::size(kItemKinds)]); });
}

// Every call builds a new game with equal content, so a test can install one and compare it with
// another.
inline std::unique_ptr<GameProgressData> FullSavedGame() {
    auto game = std::make_unique<GameProgressData>();
    game->UserID = 7;
    game->Name = "小明";
    game->CoinNum = 123456;
    game->CurrentRoleIdx = 4;
    for (int slot = 0; slot < MAX_ROLE; ++slot) {
        RoleData& role = game->Roles[slot].emplace();
        // The IDs run from 20000 to 20004 and the talent progress below from 0 to 4, so roles that
        // changed places would be noticed.
        role.ID = 20000 + slot;
        role.avatarData.Hat.Path = "Rigs/Players/Hats/003/";
        // One third has no exact decimal form, so it comes back equal only if the text keeps
        // enough digits.
        role.posX = 1.0f / 3;
        role.maxEnergyCnt = 4;
        role.hunger = 80;
        BagData& bag = game->BagItems[slot].emplace();
        bag.hat = FullItem<HatData>();
        bag.necklace = FullItem<NecklaceData>();
        bag.ring = FullItem<RingData>();
        bag.clothes = FullItem<ClothesData>();
        bag.handGuard = FullItem<HandGuardData>();
        bag.legGuard = FullItem<LegGuardData>();
        bag.weapon = FullItem<WeaponData>();
        bag.shoes = FullItem<ShoesData>();
        Fill(bag.tabs, 4);
        game->TalentProgress[slot].emplace().Progress[TalentType::TT_LUCKY] = slot;
    }
    game->StoryBagItems.grids[5][3] = FullItem(EnumType::StoryProp);
    Fill(game->StorageItems.tabs, StorageData::MAX_TAB_COUNT);
    game->StorageItems.coin_num = 5000;

    game->MonsterDatas.assign(40, {30003, GlobalEnums::MonsterType::Monster3Bones, 1, 99.5f, 1, 2, 3});
    game->DoorDatas.assign(40, {3, 2});
    game->BoxDatas.resize(30);
    game->PropDatas.resize(30);
    game->HolographicDatas.resize(5);
    game->RandomEventDatas.resize(10);
    game->PurifyAltarDatas.resize(1);
    game->BattleDatas.emplace().monsterIdx = 12;
    game->PropBarDatas[2] = PropBarData{16, 0, 60000};

    HaterTaskInfo hater;
    // The line break and the quotation marks must be escaped in JSON, and the other characters
    // take several bytes each.
    hater.Message = "我会回来的!\n\"再见\"";
    // The five entries share one copy, made here, so taking away the ring below changes the next
    // list and not this one.
    game->NonRewardHaterDatas.assign(5, std::make_shared<HaterTaskInfo>(hater));
    hater.RoleInfo.EquipmentData.ring = nullptr;
    game->RewardSelfHaterDatas = {std::make_shared<HaterTaskInfo>(hater)};
    game->HaterDatas.resize(6);
    game->TombstoneDatas.resize(20);
    game->DeadMessageDatas.resize(20);
    game->NotificationDatas.resize(3);

    game->TutorialFlagData = {{TutorialFlag::TF_REFINE, true}, {TutorialFlag::TF_LEVELUP, false}};
    game->AchievementFlagData.AchievementCount[AchievementFlag::AF_MAX_FLOOR] = 9;
    game->AchievementFlagData.IllustrationRecord["Bones"] = true;
    game->AchievementFlagData.MushroomIllustrationRecord[65003] = true;
    game->TaskDatas.AchievementFlagList = {AchievementFlag::AF_REFINE_TIME};
    game->VisitedRoomIDs = {1, 2, 3};
    game->ViewedStoryIDs = {44003};
    game->ViewedHolographicIDs = {45001};
    return game;
}

} // namespace game
