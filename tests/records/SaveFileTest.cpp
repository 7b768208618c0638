/*
 * Takes saved games through their whole way: from a GameProgressData to a record of texts, into
 * the file and back. The tests cover equality after a round trip, a process killed while saving,
 * members that are left out, damaged texts and unreadable files. Saving and loading work on the
 * one installed game, so the tests install what they want to save and look at Instance after
 * loading.
 */
#include "game/core/save/SaveFile.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/net/Cipher.h"
#include "tests/base/TestFolder.h"
#include "tests/records/FullSavedGame.h"

#include <gtest/gtest.h>

#include <climits>
#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace game {
namespace {

// The key, the clock and the installed game are global. The constructor sets up a known state,
// with the clock held so that time stamps can be predicted, and the destructor releases the clock
// and the game for the tests that follow. The folder, being a member, exists before the
// constructor's body runs and outlives the destructor's.
class SaveFileTest : public testing::Test {
protected:
    SaveFileTest() {
        KeyGenerator::SetKey("0123456789abcdef");
        GiveItemRows();
        Clock::Hold(1700000000);
    }
    ~SaveFileTest() override {
        Clock::Release();
        GameProgressData::Install(nullptr);
    }

    TestFolder folder;
};

TEST_F(SaveFileTest, KeepsEverythingOfTheLargestGameAndOfANewOne) {
    // The plus turns the lambda into a plain function pointer, since both elements of the list
    // must have the same type.
    for (auto make : {&FullSavedGame, +[] { return std::make_unique<GameProgressData>(); }}) {
        GameProgressData::Install(make());
        ASSERT_TRUE(SaveToUserSaveFile(7));
        // Install has taken over the first game, so a second one is made to compare with. It gets
        // the held time by hand, because saving stamps the installed game.
        const auto expected = make();
        expected->TimeStamp = 1700000000;

        // Without this, a load that did nothing would pass, as the saved game would still be
        // installed.
        GameProgressData::Install(nullptr);
        ASSERT_TRUE(LoadFromUserSaveFile(7));
        EXPECT_TRUE(EqualFields(*GameProgressData::Instance(), *expected));
    }
    // A save made within the same second as the last must still get a later stamp, so 1700000000
    // becomes 1700000001. INT_MAX stays as it is, since one more would overflow.
    for (const auto [last, next] : {std::pair(1700000000, 1700000001), std::pair(INT_MAX, INT_MAX)}) {
        GameProgressData::Instance()->TimeStamp = last;
        ASSERT_TRUE(SaveToUserSaveFile(7));
        EXPECT_EQ(GameProgressData::Instance()->TimeStamp, next);
    }
    EXPECT_TRUE(Files::Read("Save_7")->starts_with("ENCR"));
    EXPECT_TRUE(UserSaveFileExists(7));
    DeleteUserSaveFile(7);
    EXPECT_FALSE(UserSaveFileExists(7));
    EXPECT_FALSE(LoadFromUserSaveFile(7));
}

// A phone can kill the game whenever it likes.
TEST_F(SaveFileTest, LoadsAfterTheGameWasKilledInAnyMomentOfASave) {
    GameProgressData::Install(FullSavedGame());
    // A complete file must exist before the first child starts, because that child may be killed
    // before it finishes a save of its own.
    ASSERT_TRUE(SaveToUserSaveFile(7));
    for (int moment = 0; moment < 12; ++moment) {
        // The child has its own copy of the installed game and saves without end, so it never
        // returns into the test framework.
        const pid_t child = fork();
        if (child == 0)
            while (true) SaveToUserSaveFile(7);
        // The waits grow from 1 ms to 1000 + 1700 * 11 = 19700 microseconds, so the kills fall at
        // different points of a save. waitpid then makes sure that the child is gone before the
        // file is read.
        usleep(1000 + 1700 * moment);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        EXPECT_TRUE(LoadFromUserSaveFile(7)) << moment;
    }
}

TEST_F(SaveFileTest, ReadsWhatOldGamesAndTheServerLeaveOut) {
    GiveRows<Talent_Talent>({{.ID = 0, .Balancer = {{4}}}, {.ID = 14, .Balancer = {{80}}}});
    const auto record = ToRegisterOrLoginResMessage(GameProgressData());
    // The null keeps its place, so the second role lands in slot 2, and the slots after it stay
    // empty. An absent maxEnergyCnt becomes 4 and the far too large one is cut to 10.
    record->Roles = R"([{"ID":20000,"unknown":[]},null,{"ID":20000,"maxEnergyCnt":2147483647}])";
    // With no talent progress in the record, a slot that has a role gets a new one and a slot
    // without a role stays empty.
    record->TalentProgress = std::nullopt;
    record->PropBarDatas = "[]";
    record->TutorialFlagData = R"({"TF_REFINE":true,"9":true})";
    record->AchievementFlagData = R"({"AchievementCount":{"AF_MAX_FLOOR":3}})";
    record->TaskDatas = "null";
    // The item of kind 23 is read as an empty cell instead of failing the load. The one of kind 12
    // has no name here and takes it from the table row.
    record->StoryBagItems = R"({"grids":[[],[],[null,null,null,{"enumType":23}],
                                       [{"enumType":12,"EquipAttribB":[{"Attribute":14,"Value":1}]}]]})";
    record->MonsterDatas = "";

    const auto game = CreateWithRegisterOrLoginResMessage(record.get());
    ASSERT_TRUE(game);
    ASSERT_EQ(game->Roles.size(), 5u);
    EXPECT_EQ(game->Roles[0]->maxEnergyCnt, 4);
    EXPECT_EQ(game->Roles[2]->maxEnergyCnt, 10);
    EXPECT_EQ(game->Roles[0]->hunger, 80);
    EXPECT_FALSE(game->Roles[4]);
    EXPECT_TRUE(game->TalentProgress[0]);
    EXPECT_FALSE(game->TalentProgress[1]);
    EXPECT_EQ(game->PropBarDatas.size(), 4u);
    EXPECT_TRUE(game->TutorialFlagData[TutorialFlag::TF_LEVELUP]);
    EXPECT_EQ(game->AchievementFlagData.AchievementCount.size(), 14u);
    EXPECT_EQ(game->TaskDatas.CompleteProgress.size(), 14u);
    EXPECT_FALSE(game->StoryBagItems.grids[2][3]);
    const auto piece = std::dynamic_pointer_cast<EquipmentData>(game->StoryBagItems.grids[3][0]);
    ASSERT_TRUE(piece);
    EXPECT_EQ(piece->name, "装备");
    EXPECT_EQ(piece->EquipAttribB.front().Attribute, EquipAttribute::AntiBurn) << "nothing lays a grudge on a player";
}

