/*
 * Builds the illustration book by joining its rows with the monster and medicine tables, and puts
 * elemental reactions into words. Instance loads both lists on first use and keeps them. Whether a
 * monster has been met is not part of an entry: IsMet looks it up in the player's record on each
 * call.
 */
#include "game/social/Illustrations.h"

#include "engine/base/Log.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/designdata/rows/StoryRows.h"

namespace game {

bool MonsterItemData::IsMet(const AchievementData& record) const {
    // Monster3Bones and Monster12Bones both give Bones and so count as one family. The monster's
    // row must exist, which LoadData ensures for the entries it makes.
    const std::string& name = Monster_Monster::GetData(MonsterID)->SubEnumName;
    // The family follows the last digit. Without a digit, npos + 1 keeps the whole name.
    return record.IllustrationRecord.contains(name.substr(name.find_last_of("0123456789") + 1));
}

IllustrationDataManager& IllustrationDataManager::Instance() {
    // A static local is initialized once, even if several threads make the first call together.
    static IllustrationDataManager manager = [] {
        IllustrationDataManager loaded;
        loaded.LoadData();
        return loaded;
    }();
    return manager;
}

static MonsterItemData MakeEntry(const Illustration_Monster& row, const Monster_Monster& monster) {
    MonsterItemData entry{row.ID, row.Name, row.Path, row.Desc, row.MonsterID, monster.IsBoss == 1, {}, {}};
    std::vector<PWithElementCounterInfo> counters;
    // Empty columns are not parsed, so the entry keeps its default behaviour and has no counter.
    if (!monster.BattleBehaviour.empty()) FromJson(monster.BattleBehaviour, entry.BattlBehaviour);
    if (!monster.ElementCounter.empty()) FromJson(monster.ElementCounter, counters);
    if (!counters.empty()) entry.ElmntCounter = counters.front().Data.ToElementCounter();
    return entry;
}

void IllustrationDataManager::LoadData() {
    // Each list is tested on its own, so another call adds no duplicates. To read a sheet again,
    // its list must be cleared first.
    if (Monsters.empty())
        Illustration_Monster::Foreach([this](int id, const Illustration_Monster& row) {
            const auto* monster = Monster_Monster::GetData(row.MonsterID);
            // This return ends the lambda for one row only; the loop goes on with the next.
            if (!monster) return Log::Warning("Illustration_Monster {0} names no monster", id);
            Monsters.push_back(MakeEntry(row, *monster));
        });
    if (Medicines.empty())
        Illustration_Medicine::Foreach([this](int id, const Illustration_Medicine& row) {
            const auto* medicine = Medicine_Medicine::GetData(row.MedicineID);
            if (!medicine) return Log::Warning("Illustration_Medicine {0} names no medicine", id);
            Medicines.push_back({id, row.MedicineID, medicine->Name, medicine->Tips, medicine->Path});
        });
}

std::string GetECStr(ElementCounterType type) {
    switch (type) {
    case ElementCounterType::Absorb:
        return Localization::ILLUSTRATION_ABSORB();
    case ElementCounterType::Bounce:
        return Localization::ILLUSTRATION_BOUNCE();
    case ElementCounterType::Weak:
        return Localization::ILLUSTRATION_WEAK();
    default:
        return "";
    }
}

std::string GetElementCounterStr(const ElementCounter& counter) {
    const auto part = [](const std::string& element, ElementCounterType type, const char* separator) {
        // An element without a reaction drops out together with its separator. Electric adds none,
        // so a text that ends with an earlier element keeps a trailing space.
        return type == ElementCounterType::None ? "" : element + ":" + GetECStr(type) + separator;
    };
    return part(Localization::ILLUSTRATION_FIRE(), counter.Fire, " ") +
           part(Localization::ILLUSTRATION_WIND(), counter.Wind, " ") +
           part(Localization::ILLUSTRATION_ICE(), counter.Ice, " ") +
           part(Localization::ILLUSTRATION_ELECTRIC(), counter.Electric, "");
}

} // namespace game
