/*
 * Checks the figures of a role: the sum of worn pieces and suit bonuses, battle power, the highest
 * HP, damage, and the state after a revival. The equipment total feeds the others, either as a
 * table of attributes or as the extra HP on top of the player's own. HP values are held as int
 * while bonuses are float, so many cases sit where rounding or clamping decides.
 */
#include "game/items/RoleStats.h"

#include "tests/items/SavedGame.h"

namespace game {
namespace {

using enum EquipAttribute;

class RoleStatsTest : public SavedGameTest {
protected:
    RoleStatsTest() {
        // The bonuses of suit 1 are powers of ten, so a sum shows which steps were counted: five
        // pieces give 111. In suit 2 only the first step is usable, and the unreadable, unknown
        // and empty ones must add nothing.
        GiveRows<Equipment_Suit>({
            {.ID = 1, .SuitAdd2 = "1:1", .SuitAdd3 = "1:10", .SuitAdd5 = "1:100", .SuitAdd7 = "1:1000"},
            {.ID = 2, .SuitAdd2 = "3:-5", .SuitAdd3 = "oops", .SuitAdd5 = "99:1", .SuitAdd7 = ""},
        });
    }
};

TEST_F(RoleStatsTest, AddsUpPiecesAndTheSuitsThatTheyComplete) {
    // Each piece brings 5 - 3 = 2 HP. Two pieces of each suit make 8, less 5 for the second suit,
    // so 3.
    const struct {
        int ofSuit1, ofSuit2;
        float attack, hp;
    } cases[] = {
        {0, 0, 0, 0},    {1, 0, 0, 2},     {2, 0, 1, 4},     {3, 0, 11, 6}, {4, 0, 11, 8}, {5, 0, 111, 10},
        {6, 0, 111, 12}, {7, 0, 1111, 14}, {8, 0, 1111, 16}, {2, 2, 1, 3},  {2, 5, 1, 9},
    };
    for (const auto& c : cases) {
        WornItems worn;
        for (int i = 0; i < c.ofSuit1 + c.ofSuit2; ++i) {
            worn[i] = std::make_shared<EquipmentData>();
            worn[i]->SuitID = i < c.ofSuit1 ? 1 : 2;
            worn[i]->EquipAttribB = {{HP, 5}};
            worn[i]->EquipAttribA = {{HP, -3}};
        }
        const EquipmentTotal total = GetEquipAttributes(worn);
        // All attributes are present even when nothing is worn, so at() does not throw for one
        // that no piece has.
        EXPECT_EQ(total.size(), 14u);
        EXPECT_EQ(total.at(Attack), c.attack) << c.ofSuit1 << ' ' << c.ofSuit2;
        EXPECT_EQ(total.at(HP), c.hp) << c.ofSuit1 << ' ' << c.ofSuit2;
    }
}

TEST_F(RoleStatsTest, WeighsBattlePower) {
    PlayerInfo base;
    base.attack = 10;
    base.armor = 5;
    base.HP = 100;
    EquipmentTotal total = GetEquipAttributes(WornItems());
    EXPECT_EQ(BattlePower(base, total), 16);
    // These two carry no weight in battle power, unlike the HP below.
    total[BattleSpeed] = total[AntiBurn] = 1000;
    EXPECT_EQ(BattlePower(base, total), 16);
    total[HP] = 100;
    EXPECT_EQ(BattlePower(base, total), 23);
}

TEST_F(RoleStatsTest, EquipmentCapsTheHPAndNeverHeals) {
    constexpr int kMost = std::numeric_limits<int>::max();
    const struct {
        // With 100 HP and 20 worn the top is 120: 150 is cut down to it, while 50 stays 50. A
        // negative top leaves 0, not less. The last case would overflow int, and the largest int
        // as a float is already rounded beyond the range, so the sum must be clamped before it is
        // converted.
        int before, worn, after, most;
    } cases[] = {{150, 20, 120, 120}, {50, 20, 50, 120}, {50, -200, 0, -100}, {50, kMost, 50, kMost}};
    for (const auto& c : cases) {
        PlayerInfo player;
        player.HP = 100;
        player.curHP = c.before;
        ApplyEquipment(player, {{HP, float(c.worn)}});
        EXPECT_EQ(player.curHP, c.after);
        EXPECT_EQ(MaxHP(player), c.most);
    }
}

TEST_F(RoleStatsTest, HurtKillsWhenNoWholePointIsLeft) {
    // The 20 passed below raises the top to 120. Damage of 4.5 leaves half a point of 5, which
    // counts as dead, and a negative value heals, 99 + 50 being cut to 120.
    const struct {
        int before;
        float value;
        int after;
        bool dies;
    } cases[] = {{50, 10, 40, false}, {5, 10, 0, true}, {5, 4.5f, 0, true}, {5, 4, 1, false}, {99, -50, 120, false}};
    for (const auto& c : cases) {
        PlayerInfo player;
        player.HP = 100;
        player.curHP = c.before;
        EXPECT_EQ(HurtPlayer(player, c.value, 20), c.dies);
        EXPECT_EQ(player.curHP, c.after);
    }
}

TEST_F(RoleStatsTest, RevivesInTheHall) {
    GiveRows<Player_Player>({{.ID = 20000}});
    Player_Player20000 level;
    // The row of the level is found by curLevel 3, and its 120.9 HP count as 120.
    level.ID = 3;
    level.HP = 120.9f;
    GiveRows<Player_Player20000>({level});
    RoleData& role = *game.CurrentRole();
    role.isAlive = false;
    role.curFloor = 7;
    role.maxFloor = 9;
    role.curLevel = 3;
    role.mapIdx = 2;
    game.TalentProgress[0]->Progress[TalentType::TT_HUNGRY] = 1;
    game.BagItems[0]->ring = std::make_shared<RingData>();
    game.BagItems[0]->ring->EquipAttribB = {{HP, 30}};

    Revive(0);
    EXPECT_TRUE(role.isAlive);
    EXPECT_EQ(role.curFloor, 0);
    EXPECT_EQ(role.maxFloor, 9);
    EXPECT_EQ(role.mapIdx, 0);
    // The 30 HP of the ring are still counted, 120 + 30, although the same call takes the ring
    // away.
    EXPECT_EQ(role.curHP, 150);
    // Level 1 of the talent picks the second of the fixture's values, 80 and 90.
    EXPECT_EQ(role.hunger, 90);
    EXPECT_FALSE(game.BagItems[0]->ring);
}

} // namespace
} // namespace game
