#pragma once

#include "game/items/Prices.h"
#include "game/records/Battle.h"

#include <map>

// What the lucky wheel can pay. The server sends the awards as one string of item ID, weight in percent and count:
//
//     [60001:25:3],[50010:5:1]

namespace game {

struct WheelAward {
    /// The position in the string, skipped items included.
    int cell = 0;
    int ID = 0;
    float P = 0;
    int count = 0;

    bool operator==(const WheelAward&) const = default;
};

/// Skips the items that can't be read, and those for which the wheel has no cell.
std::vector<WheelAward> ParseWheelAwards(std::string_view data, int cellCount);

/// Asks the server for the award string. Returns nothing if the request fails.
std::optional<std::string> RequestWheelAwards();

Price WheelSpinPrice();

class WheelAwards {
public:
    WheelAwards() = default;
    explicit WheelAwards(const std::vector<WheelAward>& awards);

    bool Empty() const { return l_id_p.empty(); }
    /// Picks the award of the next spin. Returns false, with a tip, if bag or storage lack the cells for it.
    bool DetectionIsCanTurn();
    /// Returns the index of the last pick among the awards.
    int CurrentId() const { return currentId_; }
    /// Puts the last pick into the bag and returns its item, or null if the ID names none.
    ItemPointer GrantPick() const;

private:
    std::vector<IDProbabilityPair> l_id_p;
    /// Counts by item ID. An ID that is listed twice pays the later count.
    std::map<int, int> AwardDict;
    int currentId_ = 0;
};

} // namespace game
