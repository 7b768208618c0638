/*
 * Checks the battle's arithmetic and choices against numbers worked out beforehand, from hit rates
 * and damage to skill trees, buff countdowns, the opponent's action and the rewards. Some tests
 * fill a BattleEnvironment by hand and call one function; the later ones drive a whole Duel, which
 * takes its rows and stats before Start. Random::Script replaces chance with a fixed list, so
 * these tests also pin down the order in which the rules draw, and a list must be set just before
 * the step that uses it. Tables of cases run through a loop, and the failure message names the
 * case.
 */
#include "game/battle/Buffs.h"
#include "game/battle/Skills.h"
#include "tests/battle/rules/Duel.h"

namespace game {
namespace {

using enum HurtType;
using testing::ElementsAre;

// The triples depend on a level. CriticalTimeParam, for one, gives 100 + 10 * 10 = 200 at level
// 10, so 200 critical times make 200 / (200 + 200) = 0.5, and its third number, 1.5, lifts that to
// a factor of 2.
const BattleConstants kConstants{.InjuryFreeParam = {100, 10, 0},
                                 .PenetrationParam = {80, 20, 0},
                                 .PenetrationFactorParam = {2, 0, 0},
                                 .CriticalParam = {50, 5, 0},
                                 .AntiCriticalParam = {60, 4, 0},
                                 .CriticalTimeParam = {100, 10, 1.5f},
                                 .BasicAttack = 1.2f,
                                 .NormalAttack = 1,
                                 .RightShield = 0.3f,
                                 .WrongSheild = 1.5f,
                                 .BeatBack = 0.8f};

// The expected values were worked out by hand. The two levels differ, so using the wrong side's level fails.
TEST(CombatNumbers, RatesUseTheRightSidesLevel) {
    BattleEnvironment player, opponent;
    player.CurrentAttack = 100, player.CurrentArmor = 40, player.CurrentCritical = 100, player.CurrentAntiCritical = 25;
    player.CurrentCriticalTimes = 200, player.CurrentArmorPenetration = 280;
    opponent.CurrentAttack = 50, opponent.CurrentArmor = 520, opponent.CurrentCritical = 25;
    opponent.CurrentAntiCritical = 80, opponent.CurrentCriticalTimes = 50, opponent.CurrentArmorPenetration = 60;
    opponent.MonsterLevel = 10;
    UpdateRates(player, 5, opponent, kConstants);

    // The opponent's penetration is weighed at the player's level: 60 / (60 + 80 + 20 * 5) = 0.25,
    // which takes 10 of the 40 armour.
    EXPECT_FLOAT_EQ(player.RealArmor, 30) << "thin armour lies wholly within reach";
    // The player's penetration is 280 / (280 + 80 + 20 * 10) = 0.5 at the opponent's level. Half
    // of the 400 within reach is 200, which leaves 320.
    EXPECT_FLOAT_EQ(opponent.RealArmor, 320) << "only 400 of the 520 do";
    // The attack part uses the target's level, 100 / (100 + 50 + 5 * 10) = 0.5, and the defence
    // part the attacker's, 80 / (80 + 60 + 4 * 5) = 0.5. The defence takes its share of the attack
    // part: 0.5 * (1 - 0.5) = 0.25.
    EXPECT_FLOAT_EQ(player.CurrentRealCriticalRate, 0.25f);
    // The same with the sides swapped: 25 / (25 + 50 + 5 * 5) = 0.25 and 25 / (25 + 60 + 4 * 10) =
    // 0.2, so 0.25 * 0.8 = 0.2.
    EXPECT_FLOAT_EQ(opponent.CurrentRealCriticalRate, 0.2f);
    EXPECT_FLOAT_EQ(player.CriticalTimeRate, 2);
    EXPECT_FLOAT_EQ(opponent.CriticalTimeRate, 1.75f);
    EXPECT_NEAR(player.SingleExpectAttack, 42.2872, 1e-4);
    EXPECT_NEAR(opponent.SingleExpectAttack, 53, 1e-4);
}

// The rate itself still belongs to the critical draws. Both draws go through the same side, so the
// second also shows that an ordinary hit sets the factor back to 1 instead of keeping the 2 of the
// hit before.
TEST(CombatNumbers, ADrawEqualToTheRateIsCritical) {
    BattleEnvironment side;
    side.CurrentRealCriticalRate = 0.25f;
    side.CriticalTimeRate = 2;
    for (const auto& [draw, factor] : {std::pair(0.25, 2.0f), {0.2501, 1.0f}}) {
        Random::Script({draw});
        CalculateCritical(side);
        EXPECT_EQ(side.RealCriticalTime, factor);
    }
}

// All shares start from 100 * 1.5 = 150, the expected attack times the critical factor. A hit of
// this skill gets 67.5 of it, and a shield scales whichever of the two applies: 150 * 0.3 = 45,
// but 67.5 * 0.3 = 20.25. A beat back is 150 * 0.8 = 120 even during a skill, so the skill's share
// must not touch it.
TEST(CombatNumbers, EachKindOfHitHasItsShare) {
    const struct {
        HurtType type;
        bool isSkill;
        float hurt;
    } cases[] = {{HT_NORMAL, false, 150},        {HT_SKILL, true, 67.5f},      {HT_RIGHTSHIELD, false, 45},
                 {HT_RIGHTSHIELD, true, 20.25f}, {HT_WRONGSHIELD, false, 225}, {HT_WRONGSHIELD, true, 101.25f},
                 {HT_BEATBACK, true, 120}};
    BattleEnvironment attacker;
    attacker.SingleExpectAttack = 100, attacker.RealCriticalTime = 1.5f, attacker.SkillComboCnt = 3,
    attacker.AttackCntOfAnim = 2;
    for (const auto& c : cases) {
        attacker.IsComboAttack = c.isSkill;
        EXPECT_FLOAT_EQ(BaseHurt(attacker, c.type, kConstants), c.hurt) << int(c.type);
    }
}

// A punch is a mistake up to and including 10 + 0.25 = 10.25, a shield after that, and a beat back
// from 11 - 0.125 = 10.875 on. A kick is a mistake at both moments tried here, even where a punch
// would beat back.
TEST(CombatNumbers, TheMomentOfTheKeyDecidesBetweenMistakeShieldAndBeatBack) {
    BattleEnvironment opponent;
    // These fractions are exact in binary, so the cases can stand right on a bound without
    // rounding deciding the outcome.
    opponent.DeltaTimeBeatback1 = 0.125f, opponent.DeltaTimeBeatback2 = 0.25f;
    opponent.monsterShineTick = 10, opponent.monsterFirstAttackTick = 11;
    const std::tuple<KeyType, float, HurtType> cases[] = {
        {kPunch, 9.5f, HT_WRONGSHIELD},   {kPunch, 10.25f, HT_WRONGSHIELD}, {kPunch, 10.26f, HT_RIGHTSHIELD},
        {kPunch, 10.87f, HT_RIGHTSHIELD}, {kPunch, 10.875f, HT_BEATBACK},   {kPunch, 11, HT_BEATBACK},
        {kKick, 10.5f, HT_WRONGSHIELD},   {kKick, 11, HT_WRONGSHIELD}};
    for (const auto& [key, moment, outcome] : cases) EXPECT_EQ(JudgeAnswer(opponent, key, moment), outcome) << moment;
}

// A speed of 50 fills half a bar in a second, so after 1.5 and 0.5 seconds both bars would be full
// at once. The player is served first.
TEST(TimeBar, ThePlayerWinsATieAndTheOtherBarKeepsItsValue) {
    TimeBar bar;
    for (BattleRoleType side : {BattleRoleType::Player, BattleRoleType::Monster}) bar.SetSpeed(side, 50);
    bar.ResumeTiming();
    EXPECT_EQ(bar.Advance(1.5f), std::nullopt);
    EXPECT_EQ(bar.Advance(0.5f), BattleRoleType::Player);
    // The bar stands still after it has named a side, however much time passes, until
    // ResumeTiming.
    EXPECT_EQ(bar.Advance(9), std::nullopt);
    // The monster keeps the 0.75 of the first 1.5 seconds: the step that filled the player's bar
    // did not move this one.
    EXPECT_EQ(bar.Value(BattleRoleType::Monster), 0.75f);
    bar.Empty(BattleRoleType::Player);
    bar.ResumeTiming();
    // Half a second adds the missing 0.25, while the emptied bar of the player has only reached
    // 0.25.
    EXPECT_EQ(bar.Advance(0.5f), BattleRoleType::Monster);
}

// Builds a tree from a weapon's skills and walks it with four fixed keys. A skill counts as
// completed at the key that ends its list, even when a longer skill goes on from there: punch,
// kick completes skill 1 and one more punch completes skill 2.
TEST(SkillTree, HoldsTheUnlockedSkillsThatFitWeaponAndEnergy) {
    GiveRows<Skill_Skill>({{.ID = 1, .KeyList = {{0, 1}}},
                           {.ID = 2, .KeyList = {{0, 1, 0}}},
                           {.ID = 3, .KeyList = {{0, 1}}},
                           {.ID = 4, .KeyList = {{0}}, .AvatarWeaponType = 1}});
    const struct {
        const char* what;
        std::vector<SkillInfo> skills;
        Quality quality;
        int energy;
        /// The skill completed by each key of punch, kick, punch, kick.
        std::vector<int> reached;
    } cases[] = {
        {"two skills share their start", {{1}, {2}}, Quality::Q_YELLOW, 9, {0, 1, 2, 0}},
        {"white unlocks one", {{1}, {2}}, Quality::Q_WHITE, 9, {0, 1, 0, 0}},
        {"the later of two equal ones holds", {{1}, {3}}, Quality::Q_ORANGE, 9, {0, 3, 0, 0}},
        {"another family and a missing row", {{4}, {99}, {2}}, Quality::Q_BLUE, 9, {0, 0, 2, 0}},
        {"too long for the energy", {{1}, {2}}, Quality::Q_YELLOW, 2, {0, 1, 0, 0}},
    };
    for (const auto& c : cases) {
        WeaponData weapon;
        weapon.Skills = c.skills;
        weapon.Q = c.quality;
        BattleEnvironment side;
        side.SkillRoot = SelectHaterSkillsAndBuildHaterSkillTree(&weapon, c.energy);
        // The current node is a bare pointer into the tree that SkillRoot owns, so it must be set
        // after the new root is in place.
        side.CurrentSkillNode = side.SkillRoot.get();
        std::vector<int> reached;
        for (KeyType key : {kPunch, kKick, kPunch, kKick}) {
            const SkillTreeNodeData* skill = AdvanceCurrentSkillNode(side, key);
            reached.push_back(skill ? skill->skillID : 0);
        }
        EXPECT_EQ(reached, c.reached) << c.what;
    }
}

// A buff counts down only in the rounds its CountOnTurn names, and is then listed in
// BuffIdxToClear once nothing is left. A duration that is already 0 or -1 is listed without
// falling further, but a PlayerAttack buff at 0 is not.
TEST(BuffCountdown, CountsInTheRoundsThatTheBuffNames) {
    using enum CountOnTurnType;
    const struct {
        CountOnTurnType counts;
        int duration;
        bool isOwnRound;
        int left;
        bool runsOut;
    } cases[] = {{SELF, 3, true, 2, false},  {SELF, 1, false, 1, false}, {ENEMY, 1, true, 1, false},
                 {ENEMY, 1, false, 0, true}, {BOTH, 2, true, 1, false},  {BOTH, 1, false, 0, true},
                 {SELF, 0, true, 0, true},   {SELF, -1, true, -1, true}, {PlayerAttack, 0, true, 0, false}};
    for (const auto& c : cases) {
        BattleEnvironment side;
        BuffInfo& buff = Duel::Lay(side, BuffInfoName::Burn, c.duration);
        buff.CountOnTurn = c.counts;
        CountBuffsDown(side, c.isOwnRound);
        // The index of the case is printed, as these cases have no names.
        EXPECT_EQ(buff.Duration, c.left) << &c - cases;
        EXPECT_EQ(!side.BuffIdxToClear.empty(), c.runsOut) << &c - cases;
    }
}

// The result is ordered by bound, not by place in the text. Of the two sections at 0.25 the one
// with 10 stays, because it comes first. Text before a bracket does no harm, but a section without
// brackets or with letters for numbers is dropped, and a text without sections gives an empty
// result.
TEST(BloodSections, KeepTheFirstOfEachBoundAndSkipMalformedOnes) {
    EXPECT_THAT(ParseBloodSections("tag[0.5:20],[0.25:10],[0.25:30],0.75:20,[a:b]"),
                ElementsAre(std::pair(0.25f, 10.0f), std::pair(0.5f, 20.0f)));
    EXPECT_THAT(ParseBloodSections("-1"), ElementsAre());
}

// The third strike is the skill: two hits of 79.5 before talents, or 103.35 with the weapon's 10% and the element's
// 20%. Talents don't raise skills against a hater.
TEST(Damage, ASkillMeetsTheMonstersReactionAndBuffs) {
    using enum ElementCounterType;
    // The player's losses are whole numbers because each loss is rounded up. A bounced hit of
    // 103.35 costs 104, so two cost 208. With both bounces a hit counts double before the
    // rounding: 206.7 becomes 207, and two make 414.
    const struct {
        const char* what;
        ElementCounterType reaction;
        bool thorns, chaos;
        float playerLoses, monsterLoses;
        bool isHater = false;
    } cases[] = {
        {"no reaction", None, false, false, 0, 206.7f},
        {"a hater", None, false, false, 0, 159, true},
        {"weak", Weak, false, false, 0, 310.05f},
        {"absorb", Absorb, false, false, 104, -103.35f},
        {"bounce", Bounce, false, false, 208, 0},
        {"injury bounce", None, true, false, 208, 0},
        {"both bounces", Bounce, true, false, 414, 0},
        {"chaos ignores the weakness; one hit heals and one hurts", Weak, true, true, 0, 0},
    };
    for (const auto& c : cases) {
        Duel duel;
        // The talents, the weapon's element and the monster's reaction are all set before Start.
        duel.GiveTalents({{TalentType::TT_GLOVE_HURT, 10}, {TalentType::TT_FIRE_SKILL_HURT, 20}});
        duel.Arm(Element::E_FIRE);
        duel.monster.elementCounter.Fire = c.reaction;
        duel.Start();
        if (c.isHater) {
            Player_Player20000 plain;
            plain.ID = 1, plain.HP = 1000;
            GiveRows<Player_Player20000>({plain});
            // The hater replaces the monster after the start, and needs a level row for its
            // profession, which is why one is given just above.
            duel.battle.InitCharacters(HaterOpponent{std::make_shared<HaterTaskInfo>()});
        }
        duel.ToPlayerRound();
        for (KeyType key : {kPunch, kPunch}) {
            duel.Press(key);
            duel.Wait(0.4f);
        }
        // Set after the two punches, so that only the skill is measured, and far enough from both
        // ends that a heal shows as well as a loss.
        duel.Opponent().MonsterHP = 500;
        duel.Opponent().HasInjuryBounce = c.thorns;
        duel.Player().HasChaos = duel.Player().Chaos = c.chaos;
        // The two draws of 0.9 keep the hits from being critical. The others, 0.51 and 0.5, lie on
        // either side of one half, so that the two hits under chaos go different ways and cancel
        // out.
        Random::Script({0.9, 0.51, 0.9, 0.5});
        duel.Press(kKick);
        duel.ToRoundEnd();
        EXPECT_EQ(1000 - duel.arena.player.curHP, c.playerLoses) << c.what;
        EXPECT_NEAR(500 - duel.Opponent().MonsterHP, c.monsterLoses, 0.01) << c.what;
    }
}

// A strike of 53 meets a player at 500 HP. Chaos on the striker turns it into a heal, giving 553,
// and a bounce on the struck side sends it back, leaving the monster 947 of 1000. With both, chaos
// goes first and nothing is left to bounce. A boss ignores either and brings the player to 447.
TEST(Damage, ChaosAndInjuryBounceTurnAStrikeUnlessABossMakesIt) {
    const struct {
        bool isBoss, chaos, thorns;
        int playerHP;
        float monsterHP;
    } cases[] = {{false, true, false, 553, 1000},
                 {false, false, true, 500, 947},
                 {false, true, true, 553, 1000},
                 {true, true, false, 447, 1000},
                 {true, false, true, 447, 1000}};
    for (const auto& c : cases) {
        Duel duel;
        duel.row.IsBoss = c.isBoss;
        duel.monster.battleSpeed = 60;
        duel.arena.player.curHP = 500;
        duel.Start();
        if (c.chaos) Duel::Lay(duel.Opponent(), BuffInfoName::Chaos);
        if (c.thorns) Duel::Lay(duel.Player(), BuffInfoName::InjuryBounce);
        duel.ToFlash();
        Random::Script({0.51});
        duel.ToRoundEnd();
        EXPECT_EQ(duel.arena.player.curHP, c.playerHP) << &c - cases;
        EXPECT_NEAR(duel.Opponent().MonsterHP, c.monsterHP, 0.01) << &c - cases;
    }
}

// One number is held against the chances laid end to end: items below 0.25, plain attacks from
// there to below 0.75, and skills for the rest. An action that can't be taken becomes a plain
// attack, except that an item whose buff the target already has leads to a new draw.
TEST(OpponentChoice, OneDrawPicksTheBand) {
    using enum TurnType;
    const struct {
        const char* what;
        std::initializer_list<double> draws;
        TurnType action;
        std::function<void(Duel&)> prepare = [](Duel&) {};
    } cases[] = {
        {"item band", {0.24, 0}, TT_MONSTER_PROP},
        {"plain band", {0.25}, TT_MONSTER_NORMALATTACK},
        {"the rest", {0.75}, TT_MONSTER_SKILL},
        {"under forget", {0.75}, TT_MONSTER_NORMALATTACK, [](Duel& duel) { duel.Opponent().HasForget = true; }},
        {"without skills",
         {0.75},
         TT_MONSTER_NORMALATTACK,
         [](Duel& duel) { duel.battle.monsterBattle->battleBehaviour.Skill.List = {}; }},
        {"without items",
         {0.1},
         TT_MONSTER_NORMALATTACK,
         [](Duel& duel) { duel.battle.monsterBattle->battleBehaviour.Prop.List = {}; }},
        {"the target has the buff",
         {0.1, 0, 0.9},
         TT_MONSTER_SKILL,
         [](Duel& duel) { Duel::Lay(duel.Player(), BuffInfoName::Forget); }},
        {"the target has two other buffs",
         {0.1, 0},
         TT_MONSTER_PROP,
         [](Duel& duel) {
             Duel::Lay(duel.Player(), BuffInfoName::Wind);
             Duel::Lay(duel.Player(), BuffInfoName::Fire);
         }},
        {"the special at its HP", {0.5}, TT_MONSTER_SPECIFICSKILL, [](Duel& duel) { duel.Opponent().MonsterHP = 250; }},
        {"the special's draw fails",
         {0.51, 0.5},
         TT_MONSTER_NORMALATTACK,
         [](Duel& duel) { duel.Opponent().MonsterHP = 250; }},
    };
    for (const auto& c : cases) {
        Duel duel;
        duel.GiveMonsterItem(R"({"Type": "BehaviourChangeBuff", "Name": "Forget"})");
        duel.behaviour.Prop.P = 0.25f;
        duel.behaviour.NormalAttack.P = 0.5f;
        duel.behaviour.Skill.List = {{Duel::kMonsterSkill, 1}};
        duel.behaviour.SpecificSkill = {.Condition = 0.25f, .P = 0.5f};
        duel.Start();
        c.prepare(duel);
        // Scripted after Start, because the start of a battle draws the rewards and would use
        // these numbers up.
        Random::Script(c.draws);
        duel.ToPlayerRound();
        EXPECT_EQ(duel.Opponent().monsterRandomTurnType, c.action) << c.what;
        // A number left over would mean that the rules drew less often than the case describes.
        EXPECT_EQ(Random::Scripted(), 0u) << c.what;
    }
}

// The draws come in a fixed order: experience, coins, the drop, and the number of items if one
// drops. Optional drops share one draw over their chances laid end to end, so 0.6 passes the
// syrup's 0.5 and falls into the mushroom's part, which ends at 0.75.
TEST(Rewards, AreRolledWhenTheBattleStarts) {
    const DropItemInfo syrup{.ID = 60002, .P = 0.5f, .HighNum = 3, .LowNum = 1};
    const DropItemInfo mushroom{.ID = 65000, .P = 0.25f};
    const struct {
        const char* what;
        std::optional<DropItemInfo> must;
        std::vector<DropItemInfo> optional;
        std::initializer_list<double> draws;
        int exp, itemID, num;
    } cases[] = {
        {"the must-drop", syrup, {mushroom}, {20, 5, 0.5, 3}, 20, 60002, 3},
        {"a failed must-drop draws no other", syrup, {mushroom}, {10, 5, 0.51}, 10, 0, 0},
        {"an optional drop", {}, {syrup, mushroom}, {10, 5, 0.6, 1}, 10, 65000, 1},
        {"beyond their chances", {}, {syrup, mushroom}, {10, 5, 0.8}, 10, 0, 0},
        {"no drop rule pays nothing", {}, {}, {10, 5}, 0, 0, 0},
    };
    for (const auto& c : cases) {
        Duel duel;
        duel.monster.expLow = 10, duel.monster.expHigh = 20, duel.monster.coinLow = 5, duel.monster.coinHigh = 6;
        duel.monster.mustDropItem = c.must;
        duel.monster.optionalDropItems = c.optional;
        Random::Script(c.draws);
        duel.Start();
        const BattleRewards& rewards = duel.battle.rewards;
        EXPECT_EQ(std::tuple(rewards.exp, rewards.data ? rewards.data->ID : 0, rewards.data ? rewards.data->num : 0),
                  std::tuple(c.exp, c.itemID, c.num))
            << c.what;
    }
}

} // namespace
} // namespace game
