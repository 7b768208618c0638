#pragma once

#include "game/records/Talents.h"

// Looks up the values of talents by talent, profession and level.

namespace game {

/// A talent as the talent window shows it.
struct TalentData {
    std::string Name;
    std::string Desc;
    /// A format; {0} is the value of one level.
    std::string UpDesc;
    TalentCategory category = TalentCategory::TC_BATTLE;
    /// Whether its values are percentages.
    bool Percent = false;
    /// The talent points needed to go from each level to the next.
    std::vector<int> TalentPointNum;
    /// The value at each level, by the design ID of the profession.
    std::map<int, std::vector<int>> Values;
};

class TalentDataManager {
public:
    static TalentDataManager& Instance();

    /// Returns all talents by their number. They are loaded on first use.
    const std::map<int, TalentData>& TalentDataDict();
    void LoadTalentTable();

    /// Returns -1 if the tables have no such talent, profession or level.
    int GetValue(TalentType talent, int professionID, int level);
    /// The same for the role in a slot, at the level that it has reached.
    int GetValue(int roleIdx, TalentType talent);
    /// The same for the role in play.
    int GetValue(TalentType talent);
    /// The same in all three forms: the cache never differs from the table.
    template <class... Key> int GetTableValue(Key... key) { return GetValue(key...); }

private:
    std::map<int, TalentData> talents_;
};

} // namespace game
