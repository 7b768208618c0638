/*
 * Checks the event, condition and result sheets against what the event dialog can show and carry
 * out, and collects every breach as a problem instead of stopping at the first. Events are checked
 * first, each with the choices it lists; then each condition is checked on its own for its text
 * and for where it leads. A choice's result is therefore checked in the second pass and not once
 * per event that offers it. Results have no pass of their own and are looked at only where an
 * event or a condition names them.
 */
#include "game/compiler/EventRules.h"

#include "engine/base/Text.h"
#include "game/exploration/RandomEvent.h"

// Cells that name a missing row are reported with the other references (Forms.cpp), and skipped here.

namespace game {
namespace {

/// How many characters fit into the dialog's title, its story and a choice.
constexpr std::size_t kLongestName = 12, kLongestStory = 88, kLongestChoice = 12;

/// A row together with its sheet.
struct SheetLine {
    // Both members are references, so a SheetLine is cheap to pass by value but must not outlive
    // the sheets.
    const SourceSheet& sheet;
    const SourceSheet::Row& row;

    const std::string& Text(std::string_view column) const { return sheet.Cell(row, column); }
    // An empty or unreadable cell gives -1, the same number that the sheets use for "none", so the
    // checks below treat both alike.
    int Number(std::string_view column) const { return ParseNumber<int>(Text(column)).value_or(-1); }
};

class EventChecker {
public:
    // A missing sheet makes at() throw here, before any row is checked.
    EventChecker(const SourceSheets& sheets, engine::Problems& problems)
        : events_(sheets.at("RadomEvent_RadomEventData")), conditions_(sheets.at("Condition_Condition")),
          results_(sheets.at("Result_ResultData")), problems_(problems) {}

    void CheckAll() {
        for (const auto& row : events_.rows) CheckEvent({events_, row});
        for (const auto& row : conditions_.rows) CheckCondition({conditions_, row});
    }

private:
    void Report(SheetLine line, std::string_view column, std::string_view problem) {
        problems_.Add(line.sheet.Place(line.row, column) + std::string(problem));
    }

    void CheckLength(SheetLine line, std::string_view column, std::size_t longest) {
        // Counts UTF-16 units and not the bytes of the text: a common Chinese character counts as
        // one, an emoji usually as two. For a limit of 12, a text of 12 passes and one of 13 is
        // reported.
        if (ToUtf16(line.Text(column)).size() > longest)
            Report(line, column, Format("the dialog has room for {0} characters", longest));
    }

    /// Checks that an event or a branch offers from one to `most` choices, and returns them.
    std::vector<SheetLine> CheckChoices(SheetLine line, int most) {
        // The list may be written with or without brackets: "[3, 5]" becomes "3,5" and gives the
        // rows 3 and 5.
        std::string list = line.Text("ConditionID");
        std::erase_if(list, [](char c) { return c == '[' || c == ']' || c == ' '; });
        std::vector<SheetLine> choices;
        for (const std::string& ID : Split(list, ','))
            if (const auto* row = conditions_.Find(ID)) choices.push_back({conditions_, *row});
        // Too many choices are reported but still returned, so the caller checks each of them as
        // well.
        if (choices.empty() || std::ssize(choices) > most)
            Report(line, "ConditionID", Format("the dialog needs a choice here, and has room for {0}", most));
        return choices;
    }

    void CheckResult(SheetLine line) {
        // The order matters: -1 means that no result was named and is reported, while a number
        // without a row is passed over by the next test.
        if (line.Number("ResultID") == -1) return Report(line, "ResultID", "nothing would happen: name a result");
        const auto* row = results_.Find(line.Text("ResultID"));
        if (!row) return;
        const SheetLine result{results_, *row};
        if (result.Number("ResultEnumType") > int(ResultType::Coin))
            return Report(result, "ResultEnumType", "a result is 0 (an item), 1 (HP) or 2 (coins)");
        // HP and coins end here, since the two checks below concern only items. An item can fail
        // both of them.
        if (result.Number("ResultEnumType") != int(ResultType::Item)) return;
        if (!CanBeEventReward(result.Number("RAndP")))
            Report(result, "RAndP", "events give only medicine, mushrooms, collectibles, materials and food");
        if (result.Number("RAndPCount") < 1) Report(result, "RAndPCount", "an event has to give at least one");
    }

    void CheckNoItemNeeded(SheetLine choice) {
        // Anything but 0 counts as a demand for an item.
        if (choice.Number("IsNeedItem")) Report(choice, "IsNeedItem", "only an event of type 1 can ask for an item");
    }

    void CheckEvent(SheetLine event) {
        CheckLength(event, "EventName", kLongestName);
        CheckLength(event, "EventContent", kLongestStory);
        // Every case returns, so the report after the switch is reached only by a number that is
        // none of the four types, including the -1 of an unreadable cell.
        switch (RadomEventType(event.Number("EnumEventType"))) {
        case RadomEventType::OnlyButton:
            // This type has no choices, so the result is named in the event's own row.
            return CheckResult(event);
        case RadomEventType::ImageAndButton:
            // With room for just one, the event needs exactly one choice.
            for (const SheetLine choice : CheckChoices(event, 1)) {
                CheckEndsInResult(choice);
                // Both cells are needed: the flag that asks for an item, and the item itself.
                if (!choice.Number("IsNeedItem") || choice.Number("MedicineID") == -1)
                    Report(choice, "MedicineID", "an event of type 1 shows an item: set IsNeedItem and name the item");
            }
            return;
        case RadomEventType::ChooseGroupAndButton:
            for (const SheetLine choice : CheckChoices(event, kMostEventChoices)) {
                CheckEndsInResult(choice);
                CheckNoItemNeeded(choice);
            }
            return;
        case RadomEventType::BranchChoiceGroup:
            return CheckBranches(event);
        }
        Report(event, "EnumEventType", "the types are 0 (a button), 1 (an item), 2 (toggles) and 3 (branches)");
    }

    void CheckEndsInResult(SheetLine choice) {
        // Tests only that the choice doesn't lead on. Whether its result is right is checked by
        // CheckCondition.
        for (const char* column : {"IsRelatedCondition", "IsRelatedEvent"})
            if (choice.Number(column) == 1)
                Report(choice, column, "only the choices of an event of type 3 can lead on");
    }

    void CheckBranches(SheetLine line) {
        // Serves events of type 3 as well as conditions that open further choices. It goes only
        // one level down, because the next level is checked when its own rows come up in CheckAll;
        // conditions that lead back to each other thus can't cause an endless loop.
        for (const SheetLine choice : CheckChoices(line, kMostEventChoices)) CheckNoItemNeeded(choice);
    }

    void CheckCondition(SheetLine choice) {
        CheckLength(choice, "ConditionContent", kLongestChoice);
        // A choice leads to one place only: further choices win over another event, and the result
        // counts if neither flag is 1. ResultID is therefore not checked for a choice that leads
        // on.
        if (choice.Number("IsRelatedCondition") == 1) return CheckBranches(choice);
        if (choice.Number("IsRelatedEvent") != 1) return CheckResult(choice);
        if (choice.Number("RadomEventID") == -1) Report(choice, "RadomEventID", "name the event that this leads to");
    }

    const SourceSheet &events_, &conditions_, &results_;
    engine::Problems& problems_;
};

} // namespace

void CheckEvents(const SourceSheets& sheets, engine::Problems& problems) {
    // The checker keeps references to both arguments and lives only for this call.
    EventChecker(sheets, problems).CheckAll();
}

} // namespace game
