/*
 * Runs one random event from its table row to its payout. `LoadData` resets the state and then
 * either sets the result at once or offers choices. The dispose methods accept only a condition
 * that is on offer, and turn it into a pending result, further branches or another event.
 * `DisposeResult` clears the event before it pays, so each loaded event pays at most once.
 */
#include "game/exploration/RandomEvent.h"

#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/Prices.h"
#include "game/items/Rewards.h"
#include "game/items/RoleStats.h"

#include <algorithm>

namespace game {

bool CanBeEventReward(int itemID) {
    using enum EnumType;
    constexpr EnumType categories[] = {Medicine, Mushroom, ComposeProp, Material, Food};
    const auto kind = GetEnumTypeByID(itemID);
    return kind && std::ranges::count(categories, kind->category);
}

bool ChangeHP(PlayerInfo& player, int delta) {
    // `HurtPlayer` takes damage, so a delta of 20 is passed as -20 and heals. The role's HP bonus
    // goes along with it.
    return !HurtPlayer(player, -float(delta), GetDeltaHP(GameProgressData::Instance()->CurrentRoleIdx));
}

/// Stores the units one by one, so that they fill up the stacks in the bag. Returns those that found no cell.
static ItemPointer UpdateBagInfo(const BagItemData& unit, int count) {
    for (int toCome = count; toCome > 0; --toCome) {
        const ItemPointer item = unit.Clone();
        // Once the carry limit is reached the rest is offered at once, so that the tip reports the whole loss.
        const bool isAtLimit = Inventory().ExceedsCarryLimit(unit, 1);
        item->num = isAtLimit ? toCome : 1;
        // Say 5 units come and the bag is full at the third. Then `toCome` is 3, and the returned
        // stack holds 3 even though only one unit was offered.
        if (TakeReward(item) == Intake::BagFull) {
            item->num = toCome;
            return item;
        }
        if (isAtLimit) break;
    }
    return nullptr;
}

bool RandomEvent::LoadData(int eventID) {
    InitData();
    row_ = RadomEvent_RadomEventData::GetData(eventID);
    if (!row_) return false;
    // `CurrentType` reads through `row_`, so it may only be asked after the null check above.
    if (CurrentType() == RadomEventType::OnlyButton) {
        result_ = Result_ResultData::GetData(row_->ResultID);
        return true;
    }
    Offer(row_->ConditionID);
    if (CurrentType() == RadomEventType::ImageAndButton && !choices_.empty()) {
        // `Offer` keeps only IDs that have a row, so the first choice can be dereferenced.
        const Condition_Condition& condition = *FindOffered(choices_.front());
        if (condition.IsNeedItem) needItemID_ = condition.MedicineID;
        // This layout has nothing to choose: its first condition is taken at once, and only
        // confirming remains.
        DisposeSingleChoice(condition.ID);
    }
    return true;
}

void RandomEvent::Offer(const IntList& conditionIDs) {
    choices_.clear();
    // IDs without a row don't use up one of the four places. A missing list offers nothing.
    for (const int ID : conditionIDs.value_or(std::vector<int>()))
        if (Condition_Condition::Exists(ID) && std::ssize(choices_) < kMostEventChoices) choices_.push_back(ID);
}

const Condition_Condition* RandomEvent::FindOffered(int conditionID) const {
    return std::ranges::count(choices_, conditionID) ? Condition_Condition::GetData(conditionID) : nullptr;
}

bool RandomEvent::LacksNeededItem() const {
    return needItemID_ && !Inventory().Bag().FindFirstItemByID(*needItemID_);
}

void RandomEvent::DisposeSingleChoice(int conditionID) {
    if (const Condition_Condition* condition = FindOffered(conditionID))
        result_ = Result_ResultData::GetData(condition->ResultID);
}

bool RandomEvent::DisposeBranchChoice(int conditionID) {
    const Condition_Condition* condition = FindOffered(conditionID);
    if (!condition) return false;
    if (condition->IsRelatedCondition == 1) {
        // The new choices replace the old ones, so the condition just followed is no longer
        // accepted unless it is offered again.
        Offer(condition->ConditionID);
        return false;
    }
    if (condition->IsRelatedEvent == 1) {
        // This resets the whole event, including a needed item. `condition` points to a table row,
        // not into this object.
        LoadData(condition->RadomEventID);
        return false;
    }
    DisposeSingleChoice(conditionID);
    return true;
}

std::optional<EventSettlement> RandomEvent::DisposeResult(PlayerInfo& player) {
    if (!result_ || ResultType(result_->ResultEnumType) > ResultType::Coin || LacksNeededItem()) return std::nullopt;
    const Result_ResultData& result = *result_;
    // Copied because `InitData` clears the member. `result` refers to the table row and outlives
    // the reset.
    const std::optional<int> needItemID = needItemID_;
    InitData();

    EventSettlement settlement{result, nullptr, nullptr};
    const auto type = ResultType(result.ResultEnumType);
    if (type == ResultType::Item) {
        if (CanBeEventReward(result.RAndP)) settlement.item = GenerateBagItemDataWithID(result.RAndP);
        // An item that can't be given ends the event here, before the needed item is taken.
        if (!settlement.item) return settlement;
    }
    // The needed item is removed first, since its cell may be the one that the reward needs.
    if (needItemID) Inventory().UpdateBagDataForMedicineAndMushroom(*needItemID);
    if (type == ResultType::Item) settlement.leftOver = UpdateBagInfo(*settlement.item, result.RAndPCount);
    if (type == ResultType::Hp) settlement.isDeadly = !ChangeHP(player, result.RAndP);
    if (type == ResultType::Coin) AddBalance(CurrencyType::CT_COIN, result.RAndP);
    return settlement;
}

} // namespace game
