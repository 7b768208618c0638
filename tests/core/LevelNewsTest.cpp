/*
 * Runs TakeBackRoles on a saved game with one bounty notification at a time, and checks the coins,
 * the role's hat and the notices that are left to show.
 */
#include "game/core/scene/LevelNews.h"

#include "game/net/NotificationMgr.h"
#include "tests/items/SavedGame.h"

namespace game {
namespace {

using LevelNewsTest = SavedGameTest;

TEST_F(LevelNewsTest, ABeatenBountyBringsTheRoleBackAndPays) {
    NotificationMgr::Instance().Notifications.clear();
    // Only a dead role in a filled slot is brought back, losing its hat and earning 100 coins,
    // even if the notification is marked as sent.
    const struct {
        int roleIdx;
        bool wasAlive, losesThings;
        int coins;
        bool isRepeated = false;
    } cases[] = {{0, false, true, 100}, {0, true, false, 0},         {1, false, false, 0},
                 {-1, false, false, 0}, {0, false, true, 100, true}, {0, true, false, 0, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.roleIdx);
        game.CoinNum = 0;
        game.Roles[0]->isAlive = c.wasAlive;
        game.BagItems[0]->hat = std::make_shared<HatData>();
        RewardHaterFinishedNotificationInfo info;
        info.RoleIdx = c.roleIdx;
        info.Coin = 100;
        game.NotificationDatas = {{.Info = ToJson(info), .Sent = c.isRepeated}, {.Info = "{}"}};
        TakeBackRoles(game);
        EXPECT_EQ(game.CoinNum, c.coins);
        EXPECT_EQ(!game.BagItems[0]->hat, c.losesThings);
    }
    // Two of the six cases pay, hence two notices. The exchange also empties the shared list for
    // later tests.
    EXPECT_EQ(std::exchange(NotificationMgr::Instance().Notifications, {}).size(), 2u);
}

} // namespace
} // namespace game
