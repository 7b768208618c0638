#pragma once

#include "game/designdata/SheetRow.h"

// The rows for maps, floor objects, loot and random events.

namespace game {

/// The maps of a floor: 0 the hall, -1 to -3 the training floors, 1 and up the others.
struct Map_main : SheetRow<Map_main> {
    int ID = 0;
    /// Names separated by |. Saved games hold positions in this list: only append to it.
    std::string FileNameList;
    FIELDS(Map_main, ID, FileNameList)
};

/// A floor object, by design ID.
struct Item_Item : SheetRow<Item_Item> {
    int ID = 0;
    std::string Name, Path;
    /// Category and kind, by name and by number. Left empty, since the design ID tells them.
    std::string EnumName;
    int Type = 0;
    std::string SubEnumName;
    int SubType = 0;
    int BorderLen = 0;
    IntList Color;
    /// A key of Dialog_Dialog, or of Dialog_LeadDialog for a guide pointer.
    int DialogID = 0;
    /// 1 if it is removed when touched.
    int ShouldDelete = 0;
    /// 1 if it is never placed again once it has been picked up.
    int OnlyOnce = 0;
    /// For a random event, a key of RadomEvent_RadomEventData.
    int RadomEventID = 0;
    /// A key of Tutorial_BattleGuideStage, or -1.
    int MandatoryGuideID = 0;
    std::string DropItems;
    FIELDS(Item_Item, ID, Name, Path, EnumName, Type, SubEnumName, SubType, BorderLen, Color, DialogID, ShouldDelete,
           OnlyOnce, RadomEventID, MandatoryGuideID, DropItems)
};

/// The loot of one box kind, by floor. Each kind that rolls loot has a sheet of its own.
struct BoxLoot {
    int ID = 0;
    /// Pairs of an item ID and its chance in percent. The remainder up to 100 is the chance of an empty box.
    IntList ItemRate;
    FIELDS(BoxLoot, ID, ItemRate)
};

struct Item_Box42000 : SheetRow<Item_Box42000>, BoxLoot {
    FIELDS_AFTER(BoxLoot, Item_Box42000)
};
struct Item_Box42001 : SheetRow<Item_Box42001>, BoxLoot {
    FIELDS_AFTER(BoxLoot, Item_Box42001)
};
struct Item_Box42002 : SheetRow<Item_Box42002>, BoxLoot {
    FIELDS_AFTER(BoxLoot, Item_Box42002)
};
struct Item_Box42003 : SheetRow<Item_Box42003>, BoxLoot {
    FIELDS_AFTER(BoxLoot, Item_Box42003)
};
struct Item_Box42005 : SheetRow<Item_Box42005>, BoxLoot {
    FIELDS_AFTER(BoxLoot, Item_Box42005)
};

/// A random event.
struct RadomEvent_RadomEventData : SheetRow<RadomEvent_RadomEventData> {
    int ID = 0;
    /// 0 a button, 1 an item and a button, 2 choices and a button, 3 branches.
    std::uint8_t EnumEventType = 0;
    std::string EventName, EventContent;
    /// Its choices, as keys of Condition_Condition. A leading -1 means that it has none.
    IntList ConditionID;
    /// A key of Result_ResultData, or -1.
    int ResultID = 0;
    FIELDS(RadomEvent_RadomEventData, ID, EnumEventType, EventName, EventContent, ConditionID, ResultID)
};

/// A choice of a random event.
struct Condition_Condition : SheetRow<Condition_Condition> {
    int ID = 0;
    std::string ConditionContent;
    /// 1 if it opens the further choices in the next column.
    std::uint8_t IsRelatedCondition = 0;
    IntList ConditionID;
    /// 1 if it leads to the event in the next column.
    std::uint8_t IsRelatedEvent = 0;
    int RadomEventID = 0;
    /// A key of Result_ResultData, or -1.
    int ResultID = 0;
    /// Not 0 if it consumes one of the item in the next column.
    std::uint8_t IsNeedItem = 0;
    int MedicineID = 0;
    FIELDS(Condition_Condition, ID, ConditionContent, IsRelatedCondition, ConditionID, IsRelatedEvent, RadomEventID,
           ResultID, IsNeedItem, MedicineID)
};

/// The reward of an event, a game, an achievement or a task.
struct Result_ResultData : SheetRow<Result_ResultData> {
    int ID = 0;
    /// 0 an item, 1 HP, 2 coins.
    std::uint8_t ResultEnumType = 0;
    std::string ResultContent;
    /// The item, or the amount.
    int RAndP = 0;
    /// How many of the item.
    std::uint8_t RAndPCount = 0;
    FIELDS(Result_ResultData, ID, ResultEnumType, ResultContent, RAndP, RAndPCount)
};

} // namespace game
