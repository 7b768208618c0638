/*
 * Checks how ChooseMap settles on a map for a floor, with three maps on floor 2. A bounty's map
 * comes first, then that of the player's own dead role, then the next in turn. The choice is
 * written to the current role's mapIdx, from which a saved floor is built again.
 */
#include "game/exploration/scene/floor/MapChoice.h"

#include "engine/base/Random.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/exploration/MapFileNameList.h"
#include "game/net/HaterMessages.h"
#include "game/net/WWWMgr.h"
#include "tests/base/TestFolder.h"
#include "tests/items/SavedGame.h"
#include "tests/net/TestServer.h"

namespace game {

class MapChoice : public SavedGameTest {
protected:
    MapChoice() {
        GiveRows<Map_main>({{.ID = 2, .FileNameList = "a|b|c"}});
        // These belong to a singleton that outlasts a test, so an earlier test's maps and turns
        // would otherwise carry over.
        GlobalVariables::Instance().Maps().Main.clear();
        GlobalVariables::Instance().mapRandomRecord.clear();
        // By default the server offers a bounty on a floor that no test asks for, so it decides
        // nothing.
        Bounty(99, 0);
    }
    ~MapChoice() override { Random::Script({}); }

    /// Adds an accepted bounty on a role that died on that map.
    void Bounty(int floor, int mapIdx) {
        auto task = std::make_shared<HaterTaskInfo>();
        task->RoleInfo.RoleData.curFloor = floor;
        task->RoleInfo.RoleData.mapIdx = mapIdx;
        GetRewardHaterTaskResMessage reply;
        reply.List.push_back(task);
        server.Answer(MsgType::MT_GET_REWARD_HATER_TASK_REQ, reply);
    }

    TestFolder folder;
    TestServer server;
};

TEST_F(MapChoice, GoesBackToWhereSomebodyDied) {
    // Only the first choice needs a draw; the later ones follow from the turn or from a death.
    Random::Script({1});
    EXPECT_EQ(ChooseMap("main", 2, false), "b") << "nobody has";
    EXPECT_EQ(ChooseMap("main", 2, false), "c") << "the next in turn";

    RoleData& dead = game.Roles[1].emplace();
    dead.isAlive = false;
    dead.curFloor = 2;
    dead.mapIdx = 1;
    EXPECT_EQ(ChooseMap("main", 2, false), "b") << "a role of the player's own";
    Bounty(2, 2);
    EXPECT_EQ(ChooseMap("main", 2, false), "c") << "the bounty comes first";
    EXPECT_EQ(game.Roles[0]->mapIdx, 2);
    // Index 7 is past the three maps and -1 is none, so both are passed over and the turn goes on
    // from c around to a.
    Bounty(2, 7);
    dead.mapIdx = -1;
    EXPECT_EQ(ChooseMap("main", 2, false), "a") << "both died on maps that are gone";
    server.Suffer(Fault::ErrorStatus);
    EXPECT_EQ(ChooseMap("main", 2, false), "b") << "the server doesn't answer";
}

TEST_F(MapChoice, BuildsASavedFloorFromItsOwnMap) {
    game.Roles[0]->mapIdx = 1;
    EXPECT_EQ(ChooseMap("main", 2, true), "b");
    // Index 3 is one past the last map, so the name is made from the floor number and the saved
    // index goes back to 0.
    game.Roles[0]->mapIdx = 3;
    EXPECT_EQ(ChooseMap("main", 2, true), "Level2");
    EXPECT_EQ(game.Roles[0]->mapIdx, 0);
}

TEST_F(MapChoice, FindsNoneForAnUnknownFloor) {
    EXPECT_EQ(ChooseMap("main", 11, false), "");
}

} // namespace game