TEST_F(SaveFileTest, RefusesDamagedTexts) {
    using Reply = RegisterOrLoginResMessage;
    // A pointer to a member lets each case spoil a single text of an otherwise good record. The
    // row of five cells is one too long: the test above reads a row of four.
    const struct {
        std::optional<std::string> Reply::*member;
        std::optional<std::string> text;
    } cases[] = {
        {&Reply::Roles, std::nullopt},
        {&Reply::Roles, "{}"},
        {&Reply::BagItems, "[{"},
        {&Reply::StoryBagItems, R"({"grids":[[{"ID":3}]]})"},
        {&Reply::StoryBagItems, R"({"grids":[[null,null,null,null,null]]})"},
        {&Reply::VisitedRoomIDs, R"(["a"])"},
    };
    for (const auto& c : cases) {
        const auto record = ToRegisterOrLoginResMessage(GameProgressData());
        (*record).*c.member = c.text;
        EXPECT_FALSE(CreateWithRegisterOrLoginResMessage(record.get())) << c.text.value_or("none");
    }
}

// False alone does not tell what happened. A file that cannot be decrypted leaves the installed
// game in place, whereas one that is readable but holds no game leaves none installed. A plain
// text without the ENCR mark still loads.
TEST_F(SaveFileTest, TellsUnreadableFilesFromOthers) {
    GameProgressData::Install(std::make_unique<GameProgressData>());
    const std::string plain = ToJson(*ToRegisterOrLoginResMessage(GameProgressData()));
    const struct {
        std::string content;
        bool loads, leavesOneInstalled;
    } cases[] = {
        {plain, true, true},
        {"ENCR", false, false},
        {"{}", false, false},
        {"ENCRnonsense", false, true},
    };
    for (const auto& c : cases) {
        GameProgressData::Install(std::make_unique<GameProgressData>());
        Files::Write("Save_1", c.content);
        EXPECT_EQ(LoadFromUserSaveFile(1), c.loads) << c.content.substr(0, 20);
        EXPECT_EQ(GameProgressData::Instance() != nullptr, c.leavesOneInstalled) << c.content.substr(0, 20);
    }
}

TEST_F(SaveFileTest, ReadsALoginReplyThatHasAllItNeeds) {
    const std::string whole = ToJson(*ToRegisterOrLoginResMessage(GameProgressData()));
    // Works on a copy and changes the first match. Renaming a key to "x" makes its member missing;
    // a text that does not occur would make replace throw.
    const auto with = [&](const std::string& from, const std::string& to) {
        std::string text = whole;
        return text.replace(text.find(from), from.size(), to);
    };
    const struct {
        std::string text;
        bool isRead;
    } cases[] = {
        {whole, true},
        {"  ", false},
        {"[]", false},
        {with("\"TimeStamp\"", "\"x\""), true},
        {with("\"HaterCoinNum\"", "\"x\""), true},
        {with("\"ViewedHolographicIDs\"", "\"x\""), true},
        {with("\"UserID\":0", "\"UserID\":\"12\""), true},
        {with("\"UserID\"", "\"userid\""), false},
        {with("\"Token\"", "\"x\""), false},
        {with("\"StoryBagItems\"", "\"x\""), false},
        {with("\"VisitedRoomIDs\":\"[]\"", "\"VisitedRoomIDs\":[]"), false},
        {with("\"CoinNum\":0", "\"CoinNum\":1.5"), false},
    };
    for (const auto& c : cases) {
        const auto record = RegisterOrLoginResMessage::DeserializeFromString(c.text);
        EXPECT_EQ(record != nullptr, c.isRead) << c.text.substr(0, 200);
        // ViewedHolographicIDs may be missing and is then an empty list, so later parsing finds
        // valid JSON.
        EXPECT_TRUE(!record || record->ViewedHolographicIDs == "[]");
    }
}

} // namespace
} // namespace game
