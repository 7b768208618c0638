/*
 * Runs RandomFight over many seeds, once over the packaged tables to find faults and once over
 * small fixed tables to notice a change in the rules. The first test plays each seed twice and
 * compares the digests. The second folds the digests of 300 fights into one number, which stays
 * comparable only because GiveSmallTables writes its rows in the code. Those rows go on top of the
 * ones a Duel brings, so the Duel has to be made first.
 */
#include "tests/battle/rules/Duel.h"
#include "tests/battle/rules/RandomFight.h"

namespace game {
namespace {

TEST(BattleSoak, EveryFightEndsSoundlyAndASeedRepeatsIt) {
    LoadPackagedTables();
    std::map<RandomFight::Ending, int> endings;
    for (std::uint32_t seed = 1; seed <= 1000; ++seed) {
        // The fault is checked before the second run, so a broken seed is named with its cause
        // instead of as a difference in digests.
        const RandomFight::Result result = RandomFight::Run(seed);
        ASSERT_EQ(result.fault, "") << "seed " << seed;
        ASSERT_EQ(RandomFight::Run(seed).digest, result.digest) << "seed " << seed;
        ++endings[result.ending];
    }
    EXPECT_EQ(endings.size(), 3u) << "the fights should reach victory, escape and death";
    // Takes down the saved game that the last fight installed, so that it doesn't reach later
    // tests.
    GameProgressData::Install(nullptr);
}

// Gives one row to each of the level tables named and one profession to match. The place of a type
// in the list becomes its SubType and its id, so the tables must be named in the order of their
// ids, from 20000 up.
template <class... Levels> void GiveProfessions() {
    std::vector<Player_Player> professions;
    for (int type = 0; type < int(sizeof...(Levels)); ++type)
        professions.push_back({.ID = 20000 + type, .SubType = type, .BattleSpeed = 50});
    GiveRows(professions);
    // One row serves all the professions, so they differ in their numbers only by gear and
    // talents.
    const PlayerLevel first{1, 60, 3, 900, 100, 40, 30, 20, 50, 60};
    (GiveRows<Levels>({{{}, first}}), ...);
}

/// Adds to a Duel's tables what a RandomFight takes from the game's: one level of each profession, one piece of each
/// kind, and a monster for each special skill and one without.
void GiveSmallTables() {
    GiveProfessions<Player_Player20000, Player_Player20001, Player_Player20002, Player_Player20003, Player_Player20004,
                    Player_Player20005>();
    GiveRows<Battle_Param>(
        {{{}, 0, 100, 100, 2, 100, 100, 100}, {{}, 1, 10, 10, 0, 10, 10, 10}, {{}, 2, 0, 0, 0, 0, 0, 1.5f}});
    std::vector<Talent_Talent> talents;
    // Four values for each talent, while SetUp gives levels from 0 to 2.
    const IntList values{{0, 10, 20, 40}};
    for (int talent = 0; talent < int(TalentType::TT_MAX); ++talent)
        talents.push_back({{}, talent, 0, "", "", "", 0, 1, {}, values, values, values, values, values, values});
    GiveRows(talents);
    // Must follow GiveRows, since the manager reads the rows given just before.
    TalentDataManager::Instance().LoadTalentTable();

    // One id on each side of 51000, so that neither the weapons nor the other gear of a
    // RandomFight are an empty list.
    GiveRows<Equipment_Equipment>(
        {{.ID = 50000,
          .Quality = 5,
          .Skills = R"([[{"P":0.5,"ID":101,"Element":"Fire"},{"P":0.5,"ID":101,"Element":"Ice"}]])",
          .BasicAttr = "1:20,60"},
         {.ID = 51000, .Quality = 3, .BasicAttr = "3:100|2:30"}});
    // Both have a usage and so enter the list of items. The first is also the one the monsters
    // below use, and the second is the one Play asks for by id.
    GiveRows<Medicine_Medicine>(
        {{.ID = 65000,
          .Usage = R"({"Type":"ValueChangeBuff","Name":"AttackIncrease","Delta":9,"Duration":3,"Self":true})",
          .CoolTime = 2},
         {.ID = 65028, .Usage = R"({"Type":"Clear","Name":"Freeze","Self":true})"}});

    // The three chances add up to 0.5 + 0.3 + 0.2 = 1.
    const char* const behaviour = R"({"NormalAttack": {"P": 0.5}, "Skill": {"P": 0.3, "List": [{"ID": 1, "P": 1}]},
                                      "Prop": {"P": 0.2, "List": [{"ID": 65000, "P": 1}]}})";
    const char* const reactions = R"([{"P": 0.5, "Data": {"Fire": "Weak", "Ice": "Bounce"}},
                                      {"P": 0.5, "Data": {"Fire": "Absorb"}}])";
    std::vector<Monster_Monster> monsters;
    // The ids follow from the special skill: 30009 for the monster without one, then 30011 to
    // 30014.
    for (const int special : {-1, 1, 2, 3, 4})
        monsters.push_back({.ID = 30010 + special,
                            .SubType = 1,
                            .Level = 1,
                            .HP = 5000,
                            .Attack = 150,
                            .Armor = 30,
                            .Critical = 30,
                            .BattleSpeed = 45,
                            .BattleBehaviour = behaviour,
                            .ElementCounter = reactions,
                            .ShiningTick = 0.5f,
                            .MoveTick = 1,
                            .MonsterAttackTick = 1.2f,
                            .DeltaTimeBeatback1 = 0.15f,
                            .DeltaTimeBeatback2 = 0.2f,
                            .SpecialSkill = {{special}}});
    GiveRows(monsters);
}

// The same fights over tables that never change have the same course until a rule of the battle changes.
TEST(BattleSoak, OnlyAChangeOfTheRulesChangesAFight) {
    // Named, so that it lives until the end of the test rather than only for this line.
    const Duel duel;
    GiveSmallTables();
    std::uint64_t digest = 0;
    for (std::uint32_t seed = 1; seed <= 300; ++seed) {
        const RandomFight::Result result = RandomFight::Run(seed);
        ASSERT_EQ(result.fault, "") << "seed " << seed;
        // Folding in this way makes the order of the seeds count, so two fights that swapped their
        // courses would be noticed.
        digest = digest * 31 + result.digest;
    }
    EXPECT_EQ(digest, 8035835312599637615u) << "if the rules were meant to change, this is their new digest";
}

} // namespace
} // namespace game
