/*
 * Checks when a talent node can be awakened, what that costs and what a reset gives back. The
 * fixture replaces the talent table with three small rows and links five nodes, and each case
 * writes levels, points and role level directly into the saved progress before it asks
 * RoleTalents. Status tells what is shown, while Awaken has to check again by itself and change
 * nothing when it refuses.
 */
#include "game/social/TalentTree.h"

#include "tests/items/SavedGame.h"

namespace game {
namespace {

using enum TalentType;
using enum TalentIconStatus;

/// energy0 -- energy1 -- gate -- energy2
class TalentTreeTest : public SavedGameTest {
protected:
    TalentTreeTest() {
        // TalentPointNum holds the price of each level, and Balancer the value at each level from
        // 0 on, so it has one entry more. Energy costs 0, 3, 5 and 8 points and goes from 3 up to
        // 7.
        GiveRows<Talent_Talent>({
            {.ID = int(TT_ENERGY), .TalentPointNum = {{0, 3, 5, 8}}, .Balancer = {{3, 4, 5, 6, 7}}},
            {.ID = int(TT_HUNGRY), .TalentPointNum = {{2}}, .Balancer = {{80, 90}}},
            {.ID = int(TT_LEVEL_LIMIT), .TalentPointNum = {{1}}, .Balancer = {{1, 10}}},
        });
        // Has to follow GiveRows, since the manager takes over the rows that are there at this
        // moment.
        TalentDataManager::Instance().LoadTalentTable();
    }

    RoleData& role = *game.CurrentRole();
    TalentProgressData& progress = *game.FindTalents(0);
    // The order of these members matters: talents needs role and progress, and a node points to
    // the nodes declared before it.
    RoleTalents talents{role, progress};
    // The two numbers are the levels at which the node begins and is full. energy1 takes the
    // talent from 1 to 3 and so has to be awakened twice.
    const TalentNode energy0{TT_ENERGY, 0, 1, {}};
    const TalentNode energy1{TT_ENERGY, 1, 3, {&energy0}};
    const TalentNode gate{TT_LEVEL_LIMIT, 0, 1, {&energy1}};
    const TalentNode energy2{TT_ENERGY, 3, 4, {&gate}};
    const TalentNode looseEnergy{TT_ENERGY, 3, 4, {}};
};

TEST_F(TalentTreeTest, NodesAreAwakenedInOrderAndForTheirPrice) {
    // Energy 2 on energy1 counts as awakened, yet its second level can be bought for 5 points: 9 -
    // 5 = 4. looseEnergy has no prerequisite and looks available at energy 1, but begins at level
    // 3, so Awaken must refuse. An empty pointsAfter stands for a refusal.
    const struct {
        const char* what;
        const TalentNode& node;
        int energy, gateLevel, roleLevel, points;
        TalentIconStatus status;
        std::optional<int> pointsAfter;
    } cases[] = {
        {"the first is free", energy0, 0, 0, 1, 0, TIS_AVAILABLE, 0},
        {"a full one stays full", energy0, 1, 0, 1, 9, TIS_AWAKEN, {}},
        {"its prerequisite is empty", energy1, 0, 0, 1, 9, TIS_UNAVAILABLE, {}},
        {"a point short", energy1, 1, 0, 1, 2, TIS_UNAVAILABLE, {}},
        {"just enough points", energy1, 1, 0, 1, 3, TIS_AVAILABLE, 0},
        {"the second level costs more", energy1, 2, 0, 1, 9, TIS_AWAKEN, 4},
        {"its prerequisite is half full", gate, 2, 0, 10, 9, TIS_UNAVAILABLE, {}},
        {"the role is a level short", gate, 3, 0, 9, 9, TIS_UNAVAILABLE, {}},
        {"the role has the level", gate, 3, 0, 10, 9, TIS_AVAILABLE, 8},
        {"behind the closed gate", energy2, 3, 0, 10, 9, TIS_UNAVAILABLE, {}},
        {"behind the open gate", energy2, 3, 1, 10, 9, TIS_AVAILABLE, 1},
        {"levels can't be skipped", looseEnergy, 1, 0, 10, 9, TIS_AVAILABLE, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        progress.Progress[TT_ENERGY] = c.energy;
        progress.Progress[TT_LEVEL_LIMIT] = c.gateLevel;
        progress.TalentPoints = c.points;
        role.curLevel = c.roleLevel;
        // Read before Awaken, which may raise it.
        const int level = progress.Progress[c.node.Type];

        EXPECT_EQ(talents.Status(c.node), c.status);
        EXPECT_EQ(talents.Awaken(c.node), c.pointsAfter.has_value());
        EXPECT_EQ(progress.TalentPoints, c.pointsAfter.value_or(c.points));
        EXPECT_EQ(progress.Progress[c.node.Type], c.pointsAfter ? level + 1 : level);
    }
}

TEST_F(TalentTreeTest, AResetRefundsWhatWasPaidAndNeverFeedsTheRole) {
    // Energy 3 gives back 0 + 3 + 5 = 8. Energy 2 and one hunger level give 3 + 2 = 5, and hunger
    // falls from 90 to the limit of 80. A level of 999 counts as the four that can be bought, 16
    // points, and -4 as none. A hunger of 10 stays, as a reset is no meal.
    const struct {
        int energy, hungerLevel, hunger;
        int refund, hungerAfter;
    } cases[] = {{0, 0, 50, 0, 50}, {3, 0, 80, 8, 80}, {2, 1, 90, 5, 80}, {999, -4, 10, 16, 10}};
    for (const auto& c : cases) {
        progress.Progress[TT_ENERGY] = c.energy;
        progress.Progress[TT_HUNGRY] = c.hungerLevel;
        // Starts with one point, which shows that the refund is added and doesn't replace the
        // balance.
        progress.TalentPoints = 1;
        role.hunger = c.hunger;
        talents.Reset();
        EXPECT_EQ(progress.TalentPoints, 1 + c.refund);
        EXPECT_EQ(role.hunger, c.hungerAfter);
        EXPECT_EQ(role.maxEnergyCnt, 3);
        EXPECT_FALSE(talents.AnyAwakened());
    }
}

} // namespace
} // namespace game
