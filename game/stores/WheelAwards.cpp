/*
 * Reads the lucky wheel's award string and draws and pays the awards. The parsed list fills two
 * members of WheelAwards: the weights for the draw and the counts by item ID. A spin goes through
 * DetectionIsCanTurn, which draws and remembers an award, and then GrantPick, which pays the
 * remembered one without drawing again.
 */
#include "game/stores/WheelAwards.h"

#include "game/designdata/rows/StoreRows.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/Rewards.h"
#include "game/items/WeightedDraw.h"
#include "game/net/ServerReply.h"
#include "game/net/StoreMessages.h"

#include <algorithm>

namespace game {

// Turning the brackets into colons leaves an empty part at each end: "[60001:25:3]" becomes
// ":60001:25:3:", which splits into five parts. The 25 percent are stored as 0.25.
static std::optional<WheelAward> ParseAward(std::string item, int cell) {
    std::ranges::replace(item, '[', ':');
    std::ranges::replace(item, ']', ':');
    const std::vector<std::string> parts = Split(item, ':');
    if (parts.size() != 5) return std::nullopt;
    const auto id = ParseNumber<int>(parts[1]);
    const auto percent = ParseNumber<float>(parts[2]);
    const auto count = ParseNumber<int>(parts[3]);
    if (!id || !percent || !count || *count < 1) return std::nullopt;
    return WheelAward{cell, *id, *percent / 100, *count};
}

std::vector<WheelAward> ParseWheelAwards(std::string_view data, int cellCount) {
    const std::vector<std::string> items = Split(data, ',');
    std::vector<WheelAward> awards;
    for (int cell = 0; cell < std::min(cellCount, int(items.size())); ++cell)
        if (const auto award = ParseAward(items[cell], cell)) awards.push_back(*award);
    return awards;
}

std::optional<std::string> RequestWheelAwards() {
    const auto reply = AskServer<GetLuckyWheelDataResMessage>(GetLuckyWheelDataReqMessage());
    if (reply) return reply->LuckyWheeldata;
    reply.LogFailure();
    return std::nullopt;
}

Price WheelSpinPrice() {
    return {CurrencyType::CT_COIN, LuckyWheel_LuckyWheel::GetData(1)->CostMoney};
}

WheelAwards::WheelAwards(const std::vector<WheelAward>& awards) {
    for (const WheelAward& award : awards) {
        IDProbabilityPair& pair = l_id_p.emplace_back();
        pair.ID = award.ID;
        pair.P = award.P;
        AwardDict[award.ID] = award.count;
    }
}

bool WheelAwards::DetectionIsCanTurn() {
    // This is an index into l_id_p, not an item ID. The new pick replaces the old one even if the
    // room turns out to be missing and the result is false.
    currentId_ = RandomAmongList(l_id_p, false);
    const int id = l_id_p.at(currentId_).ID;
    return HasRoom(FindMissingRoom(CellsNeeded(id, AwardDict.at(id))));
}

ItemPointer WheelAwards::GrantPick() const {
    // With no awards, at() throws here, so a caller has to rule out an empty list first.
    const int id = l_id_p.at(currentId_).ID;
    const ItemPointer item = GenerateBagItemDataWithID(id);
    Inventory().PutRewardBagItemsIntoBagWithCheck(item, AwardDict.at(id));
    return item;
}

} // namespace game
