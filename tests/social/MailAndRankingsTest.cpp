/*
 * Checks gifts that arrive by system message, and the ranking lists. Gifts are handed straight to
 * the notification screen and claimed by a tap, while the test server supplies the answers
 * prepared for each request. A claim first needs room, then the server's word, and only then
 * changes the saved game. The ranking tests cover which line is shown as the player's own and how
 * names from the server are made fit for one line.
 */
#include "game/core/save/SaveFile.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/net/RankingMessages.h"
#include "game/social/Leaderboards.h"
#include "game/social/screens/SystemNotificationUI.h"
#include "tests/core/StartedGame.h"

namespace game {
namespace {

using enum MsgType;

// The first two are money and take no cell by themselves; the others are items that do.
constexpr int kDiamonds = 0, kCoins = 1, kSword = 50001, kWhetstone = 67000;

class MailAndRankingsTest : public StartedGame {
protected:
    static GameProgressData& SavedGame() { return *GameProgressData::Instance(); }

    static void LeaveFreeCells(ItemPlace place, int free) {
        // The first `free` cells are emptied, and each later one gets a sword of its own.
        place.ForEachCell([&](ItemPointer& cell) { cell = free-- > 0 ? nullptr : GenerateBagItemDataWithID(kSword); });
    }

    static void Deliver(std::vector<SystemRewardItem> rewards) {
        const auto info = std::make_shared<SysRewardNotificationInfo>();
        info->List = std::move(rewards);
        UIManager::Inst().systemNotificationUI->LoadData({{7, "<color=red>{0}", info}});
    }
};

TEST_F(MailAndRankingsTest, AGiftIsClaimedOnlyIfAllOfItFindsRoom) {
    Play("save hall\ntap ButtonSystemMessage\npass 0.3");
    // One prepared answer serves all cases, so a missing request can only come from the check for
    // room.
    server.Answer(MT_SET_SYSTEM_MESSAGE_SENT_STATUS_REQ, BaseResMessage());
    const SystemRewardItem coin{kCoins, 1};
    const struct {
        std::vector<SystemRewardItem> rewards;
        int freeInBag, freeInStorage;
        std::string tip;
        int coins;
    } cases[] = {
        {{coin, {kDiamonds, 1}}, 0, 0, "", 1},
        {{coin, {kSword, 3}}, 3, 9, "背包空间不足，请至少留出4个空位", 0},
        {{coin, {kWhetstone, 100}}, 9, 2, "存储箱空间不足，请至少留出3个空位", 0},
        {{coin, coin, coin, coin, {kSword, 1}}, 4, 9, "背包空间不足，请至少留出5个空位", 0},
        {{coin, coin, coin, coin, coin, {kSword, 1}}, 6, 6, "", 5},
        {{coin, {kCoins, -50}, {-3, 1}, {99999, 1}}, 9, 9, "", 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(ToJson(c.rewards));
        SavedGame().CoinNum = 0;
        LeaveFreeCells(Inventory().Bag(), c.freeInBag);
        LeaveFreeCells(Inventory().Storage(), c.freeInStorage);
        Deliver(c.rewards);
        // Forgets earlier requests, so that the check below sees just the one sent by this tap.
        server.TakeLastRequest();
        Play("tap Messages/GetButton");
        Play(c.tip.empty() ? "expect gone Messages/GetButton" : "expect text Panel_Tip = " + c.tip);
        // A gift without room is refused before the server hears of it, so it can still be claimed
        // later.
        EXPECT_EQ(server.TakeLastRequest() == MT_SET_SYSTEM_MESSAGE_SENT_STATUS_REQ, c.tip.empty());
        EXPECT_EQ(SavedGame().CoinNum, c.coins);
    }
}

TEST_F(MailAndRankingsTest, AGiftIsPaidWhenTheServerConfirmsItAndIsThenOnTheDisk) {
    Play("save hall; coins 0\ntap ButtonSystemMessage\npass 0.3");
    Deliver({{kCoins, 30}});
    // No answer has been prepared yet, so the claim fails, pays nothing and leaves the button for
    // a second try.
    Play("tap Messages/GetButton\nexpect coins = 0\nexpect shown Panel_Tip");

    server.Answer(MT_SET_SYSTEM_MESSAGE_SENT_STATUS_REQ, BaseResMessage());
    Play("tap Messages/GetButton");
    EXPECT_EQ(LoadRegisterOrLoginResMessageFromUserSaveFile(SavedGame().UserID)->CoinNum, 30);
}

TEST_F(MailAndRankingsTest, TheOwnLineIsTheFirstWithThePlayersNameOrElseTheBestRole) {
    Play("save hall; set Roles/0/battlePower 12; role 1 DEFENDER MALE; set Roles/1/battlePower 7");
    GetPlayerBattlePowerRankingListResMessage reply;
    // Prepares the answer anew on each call, because `reply` grows in between.
    const auto ownLine = [&] {
        server.Answer(MT_GET_PLAYER_BATTLEPOWER_RANKING_LIST_REQ, reply);
        return FetchRanking(RankType::BattlePower, SavedGame())->own;
    };
    SavedGame().FindRole(1)->battlePower = 7;
    reply.List = {{1, std::nullopt, 9000}, {2, "阿灯 ", 2000}};
    // The name with a space at its end is not the player's, so the player counts as unlisted. The
    // line then shows the stronger role, 12 rather than 7.
    EXPECT_EQ(ownLine(), (RankingLine{"100+", "阿灯", "12", ""}));
    reply.List.push_back({3, "阿灯", 1500.5f});
    reply.List.push_back({4, "阿灯", 1500});
    // Two lines bear the name now, and the first gives the rank and the score.
    EXPECT_EQ(ownLine(), (RankingLine{"3", "阿灯", "1500.5", ""}));
}

TEST_F(MailAndRankingsTest, NamesStayOnTheirLineAndEmptyEntriesAreLeftOut) {
    Play("save hall");
    GetFloorRankingListResMessage reply;
    // The name holds a line break, marks that could be taken for formatting, and far more text
    // than fits. The break becomes a space, the marks are shown as they are, and the end is cut
    // off with "…". The entry without a name gets no row.
    reply.List = {{1, "a\n{0}<b>" + std::string(5000, 'x'), 3}, {2, std::nullopt, 2}};
    server.Answer(MT_GET_FLOOR_RANKING_LIST_REQ, reply);
    Play(R"(tap ButtonIntegrated
            pass 0.3
            tap RankTog
            wait FloorPage/List/Row:1
            expect gone FloorPage/List/Row:2
            expect text FloorPage/List/Row:1/Name = a {0}<b>xxxxxxxx…)");
}

} // namespace
} // namespace game
