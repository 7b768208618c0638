/*
 * Both functions change the chances of a loot table in place. One sorts the equipment in it by
 * quality and shifts chance from the lowest quality to the others by a talent value. The other
 * drops a card entry and shares out its chance. They keep no state of their own.
 */
#include "game/items/Loot.h"

#include "game/designdata/rows/ItemRows.h"
#include "game/items/Inventory.h"
#include "game/items/Talents.h"

#include <algorithm>

namespace game {
inline namespace Utils {

void TuneEquipProbability(std::vector<IDProbabilityPair>& loot) {
    std::map<int, std::vector<IDProbabilityPair*>> byQuality;
    for (IDProbabilityPair& entry : loot)
        if (const Equipment_Equipment* equipment = Equipment_Equipment::GetData(entry.ID))
            byQuality[equipment->Quality].push_back(&entry);
    const int luck = TalentDataManager::Instance().GetValue(TalentType::TT_LUCKY);
    if (byQuality.size() < 2 || luck <= 0) return;

    // The map is ordered by quality, so its first group is the worst. Taking it out leaves only
    // the better pieces in the loops below.
    const std::vector<IDProbabilityPair*> worst = byQuality.extract(byQuality.begin()).mapped();
    float chanceOfWorst = 0;
    float chanceOfBetter = 0;
    for (const IDProbabilityPair* entry : worst) chanceOfWorst += entry->P;
    for (const auto& [quality, entries] : byQuality)
        for (const IDProbabilityPair* entry : entries) chanceOfBetter += entry->P;
    if (chanceOfBetter == 0) return;

    const float share = float(luck) / 100;
    // With luck 10, worst pieces at 0.6 and better ones at 0.2 and 0.1, 0.06 moves: the worst drop
    // to 0.54, the others rise to 0.24 and 0.12.
    const float moved = share * chanceOfWorst;
    for (IDProbabilityPair* entry : worst) entry->P *= 1 - share;
    for (const auto& [quality, entries] : byQuality)
        for (IDProbabilityPair* entry : entries) entry->P += moved * (entry->P / chanceOfBetter);
}

void TuneReturnCardProbability(std::vector<IDProbabilityPair>& loot) {
    constexpr int returnCard = GlobalEnums::Card_ReturnCard_ID;
    if (Inventory().Bag().GetTotalNum(returnCard) < 1) return;
    const auto fromEnd = std::ranges::find(loot.rbegin(), loot.rend(), returnCard, &IDProbabilityPair::ID);
    if (fromEnd == loot.rend()) return;
    const float chance = fromEnd->P;
    // The base of a reverse iterator lies one element further on, hence the step.
    loot.erase(std::next(fromEnd).base());
    for (IDProbabilityPair& entry : loot) entry.P += chance / float(loot.size());
}

} // namespace Utils
} // namespace game
