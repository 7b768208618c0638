/*
 * Checks that the files which the compiled tables name exist in the package folder. The checks
 * share ForEachCell, which hands each cell of a column to a callback and reports the text it
 * returns, with the cell's location; an empty text means that all is well. CheckItems goes through
 * the rows itself, because it also needs their IDs. Problems are collected, so one missing file
 * doesn't stop the search for others.
 */
#include "game/compiler/PictureRules.h"

#include "engine/base/Text.h"
#include "engine/compiler/Source.h"
#include "game/compiler/EmptyCells.h"
#include "game/records/Progress.h"

namespace fs = std::filesystem;

namespace game {
namespace {

struct PathColumn {
    std::string_view sheet;
    std::string_view column;
    // Added to the cell's text, since the tables name files without extension.
    std::string_view extension = ".sprite";
};

constexpr PathColumn kPaths[] = {
    {"Equipment_Equipment", "MalePath"},
    {"Equipment_Equipment", "FemalePath"},
    {"Medicine_Medicine", "Path"},
    {"Chip_Chip", "Path"},
    {"Buff_Icon", "Path"},
    {"Illustration_Monster", "Path"},
    {"InAppPurchase_Diamond", "IconPath"},
    {"InAppPurchase_Coin", "IconPath"},
    {"Dialog_Image", "Path"},
    {"Portrait_Portrait", "DialogPath"},
    {"Portrait_Portrait", "MessagePath"},
    {"Player_Player", "ExplorePath", ".template"},
    {"Player_Player", "BattlePath", ".template"},
    {"Monster_Monster", "ExplorePath", ".template"},
    {"Monster_Monster", "BattlePath", ".template"},
    {"Audio_Audio", "Path", ".wav"},
};

class PictureChecker {
public:
    PictureChecker(const SourceSheets& sheets, const fs::path& package, engine::Problems& problems)
        : sheets_(sheets), package_(package), problems_(problems) {}

    void CheckPaths(const PathColumn& path) {
        ForEachCell(path.sheet, path.column, [&](const std::string& name) {
            // "None" is the only text that is not looked up. An empty cell would be, as a file
            // named only by its extension.
            return name == "None" ? "" : FindMissing(name + std::string(path.extension));
        });
    }

    /// Many rows of Item_Item are for things that no map has yet. The template that follows from such a row's ID may
    /// still be missing, but not one that the table names.
    void CheckItems() {
        const SourceSheet& items = sheets_.at("Item_Item");
        // ColumnAt returns -1 for an unknown name, so Item_Item has to keep its column "Path".
        const Column& column = items.columns[items.ColumnAt("Path")];
        for (const SourceSheet::Row& row : items.rows) {
            const std::string& path = items.Cell(row, column.name);
            // Only the text counts: a path that somebody typed, but that equals the default for
            // this ID, is skipped too. The ID has to be a number, or stoi throws.
            if (path == "None" || path == DefaultText(items, column, std::stoi(row.cells[0]), {})) continue;
            if (const std::string problem = FindMissing(path + ".template"); !problem.empty())
                problems_.Add(items.Place(row, column.name) + problem);
        }
    }

    /// A fight shows the opponent's head, which has the name of its figure.
    void CheckHeads() {
        // Only the last part of the path is used: "A/B/Wolf" needs Sprites/Heads/Wolf.sprite.
        ForEachCell("Monster_Monster", "BattlePath", [&](const fs::path& figure) {
            return FindMissing(Format("Sprites/Heads/{0}.sprite", figure.filename().string()));
        });
    }

    void CheckBadges(engine::Source badge) {
        const engine::Source& pictures = badge.At("GoalBadge").At("pictures");
        ForEachCell("Condition_AchievementCondition", "CountType", [&](const std::string& number) {
            // The cell holds the deed as a number, while the badge lists its pictures by the
            // enumerator's name. stoi throws if the cell is no number.
            const std::string deed = EnumName(AchievementFlag(std::stoi(number)));
            return pictures.Find(deed) ? "" : Format("{0} has no picture for {1}", *badge.place.file, deed);
        });
    }

private:
    /// Reports the problems that `check` returns.
    template <class Check> void ForEachCell(std::string_view name, std::string_view column, Check check) {
        // at() throws if there is no sheet of that name.
        const SourceSheet& sheet = sheets_.at(name);
        for (const SourceSheet::Row& row : sheet.rows)
            if (const std::string problem = check(sheet.Cell(row, column)); !problem.empty())
                problems_.Add(sheet.Place(row, column) + problem);
    }

    std::string FindMissing(const std::string& file) const {
        return fs::exists(package_ / file) ? "" : "there is no " + file;
    }

    // The checker keeps references only, so it must not outlive the arguments of CheckPictures.
    const SourceSheets& sheets_;
    const fs::path& package_;
    engine::Problems& problems_;
};

} // namespace

void CheckPictures(const SourceSheets& sheets, const fs::path& content, const fs::path& package,
                   engine::Problems& problems) {
    PictureChecker checker(sheets, package, problems);
    for (const PathColumn& path : kPaths) checker.CheckPaths(path);
    checker.CheckItems();
    checker.CheckHeads();
    checker.CheckBadges(engine::Source::Read(content / "parts/GoalBadge.yaml", "parts/GoalBadge.yaml"));
}

} // namespace game
