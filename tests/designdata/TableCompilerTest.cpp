/*
 * The first half works on Content, a copy of the tables in which Replace plants one mistake and
 * Problems compiles the result. The second half works on Loading, which writes table files into a
 * package, lets GlobalGameData read them during a few frames, and gathers callbacks and log
 * messages. The loaded sheets are static and outlive a test, so Loading releases them before it
 * starts.
 */
#include "game/compiler/TableCompiler.h"
#include "engine/base/Log.h"
#include "engine/compiler/Source.h"
#include "engine/resources/Resources.h"
#include "engine/scene/World.h"
#include "game/designdata/CBinaryDesignDataReader.h"
#include "game/designdata/GlobalGameData.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>

#include <fstream>

// Compiles and loads the game's own tables, and checks the error messages for tables with a mistake.

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// A copy of the game's tables and texts that a test can modify.
class Content {
public:
    Content() {
        // The files of content/texts land directly in the test folder, beside the new folder
        // "tables". That is why Texts has no folder of its own in its path.
        std::filesystem::copy("content/tables", Tables()), std::filesystem::copy("content/texts", folder_.Path());
    }

    std::filesystem::path Tables() const { return folder_.Path() / "tables"; }
    std::filesystem::path Texts() const { return folder_.Path() / "Localization.csv"; }

    // Changes the first match only. If the content no longer has the text, the assertion fails and
    // names it, but it ends just this method and not the calling test.
    void Replace(const std::string& file, const std::string& from, const std::string& to) const {
        // "Localization" stands for the one text file; other names are sheets.
        const std::filesystem::path path = file == "Localization" ? Texts() : Tables() / (file + ".tsv");
        std::string text = engine::ReadWhole(path);
        const std::size_t at = text.find(from);
        ASSERT_NE(at, text.npos) << file << ": " << from;
        engine::WriteWhole(path, text.replace(at, from.size(), to));
    }

    // Compiles the copy as it is now and drops the compiled file, since only the messages matter.
    std::vector<std::string> Problems() const {
        engine::Problems problems;
        CompileTables(Tables(), Texts(), problems);
        return problems.All();
    }

private:
    TestFolder folder_;
};

TEST(TableCompiler, TellsMistakesWhereTheyAre) {
    const struct {
        const char* file;
        // Tabs and line breaks in the search text pin down a cell. "\n0\t" finds the row whose
        // first cell is 0, and not a 0 somewhere else.
        std::string from, to;
        const char* problem;
    } cases[] = {
        {"Battle_AttackRatio", "\n0\t", "\n1\t", "Battle_AttackRatio.tsv: the row 0 is missing"},
        {"Skill_Skill", "AttackCount", "AtackCount", "Skill_Skill.tsv:1: the sheet has no column \"AtackCount\""},
        {"InAppPurchase_OtherCost", "\t20", "\tzwanzig",
         "InAppPurchase_OtherCost.tsv:2, column D (Price): \"zwanzig\" is no whole number"},
        {"Illustration_Monster", "30001", "39999",
         "Illustration_Monster.tsv:2, column E (MonsterID): \"39999\" is no row"},
        {"Monster_Monster", "60002:0.3,1,1", "60002:3,1,1", "(OptionalDropItem): \"3\" is no chance"},
        {"Monster_Monster", "Fire: Weak", "Fire: Weka", "(ElementCounter): \"Weka\" is neither"},
        {"Monster_Monster", "\t65034|65006\t", "\t65016|65020\t", "it can't bring despair"},
        {"Medicine_Hater", "65008", "65016", "(MedicineID): it can't bring despair"},
        {"Equipment_RefineNewAttr", "\t2:75,3:25", "\t1:75,3:25", "(HatWashAttrTerms): this quality keeps 1"},
        {"Medicine_Medicine", "HPIncrease", "HpIncrease", "\"HpIncrease\" is no name of a buff"},
        {"Medicine_Medicine", "凉的，但是披萨。", "凉的\tSprites/Medicine/BigBloodBottle",
         "item 60000 has this picture too"},
        {"Map_main", "\n0\t", "\n1\t", "Map_main.tsv:6, column A (ID): the ID 1 stands twice"},
        {"Dialog_Dialog", "$DIALOG:L::|", "$DIALOG:L:|",
         "Dialog_Dialog.tsv:2, column D (Dialog): page 2: write DIALOG"},
        {"Dialog_Dialog", ":38004|", ":39999|", "page 1: 39999 is no row of Portrait_Portrait"},
        {"Dialog_Dialog", "IMAGEID:7", "IMAGEID:70", "IMAGEID: has to be followed by a row of Dialog_Image"},
        {"Dialog_Dialog", "[%ROLENAME]", "[%ROLE]", "the placeholders are"},
        {"Dialog_HoloGraphicDialog", "$1|", "$one|", "Dialog_HoloGraphicDialog.tsv:2, column C (Dialog): a page is"},
        {"RadomEvent_RadomEventData", "\n1\t0", "\n1\t4", "RadomEventData.tsv:2, column B (EnumEventType): the types"},
        {"RadomEvent_RadomEventData", "\t3001", "", "(ResultID): nothing would happen"},
        {"RadomEvent_RadomEventData", "[1,2,3]", "[1,2,3,4,5]", "has room for 4"},
        {"RadomEvent_RadomEventData", "[4,5,6]", "[4,17]", "only the choices of an event of type 3 can lead on"},
        {"RadomEvent_RadomEventData", "[4,5,6]", "[4,7]", "only an event of type 1 can ask for an item"},
        {"RadomEvent_RadomEventData", "[7]", "[4]", "set IsNeedItem and name the item"},
        {"Condition_Condition", "[15,16]", "", "the dialog needs a choice here"},
        {"Condition_Condition", "红杯子", "左边那个看起来很可疑的红杯子", "has room for 12 characters"},
        {"Result_ResultData", "还是冰的\t60002", "还是冰的\t61000", "events give only medicine"},
        {"Localization", "TEXT_USE,", "TEXT_UES,", "the text TEXT_USE is missing"},
        {"Localization", "卸下", "使用", "TEXT_TAKEOFF needs a text of its own"},
        {"Localization", "再来一次的价钱：{0}", "再来一次", "Localization.csv:5: the note and the three languages"},
    };
    for (const auto& c : cases) {
        // A fresh copy for each case, so the mistakes don't add up.
        const Content content;
        content.Replace(c.file, c.from, c.to);
        // A single mistake may cause further problems, so it's enough that one message contains
        // the expected part.
        EXPECT_THAT(content.Problems(), testing::Contains(HasSubstr(c.problem))) << c.file;
    }
}

