#pragma once

#include "game/designdata/SheetRow.h"

// What stands on a floor, and what it does when touched.

namespace game {

/// The maps of a floor: 0 the hall, -1 to -3 the training floors, 1 and up the others.
struct Map_main : SheetRow<Map_main> {
    int ID = 0;
    /// Names separated by |. Saved games hold positions in this list: only ever add at the end.
    std::string FileNameList;
    FIELDS(Map_main, ID, FileNameList)
};

/// A thing that stands on floors, by design ID.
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
    /// Dialog_Dialog; of a guide pointer Dialog_LeadDialog.
    int DialogID = 0;
    /// 1: gone once touched.
    int ShouldDelete = 0;
    /// 1: and never placed again for this role.
    int OnlyOnce = 0;
    /// RadomEvent_RadomEventData, of a random event.
    int RadomEventID = 0;
    /// Tutorial_BattleGuideStage; -1 is none.
    int MandatoryGuideID = 0;
    std::string DropItems;
    FIELDS(Item_Item, ID, Name, Path, EnumName, Type, SubEnumName, SubType, BorderLen, Color, DialogID, ShouldDelete,
           OnlyOnce, RadomEventID, MandatoryGuideID, DropItems)
};

/// The loot of one box kind, by floor. Each kind that rolls loot has a sheet of its own.
struct BoxLoot {
    int ID = 0;
    /// Pairs: an item, its chance in percent. What is missing to 100 is an empty box.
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
    /// Its choices in Condition_Condition; -1 in front is none.
    IntList ConditionID;
    /// Result_ResultData; -1 is none.
    int ResultID = 0;
    FIELDS(RadomEvent_RadomEventData, ID, EnumEventType, EventName, EventContent, ConditionID, ResultID)
};

/// A choice of a random event.
struct Condition_Condition : SheetRow<Condition_Condition> {
    int ID = 0;
    std::string ConditionContent;
    /// 1: opens the choices below.
    std::uint8_t IsRelatedCondition = 0;
    IntList ConditionID;
    /// 1: leads to the event below.
    std::uint8_t IsRelatedEvent = 0;
    int RadomEventID = 0;
    /// Result_ResultData; -1 is none.
    int ResultID = 0;
    /// Not 0: takes one of the item below.
    std::uint8_t IsNeedItem = 0;
    int MedicineID = 0;
    FIELDS(Condition_Condition, ID, ConditionContent, IsRelatedCondition, ConditionID, IsRelatedEvent, RadomEventID,
           ResultID, IsNeedItem, MedicineID)
};

/// What an event, a game, an achievement or a task pays.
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
