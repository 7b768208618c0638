/*
 * Keeps the one loaded saved game and the rules that update its counters and records. Callers
 * fetch it through Instance, which is null until Install has been called, and reach a role's data
 * through lookups that give null for an empty slot. Item counts are a summary of the current bag:
 * UpdateItemCountDict rebuilds them in full, and UpdatePropBarDataForMedicineAndMushroom adjusts
 * one of them together with the quick-use bar.
 */
#include "game/records/GameProgressData.h"

#include "game/records/GameNews.h"
#include "game/records/Utils.h"

#include <algorithm>

namespace game {
namespace {

std::unique_ptr<GameProgressData>& Installed() {
    static std::unique_ptr<GameProgressData> savedGame;
    return savedGame;
}

// Returns null for an index out of range as well as for an empty slot. The pointer leads into the
// vector, so it must not be kept across a change of the vector's size.
template <class T> T* FindSlot(std::vector<std::optional<T>>& slots, int index) {
    if (index < 0 || index >= int(slots.size()) || !slots[index]) return nullptr;
    return &*slots[index];
}

bool Holds(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != list.end();
}

} // namespace

GameNews& News() {
    static GameNews news;
    return news;
}

GameProgressData* GameProgressData::Instance() {
    return Installed().get();
}
// Destroys the previous saved game, so pointers obtained from it earlier become invalid. Passing
// null leaves no game installed.
void GameProgressData::Install(std::unique_ptr<GameProgressData> savedGame) {
    Installed() = std::move(savedGame);
}

RoleData* GameProgressData::FindRole(int roleIdx) {
    return FindSlot(Roles, roleIdx);
}
BagData* GameProgressData::FindBag(int roleIdx) {
    return FindSlot(BagItems, roleIdx);
}
TalentProgressData* GameProgressData::FindTalents(int roleIdx) {
    return FindSlot(TalentProgress, roleIdx);
}

void GameProgressData::AddAchievemntCount(AchievementFlag flag) {
    int& count = AchievementFlagData.AchievementCount[flag];
    int& progress = TaskDatas.CompleteProgress[flag];
    const bool taskCountsIt = Holds(TaskDatas.AchievementFlagList, flag);
    // For records rather than tallies: the value only ever rises. With a count of 5, reaching
    // floor 3 leaves 5, and floor 7 makes it 7.
    const auto reach = [&](int value) {
        count = std::max(count, value);
        if (taskCountsIt) progress = std::max(progress, value);
    };

    const RoleData* role = CurrentRole();
    switch (flag) {
    case AchievementFlag::AF_NONE:
        break;
    case AchievementFlag::AF_MAX_FLOOR:
        if (role) reach(role->maxFloor);
        break;
    case AchievementFlag::AF_MAX_LEVEL:
        if (role) reach(role->curLevel);
        break;
    case AchievementFlag::AF_HOLOGRAPHIC_FRAGMENT_NUM:
        // Only the achievement counts here; the task progress is left alone even if the task lists
        // this flag.
        count = AddSaturated(count, 1);
        break;
    default:
        count = AddSaturated(count, 1);
        if (taskCountsIt) progress = AddSaturated(progress, 1);
    }
    // Raised even when no number has changed, so listeners must compare for themselves.
    News().DeedCounted.Raise();
}

void GameProgressData::AddIllustrationRecord(GlobalEnums::MonsterType monster) {
    const auto kind = GetEnumTypeByID(GetIDByType(EnumType::Monster, int(monster)).value_or(0));
    if (!kind) return;
    // The record's key is what follows the last digit of the name: "M12Wolf" would be stored as
    // "Wolf". A name without digits is not recorded.
    const std::size_t lastDigit = kind->name.find_last_of("0123456789");
    if (lastDigit == std::string_view::npos) return;
    AchievementFlagData.IllustrationRecord[std::string(kind->name.substr(lastDigit + 1))] = true;
}

void GameProgressData::AddMushroomIllustrationRecord(int itemID) {
    AchievementFlagData.MushroomIllustrationRecord[itemID] = true;
}

void GameProgressData::AddViewedDialogID(int dialogID) {
    // Keeps each ID in the list once, however often the dialog is viewed.
    if (!DialogIDIsViewed(dialogID)) AchievementFlagData.ViewedDialogIDs.push_back(dialogID);
}

bool GameProgressData::DialogIDIsViewed(int dialogID) const {
    return Holds(AchievementFlagData.ViewedDialogIDs, dialogID);
}

bool GameProgressData::TutorialFinished(TutorialFlag flag) {
    const GameProgressData* savedGame = Instance();
    if (!savedGame) return false;
    // Searches instead of indexing, so that asking about a flag does not add it to the saved game.
    const auto found = savedGame->TutorialFlagData.find(flag);
    return found != savedGame->TutorialFlagData.end() && found->second;
}

// Adds up stacks of the same ID across all pages: stacks of 3 and 2 give 5. Worn items are not
// counted, and without a current bag the result is empty.
void GameProgressData::UpdateItemCountDict() {
    bagItemCountDict.clear();
    const BagData* bag = CurrentBag();
    if (!bag) return;
    for (const BagTabData& tab : bag->tabs)
        for (const ItemRow& row : tab.grids)
            for (const ItemPointer& item : row)
                if (item && item->num > 0) bagItemCountDict[item->ID] += item->num;
}

// Changes the count and the bar but not the bag, whose items the caller has to change itself.
void GameProgressData::UpdatePropBarDataForMedicineAndMushroom(int itemID, int delta) {
    const auto counted = bagItemCountDict.find(itemID);
    if (counted == bagItemCountDict.end()) {
        // An item that is not counted has nothing to take away, so a zero or negative delta ends
        // here and no entry is made.
        if (delta < 1) return;
        AddMushroomIllustrationRecord(itemID);
        bagItemCountDict[itemID] = delta;
        const auto kind = GetEnumTypeByID(itemID);
        const auto emptySlot = std::ranges::find_if(PropBarDatas, [](const auto& entry) { return !entry; });
        // A newly gained item takes the first free slot. With a full bar it is still counted, but
        // gets no slot, and later gains do not look for one again while its count lasts.
        if (kind && emptySlot != PropBarDatas.end()) *emptySlot = PropBarData{int(kind->category), kind->kind, itemID};
        return;
    }

    counted->second += delta;
    if (counted->second > 0) return;
    // Entries exist only for positive counts, which is how the next gain is recognised as a new
    // item. A count of 2 with a delta of -2 ends here, and the item's slot is freed below.
    bagItemCountDict.erase(counted);
    const auto slot =
        std::ranges::find_if(PropBarDatas, [&](const auto& entry) { return entry && entry->ID == itemID; });
    if (slot != PropBarDatas.end()) slot->reset();
}

} // namespace game
