/*
 * Plays tour scripts that start from a prepared save, and checks that the adjusted values reach
 * the running game and that two accounts keep separate saves.
 */
#include "tests/core/StartedGame.h"

namespace game {
namespace {

using PreparedSaveTest = StartedGame;

TEST_F(PreparedSaveTest, IsPlayedAsItWasAdjusted) {
    Play(R"(save hall; coins 7; item 60002 3; stored 60002; wear 50001; level 5; hp 9; floor 2; tutorial TF_REFINE off
            expect status = GS_MAZE
            expect floor = 2
            expect coins = 7
            expect item 60002 = 3
            expect stored 60002 = 1
            expect saved BagItems/0/weapon/ID = 50001
            expect level = 5
            expect hp = 9
            expect tutorial TF_REFINE = false
            expect tutorial TF_LEVELUP
            floor 0
            expect status = GS_WAITINGROOM
            expect hp > 9)");
}

TEST_F(PreparedSaveTest, TwoAccountsShareOneServer) {
    Play("save hall; coins 1");
    Restart();
    Play("account 小烛\nsave hall; coins 2\nexpect saved Name = 小烛");
    Restart();
    // The save with 1 coin was made before an account was named. Getting 2 here would mean that
    // the other account's save came back.
    Play("account 阿灯\nlogin\nexpect coins = 1");
}

} // namespace
} // namespace game
