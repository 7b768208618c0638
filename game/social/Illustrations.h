#pragma once

#include "game/records/Bags.h"
#include "game/records/Battle.h"
#include "game/records/Progress.h"

#include <optional>
#include <string>
#include <vector>

// The entries of the illustration book, and which of them the player has met.

namespace game {

struct MonsterItemData {
    /// The key of the entry's Illustration_Monster row.
    int ID = 0;
    std::string Name, Path, Desc;
    int MonsterID = 0;
    bool IsBoss = false;
    BattleBehaviour BattlBehaviour;
    /// The first of the monster's alternatives, if it has any.
    std::optional<ElementCounter> ElmntCounter;

    /// Returns whether the player has beaten any monster of this one's family.
    bool IsMet(const AchievementData& record) const;
};

class IllustrationDataManager {
public:
    /// The first call reads the sheets.
    static IllustrationDataManager& Instance();
    /// Fills the lists that are empty. Rows that name no monster or medicine are skipped with a warning.
    void LoadData();

    std::vector<MonsterItemData> Monsters;
    std::vector<MedicineItemData> Medicines;
};

/// Returns how a monster takes the elements, as in "火:弱 冰:吸收 ".
std::string GetElementCounterStr(const ElementCounter& counter);
std::string GetECStr(ElementCounterType type);

} // namespace game
