#pragma once

#include "game/designdata/rows/FloorRows.h"
#include "game/records/Bags.h"
#include "game/records/Roles.h"

// The rules of a random event: a short text, some choices, and one result that pays an item, HP or coins. They need
// no scene. The dialog (screens/UIRadomEvent.h) shows this state and forwards the player's taps.
//
//     RandomEvent event;
//     event.LoadData(3);
//     event.DisposeSingleChoice(event.Choices().front());
//     if (const auto settlement = event.DisposeResult(player)) Show(*settlement);
//
// An event settles once: `DisposeResult` forgets it, so a tap on a dialog that is still closing pays nothing.

namespace game {

/// The layout of an event's dialog.
enum class RadomEventType : std::uint8_t { OnlyButton, ImageAndButton, ChooseGroupAndButton, BranchChoiceGroup };
/// What a row of Result_ResultData pays.
enum class ResultType : std::uint8_t { Item, Hp, Coin };

/// The dialog has this many toggles, and as many branch buttons.
constexpr int kMostEventChoices = 4;

/// Returns whether the item is of a category that events can give.
bool CanBeEventReward(int itemID);

/// Changes the HP by `delta`, between 0 and the maximum. Returns false if that kills.
bool ChangeHP(PlayerInfo& player, int delta);

/// What settling an event has done.
struct EventSettlement {
    const Result_ResultData& result;
    /// One unit of the item that was won. Null for HP and coins, and for an item that events can't give.
    ItemPointer item;
    /// The units that found no cell in the bag, as one stack. Null if all were stored.
    ItemPointer leftOver;
    bool isDeadly = false;
};

class RandomEvent {
public:
    /// Starts a row of RadomEvent_RadomEventData. Returns false if there is no such row.
    bool LoadData(int eventID);
    /// Forgets the event and what was chosen.
    void InitData() { *this = {}; }

    /// Null unless an event is loaded.
    const RadomEvent_RadomEventData* Row() const { return row_; }
    RadomEventType CurrentType() const { return RadomEventType(row_->EnumEventType); }
    /// The rows of Condition_Condition that the toggles or branch buttons offer.
    const std::vector<int>& Choices() const { return choices_; }
    /// The item that confirming takes from the bag.
    std::optional<int> NeedItemID() const { return needItemID_; }
    bool LacksNeededItem() const;

    /// Makes the condition's result the pending one.
    void DisposeSingleChoice(int conditionID);
    /// Follows a branch to further branches or to another event. Returns true if it ends in a result instead, which
    /// is then pending.
    bool DisposeBranchChoice(int conditionID);
    /// Takes the needed item and pays the pending result. Returns nothing, and changes nothing, without a pending
    /// result of a known kind or without the needed item.
    std::optional<EventSettlement> DisposeResult(PlayerInfo& player);

private:
    void Offer(const IntList& conditionIDs);
    const Condition_Condition* FindOffered(int conditionID) const;

    const RadomEvent_RadomEventData* row_ = nullptr;
    std::vector<int> choices_;
    std::optional<int> needItemID_;
    const Result_ResultData* result_ = nullptr;
};

} // namespace game
