/*
 * Runs CheckPictures over the game's own tables, first as they stand, when no problem may be
 * found, and then with one cell spoiled at a time. Each spoiled cell has to give one problem that
 * begins with the cell's place. The old value goes back before the next case, so the cases can't
 * affect each other.
 */
#include "game/compiler/PictureRules.h"

#include "game/compiler/TableCompiler.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

TEST(PictureRules, TellWhatAWindowWouldLeaveEmpty) {
    const auto package = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package";
    engine::Problems none;
    SourceSheets sheets = ReadSheets("content/tables", none);
    // Adds to the same list as ReadSheets, so the next check fails on a reading problem too.
    CheckPictures(sheets, "content", package, none);
    EXPECT_THAT(none.All(), ElementsAre());

    const struct {
        const char *sheet, *column, *cell, *problem;
    } cases[] = {
        {"Medicine_Medicine", "Path", "Sprites/Medicine/Tea", "there is no Sprites/Medicine/Tea.sprite"},
        {"Equipment_Equipment", "FemalePath", "", "there is no .sprite"},
        {"Dialog_Image", "Path", "Sprites/Story/Noon", "there is no Sprites/Story/Noon.sprite"},
        {"Player_Player", "ExplorePath", "Rigs/Nobody", "there is no Rigs/Nobody.template"},
        {"Item_Item", "Path", "Blueprints/Building/Lift", "there is no Blueprints/Building/Lift.template"},
        {"Monster_Monster", "BattlePath", "Blueprints/Prop/AppleFoodProp",
         "there is no Sprites/Heads/AppleFoodProp.sprite"},
        {"Condition_AchievementCondition", "CountType", "9",
         "parts/GoalBadge.yaml has no picture for AF_HOLOGRAPHIC_FRAGMENT_NUM"},
    };
    for (const auto& c : cases) {
        SourceSheet& sheet = sheets.at(c.sheet);
        // A reference into the sheet, so the exchange changes the very tables that CheckPictures
        // gets.
        std::string& cell = sheet.rows[0].cells[sheet.ColumnAt(c.column)];
        const std::string before = std::exchange(cell, c.cell);
        engine::Problems problems;
        CheckPictures(sheets, "content", package, problems);
        EXPECT_THAT(problems.All(), ElementsAre(sheet.Place(sheet.rows[0], c.column) + c.problem));
        cell = before;
    }
}

} // namespace
} // namespace game
