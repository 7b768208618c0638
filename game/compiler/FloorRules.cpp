/*
 * Checks the source rows behind the things on a floor and adds what it finds wrong, with its
 * place, to the shared problem list. CheckFloors makes one short-lived FloorChecker, whose
 * CheckAll sends the rows of each sheet through the check that belongs to it. The checks deal with
 * what several values mean together, such as a sum of chances or a page of a script. They only
 * read the sheets and carry on after a problem, so one run can report many.
 */
#include "game/compiler/FloorRules.h"

#include "engine/base/Text.h"
#include "game/exploration/StoryScript.h"
#include "game/records/Vocabulary.h"

#include <algorithm>

namespace game {
namespace {

// Holds references only, so the sheets and the problem list must outlive it.
class FloorChecker {
public:
    FloorChecker(const SourceSheets& sheets, engine::Problems& problems) : sheets_(sheets), problems_(problems) {}

    void CheckAll() {
        ForEachRow("Item_Item", &FloorChecker::CheckThing);
        for (const char* box : {"Item_Box42000", "Item_Box42001", "Item_Box42002", "Item_Box42003", "Item_Box42005"})
            ForEachRow(box, &FloorChecker::CheckBox);
        ForEachRow("Monster_Monster", &FloorChecker::CheckDrops);
        ForEachRow("Dialog_Dialog", &FloorChecker::CheckScript);
        ForEachRow("Dialog_HoloGraphicDialog", &FloorChecker::CheckHologram);
    }

private:
    using Row = SourceSheet::Row;

    void ForEachRow(std::string_view name, void (FloorChecker::*check)(const SourceSheet& sheet, const Row& row)) {
        const SourceSheet& sheet = sheets_.at(name);
        for (const Row& row : sheet.rows) (this->*check)(sheet, row);
    }

    void Report(const SourceSheet& sheet, const Row& row, std::string_view column, std::string_view problem) {
        problems_.Add(sheet.Place(row, column) + std::string(problem));
    }

    void CheckThing(const SourceSheet& things, const Row& row) {
        // An ID that is no number is looked up as 0.
        const auto kind = GetEnumTypeByID(ParseNumber<int>(row.cells[0]).value_or(0));
        if (!kind) return Report(things, row, "ID", "the vocabulary has no such thing");
        const auto needs = [&](std::string_view column, std::string_view sheet) {
            const std::string& key = things.Cell(row, column);
            if (!sheets_.at(sheet).Find(key))
                Report(things, row, column, Format("\"{0}\" is no row of {1}", key, sheet));
        };
        // These two categories need their row in any case: even a "0" is looked up. For all other
        // things a "0" in DialogID means no dialog and is skipped.
        if (kind->category == EnumType::LeadBuilding) return needs("DialogID", "Dialog_LeadDialog");
        if (kind->category == EnumType::RadomEventBuilding) return needs("RadomEventID", "RadomEvent_RadomEventData");
        if (things.Cell(row, "DialogID") != "0") needs("DialogID", "Dialog_Dialog");
    }

    void CheckBox(const SourceSheet& box, const Row& row) {
        // Items and percentages alternate, so the chances stand at the odd places: "5,30,6,80"
        // gives 30 + 80 = 110 and is reported. A sum below 100 passes, as does an empty cell.
        const std::vector<std::string> loot = Split(box.Cell(row, "ItemRate"), ',');
        int percent = 0;
        for (std::size_t i = 1; i < loot.size(); i += 2) percent += std::atoi(loot[i].c_str());
        if (percent > 100) Report(box, row, "ItemRate", Format("the chances add up to {0}%", percent));
    }

    void CheckDrops(const SourceSheet& monsters, const Row& row) {
        // atof starts behind the colon and stops at the comma, so "7:0.5,1,3|8:0.6,1,1" adds up to
        // 1.1 and is reported.
        double chance = 0;
        for (const std::string& drop : Split(monsters.Cell(row, "OptionalDropItem"), '|'))
            if (const std::size_t colon = drop.find(':'); colon != drop.npos)
                chance += std::atof(drop.c_str() + colon + 1);
        // Fractions such as 0.1 aren't exact in binary, so chances meant to total 1 can come out
        // slightly higher. The margin lets them pass.
        if (chance > 1.0001) Report(monsters, row, "OptionalDropItem", Format("the chances add up to {0}", chance));
    }

    void CheckScript(const SourceSheet& scripts, const Row& row) {
        // Pages count from 1 in the message. FindMistake stops at the first mistake of a page, but
        // the later pages are still read.
        int number = 0;
        for (const std::string& page : Split(scripts.Cell(row, "Dialog"), Story_LR_Seperator)) {
            ++number;
            if (const std::string mistake = FindMistake(page); !mistake.empty())
                Report(scripts, row, "Dialog", Format("page {0}: {1}", number, mistake));
        }
    }

    /// Reads a page of a story script as the game does. Returns an empty text if all of it can be shown.
    std::string FindMistake(const std::string& text) const {
        const std::optional<StoryPage> page = ReadStoryPage(text, {});
        if (!page) return "write DIALOG:side:name:portrait|line|... or MESSAGE:name:portrait|line|...";
        // A portrait ID of 0 isn't looked up, so a page can do without a portrait.
        if (page->portraitID && !sheets_.at("Portrait_Portrait").Find(ToText(page->portraitID)))
            return Format("{0} is no row of Portrait_Portrait", page->portraitID);
        for (const std::string& line : page->lines) {
            // This looks at the lines that ReadStoryPage returned, not at the raw cell; any "[%"
            // still in them is reported, whatever follows it.
            if (line.find("[%") != line.npos) return "the placeholders are [%PLAYERNAME] and [%ROLENAME]";
            // Plain text is done here. The kind of page is tested before the image, so a picture
            // on a MESSAGE page is refused even if its row exists.
            if (!IsPictureLine(line) && !IsFullscreenLine(line)) continue;
            if (page->kind == StoryPage::Kind::Message) return "only a DIALOG page can show a picture";
            if (!sheets_.at("Dialog_Image").Find(ToText(PictureOf(line))))
                return "IMAGEID: has to be followed by a row of Dialog_Image";
        }
        return "";
    }

    // ReadConversation judges the whole cell at once, so unlike in CheckScript the problem names
    // no page.
    void CheckHologram(const SourceSheet& scripts, const Row& row) {
        if (!ReadConversation(scripts.Cell(row, "Dialog")))
            Report(scripts, row, "Dialog", "a page is speaker|line|..., with the speakers counted from 0");
    }

    const SourceSheets& sheets_;
    engine::Problems& problems_;
};

} // namespace

void CheckFloors(const SourceSheets& sheets, engine::Problems& problems) {
    FloorChecker(sheets, problems).CheckAll();
}

} // namespace game