// Has no behaviour. Load needs a component on which it can start the routine.
class Owner : public engine::Component {
public:
    FIELDS(Owner)
};

class Loading : public testing::Test {
protected:
    Loading() {
// DESIGN_SHEETS applies this to each sheet in its list. Rows left by an earlier test could
// otherwise hide that a file wasn't loaded.
#define SHEET(name) name::Release();
        DESIGN_SHEETS(SHEET)
#undef SHEET
        engine::Resources::Open(package_.Path());
        std::filesystem::create_directories(Tables());
        listener_ =
            engine::Log::Feed().Add([this](const engine::LogMessage& message) { logged.push_back(message.text); });
    }
    ~Loading() override {
        // The listener writes to logged, so it has to go before the fixture does.
        engine::Log::Feed().Remove(listener_);
    }

    std::filesystem::path Tables() const {
        return package_.Path() / "common/xls-bytes";
    }

    // Starts Init on a new owner and plays three frames, which the tests count on being enough for
    // it to finish. It can be called again on the same data, to see what a second Init does.
    void Load() {
        world_.Create("owner").Add<Owner>().StartRoutine(data.Init([this] { ++callbacks; }));
        for (int i = 0; i < 3; ++i) world_.Frame(0.02f);
    }

    // Declared before world_ and therefore destroyed after it, so a routine still held by the
    // world doesn't outlive the data and the counter it refers to.
    GlobalGameData data;
    int callbacks = 0;
    std::vector<std::string> logged;

private:
    TestFolder package_;
    engine::World world_;
    engine::ListenerId listener_;
};

TEST_F(Loading, BringsTheTablesOfTheGame) {
    engine::Problems problems;
    const std::string file = CompileTables("content/tables", "content/texts/Localization.csv", problems);
    EXPECT_THAT(problems.All(), ElementsAre());
    engine::WriteWhole(Tables() / "tables", file);
    Load();
    EXPECT_TRUE(data.CheckIsInited());
    EXPECT_EQ(callbacks, 1);
    EXPECT_THAT(logged, ElementsAre());
    EXPECT_EQ(Player_Player20000::GetDataCount(), 31);

    Load();
    // The data is already there, so a second Init doesn't call back again.
    EXPECT_EQ(callbacks, 1);

    // The list of drawn parts, against which the paths worn by men and women are checked.
    const engine::Source drawn = engine::Source::Read("content/figures/Players/parts.yaml", "parts.yaml");
    Equipment_Equipment::Foreach([&drawn](int id, const Equipment_Equipment& row) {
        EXPECT_THAT(row.BasicAttr, Not(HasSubstr("14:"))) << id << " resists the grudge, which no opponent causes";
        for (const std::string& path : {row.MaleAvatarPath, row.FemaleAvatarPath}) {
            const std::vector<std::string> steps = Split(path, '/');
            if (path.empty()) continue;
            // The third part of the path names an entry of parts.yaml and the fourth an entry
            // within it: a/b/c/d looks for c and then for d inside it. A path with fewer parts
            // makes at() throw, which fails the test.
            const engine::Source* kind = drawn.Find(steps.at(2));
            EXPECT_TRUE(kind && kind->Find(steps.at(3))) << id << " is worn as " << path << ", which nobody has drawn";
        }
    });
}

TEST_F(Loading, NamesWhatIsWrong) {
    engine::WriteWhole(Tables() / "1 notes", "not a table");
    // The length is given because the text contains zero bytes; without it the string would end at
    // the first one.
    engine::WriteWhole(Tables() / "2 empty", std::string("DDBL\1\0\0\0\0\0\0\0\0\0", 14));
    Load();
    EXPECT_FALSE(data.CheckIsInited());
    EXPECT_EQ(callbacks, 0);
    // The bad first file doesn't keep the second from being read. That one opens but brings no
    // sheets, so the last message lists the missing ones.
    EXPECT_THAT(logged, ElementsAre(HasSubstr("1 notes"), HasSubstr("Monster_Monster, ")));
    // Problem keeps the last message, not the first.
    EXPECT_EQ(data.Problem(), logged.back());

    logged.clear();
    // Differs from the file above in one byte. Now the file itself is refused, and its own name is
    // reported instead of the missing sheets.
    engine::WriteWhole(Tables() / "2 empty", std::string("DDBL\1\0\0\0\0\0\1\0\0\0", 14));
    // After a failure Init starts over and reads both files again, unlike after a success.
    Load();
    EXPECT_THAT(logged, ElementsAre(HasSubstr("1 notes"), HasSubstr("2 empty")));
    EXPECT_EQ(data.Problem(), logged.back());
}

} // namespace
} // namespace game
