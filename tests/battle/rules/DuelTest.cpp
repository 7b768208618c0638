/*
 * Plays whole battles through the battle rules and checks what each side goes through. A test
 * changes the monster, its row, its behaviour or the saved game first, because Start turns them
 * into the fight. It then strikes, answers or uses items and compares Trace, which lists the
 * states entered since the previous call and the HP of both sides. A bare call of Trace therefore
 * throws away what came before the part under test. Tests with a table build a new Duel for each
 * case, so no buff, random number or saved game carries over.
 */
#include "tests/battle/rules/Duel.h"

#include "game/designdata/rows/StoryRows.h"
#include "game/designdata/rows/TutorialRows.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/net/HaterMessages.h"

namespace game {
namespace {

using enum BuffInfoName;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Strikes

TEST_F(DuelTest, RoundsAlternateUntilTheMonsterFalls) {
    // The weapon is needed for the punch, punch, kick below to run as a skill. It takes 371 HP,
    // from 450 to 79, which is 3.5 plain hits of 106.
    Arm();
    monster.curHP = 450;
    monster.mustDropItem = DropItemInfo{.ID = 60002};
    monster.expLow = monster.expHigh = 12;
    arena.contactKeyTypes = {1, 0, 2};
    Start();
    ToPlayerRound();
    EXPECT_EQ(Trace(), "P 0 7 0 100 | O 0 2 | 1000 : 450");
    Strike({kPunch, kPunch, kKick});
    EXPECT_EQ(Trace(), "P 12 10 7 | O | 1000 : 79");
    WatchRound();
    EXPECT_EQ(Trace(), "P | O 4 9 200 12 10 7 | 947 : 79");
    // A kick alone is a plain strike. Its 106 is more than the 79 HP left, and the monster stops
    // at 0 instead of going negative.
    Strike({kKick});
    EXPECT_EQ(Trace(), "P 100 12 | O 11 6 13 | 947 : 0");

    ASSERT_TRUE(arena.settlement);
    EXPECT_EQ(arena.settlement->exp, 12);
    EXPECT_EQ(arena.settlement->data->ID, 60002);
    // Only the sum of the two items is checked, not how many there are of each.
    EXPECT_EQ(Inventory().StoryBag().GetTotalNum(63000) + Inventory().StoryBag().GetTotalNum(63001), 2);
    EXPECT_EQ(savedGame.AchievementFlagData.AchievementCount[AchievementFlag::AF_MUTANT_KILL_TIME], 1);
    EXPECT_TRUE(savedGame.AchievementFlagData.IllustrationRecord["Mutants"]);
}

// The first strike needs a full click, while a key pressed during the strike adds a hit. The punch
// and the kick give two hits, 1000 - 2 * 106 = 788, and the key after the pause adds none.
TEST_F(DuelTest, TheFirstKeyCountsOnReleaseAndAPauseEndsTheRound) {
    Start();
    ToPlayerRound();
    battle.OnKeyDown(kPunch);
    // The key is held for five seconds without a release, and the strike still must not begin.
    Wait(5);
    EXPECT_EQ(Player().attackCount, 0);
    battle.OnKeyClick(kPunch);
    Wait(0.1f);
    Press(kKick); // during the strike
    Wait(1.1f);
    battle.OnKeyDown(kPunch);
    // An item is refused once the player has begun to strike.
    EXPECT_FALSE(battle.UseItem(ValueItem(HPIncrease, 10, true)));
    ToRoundEnd();
    EXPECT_EQ(Trace(), "P 0 7 0 100 12 10 7 | O 0 2 | 1000 : 788");
    EXPECT_THAT(arena.playerFigure.played, Contains("A_attack_p02"));
}

TEST(Duels, TheAnswerDecidesWhatAStrikeDoes) {
    const struct {
        const char* what;
        bool isSkill;
        KeyType key;
        float afterFlash;
        const char* trace;
    } cases[] = {
        {"shield", false, kPunch, 0.4f, "P | O 4 9 200 12 10 7 | 984 : 1000"},
        {"too early", false, kPunch, 0.1f, "P | O 4 9 200 12 10 7 | 936 : 1000"},
        {"wrong key", false, kKick, 0.4f, "P | O 4 9 200 12 10 7 | 936 : 1000"},
        {"too late", false, kPunch, 0.9f, "P | O 4 9 200 12 10 7 | 947 : 1000"},
        {"beat-back", false, kPunch, 0.8f, "P | O 4 9 200 12 10 7 | 1000 : 841"},
        {"the first key shields the whole skill", true, kKick, 0.4f, "P | O 4 9 201 12 10 7 | 968 : 1000"},
        {"a key after its first hit is none", true, kPunch, 1, "P | O 4 9 201 12 10 7 | 894 : 1000"},
        {"a beat-back cuts the skill off", true, kKick, 0.8f, "P | O 4 9 201 12 10 7 | 1000 : 841"},
    };
    for (const auto& c : cases) {
        Duel duel;
        // With 60 against the player's 50, the monster gets the first round, so there is a strike
        // to answer.
        duel.monster.battleSpeed = 60;
        if (c.isSkill) duel.behaviour = {.Skill = {.List = {{Duel::kMonsterSkill, 1}}}};
        duel.Start();
        // The wait covers the entrance of both sides, and the call of Trace after it drops those
        // states, so the expected traces start with the monster's round.
        duel.Wait(1.5f);
        duel.Trace();
        duel.Answer(c.key, c.afterFlash);
        EXPECT_EQ(duel.Trace(), c.trace) << c.what;
        // The flag converts to 1 or 0: a skill is announced with one slogan, a plain strike with
        // none.
        EXPECT_EQ(duel.arena.slogans.size(), std::size_t(c.isSkill)) << c.what;
    }
}

// Duel gives no row for a monster skill 99, and the monster's row names no special. The monster
// enters state 201 for the skill, then falls back to 200 and lands one plain hit, 1000 - 53 = 947.
TEST_F(DuelTest, ASpecialOrSkillThatCannotRunBecomesAPlainStrike) {
    behaviour = {.Skill = {.List = {{99, 1}}}, .SpecificSkill = {.Condition = 1, .P = 1}};
    monster.battleSpeed = 200; // Its rounds begin before the player's entrance is over.
    Start();
    WatchRound();
    EXPECT_EQ(Trace(), "P 0 7 | O 0 2 4 9 201 200 12 10 7 | 947 : 1000");
}

// Death

TEST_F(DuelTest, ARevivalContinuesTheFightWithoutTheBuffs) {
    arena.player.curHP = 50;
    Start();
    // The buff raises the attack from 100 to 200, so the punch deals 212 instead of 106. That
    // makes it visible later whether the buff has survived the revival.
    Use(ValueItem(AttackIncrease, 100, true, 9));
    Strike({kPunch});
    Trace();
    WatchRound();
    EXPECT_EQ(Trace(), "P 11 | O 4 9 200 12 | 0 : 788");
    EXPECT_EQ(arena.saves, 1);

    // The flag must be cleared by hand, since ToRoundEnd stops at once while it is set.
    arena.asksToRevive = false;
    battle.Revive();
    Strike({kPunch});
    // The second punch deals 106 again, 788 - 106 = 682, so the attack buff is gone. The monster
    // keeps the damage it took before the revival.
    EXPECT_EQ(Trace(), "P 7 100 12 10 7 | O 10 7 | 1000 : 682");
}

TEST_F(DuelTest, WhenBothFallThePlayerWinsWithOneHP) {
    monster.curHP = 100;
    Start();
    ToPlayerRound();
    // The HP is set behind the back of the rules, after the round has begun, so that the player is
    // at 0 when its punch kills the monster.
    arena.player.curHP = 0;
    Strike({kPunch});
    EXPECT_TRUE(arena.settlement);
    EXPECT_EQ(arena.player.curHP, 1);
}

TEST_F(DuelTest, ABossTalksBeforeAndAfterUnlessItsTalkWasSeen) {
    GiveRows<Dialog_Dialog>({{.ID = 1, .OnlyOnce = 1}, {.ID = 2}});
    row.BeforeBattleDialogID = 1, row.AfterBattleDialogID = 2;
    monster.curHP = 1;
    Start();
    // Five seconds would be plenty for a round to begin. The player is still in state 0 because
    // the fight waits for the end of the talk.
    Wait(5);
    EXPECT_EQ(Trace(), "P 0 7 0 | O 0 5 | 1000 : 1");
    // The callback is taken out before it is called, so a later check of arena.endDialog can only
    // see a new talk.
    std::exchange(arena.endDialog, nullptr)();
    ToPlayerRound();
    Press(kPunch);
    Until([&] { return bool(arena.endDialog); });
    EXPECT_FALSE(arena.settlement);
    std::exchange(arena.endDialog, nullptr)();
    Wait(0.1f);
    EXPECT_TRUE(arena.settlement);

    // Dialog 1 is marked OnlyOnce, so the second fight must start without it. If it were shown
    // again, nobody would end it and ToPlayerRound would throw after 60 seconds.
    savedGame.AddViewedDialogID(1);
    Start();
    ToPlayerRound();
}

// Items

TEST(Duels, AnItemOfThePlayerLeavesItTheRound) {
    BuffInfo bomb = ValueItem(HPDecrease, -150, false);
    bomb.EffectType = SkillOrPropEffectType::BOOM;
    const std::tuple<const char*, BuffInfo, const char*> cases[] = {
        {"heal", ValueItem(HPIncrease, 35.6f, true), "P 50 51 53 100 | O 7 | 535 : 1000"},
        {"bomb", bomb, "P 50 7 53 100 | O 50 51 7 | 500 : 850"},
        {"harm to oneself", ValueItem(HPDecrease, -150, true), "P 50 51 7 100 | O 53 7 | 350 : 1000"},
        {"behaviour", BehaviourItem(InjuryBounce, true), "P 50 51 52 53 100 | O 7 | 500 : 1000"},
        {"attribute", ValueItem(ArmorDecrease, -1, false, 3), "P 50 7 100 | O 51 53 7 | 500 : 1000"},
        {"without any effect", ValueItem(Wind, 0, true, 3), "P 50 53 100 | O 7 | 500 : 1000"},
        {"a deadly bomb", ValueItem(HPDecrease, -2000, false), "P 50 7 | O 51 9 11 6 13 | 500 : 0"},
    };
    for (const auto& [what, buff, trace] : cases) {
        Duel duel;
        duel.arena.player.curHP = 500;
        duel.Start();
        duel.ToPlayerRound();
        duel.Trace();
        duel.Use(buff);
        EXPECT_EQ(duel.Trace(), trace) << what;
    }
}

// None of the traces contains state 200 or 201: the item takes the place of the strike. A
// percentage of -0.1 takes 100 of the player's 1000 HP. The smog changes nothing in the trace when
// the monster uses the item on itself.
TEST(Duels, AnItemOfTheMonsterEndsItsRound) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Type": "ValueChangeBuff", "Name": "HPIncrease", "Delta": 100, "Self": true})",
         "P | O 4 9 75 50 51 53 10 7 | 1000 : 600"},
        {R"({"Type": "ValueChangeBuff", "Name": "HPIncrease", "Delta": 100, "Self": true, "EffectType": "smog"})",
         "P | O 4 9 75 50 51 53 10 7 | 1000 : 600"},
        {R"({"Type": "ValueChangeBuff", "Name": "HPDecrease", "Delta": -0.1, "Percentage": true})",
         "P 51 7 | O 4 9 75 50 7 53 10 7 | 900 : 500"},
        {R"({"Type": "BehaviourChangeBuff", "Name": "Forget", "EffectType": "smog"})",
         "P 50 51 52 53 10 | O 4 9 75 50 7 | 1000 : 500"},
    };
    for (const auto& [usage, trace] : cases) {
        Duel duel;
        duel.GiveMonsterItem(usage);
        // Half of the HP leaves room for the heal of 100 to show.
        duel.monster.curHP = 500;
        duel.monster.battleSpeed = 60;
        duel.Start();
        duel.Wait(1.5f);
        duel.Trace();
        duel.WatchRound();
        EXPECT_EQ(duel.Trace(), trace) << usage;
    }
}

// The buff lasts two rounds and the cool-down one, and they follow each other. After its use in
// the first round the item is missing for three rounds, and the fourth announcement is for the
// fifth round.
TEST_F(DuelTest, TheMonstersItemCoolsDownOnceItsBuffIsGone) {
    GiveMonsterItem(
        R"({"Type": "ValueChangeBuff", "Name": "ArmorIncrease", "Duration": 2, "Self": true, "ShowIcon": true})", 1);
    // At speed 0 the player gets no round. Otherwise WatchRound, which presses no key, would get
    // stuck in it.
    arena.player.battleSpeed = 0;
    Start();
    Lay(Opponent(), Wind, 99); // A side without any buff ignores cool-downs.
    std::vector<std::string> announced;
    for (int round = 0; round < 4; ++round) {
        WatchRound();
        announced.push_back(battle.NextBehaviour());
    }
    EXPECT_THAT(announced, ElementsAre("攻击", "攻击", "攻击", "技能"));
}

TEST_F(DuelTest, TheOpponentsNextMoveHoldsWhenItIsRead) {
    Start();
    EXPECT_EQ(battle.NextBehaviour(), "还没想好");
    ToPlayerRound();
    EXPECT_EQ(battle.NextBehaviour(), "攻击");
    // The answer is worked out from the buffs at the time of the call, so a buff laid in the
    // middle of a round already changes it.
    Lay(Opponent(), Freeze, 1);
    EXPECT_EQ(battle.NextBehaviour(), "无法行动");
    Strike({kPunch});
    WatchRound();
    EXPECT_EQ(battle.NextBehaviour(), "攻击") << "it has thawed";
    Lay(Opponent(), Despair, 1);
    EXPECT_EQ(battle.NextBehaviour(), "无法行动");
    Opponent().Buffs.clear();
    // The monster has 894 HP left after the punch. A burn of 800 lets it live to attack, while one
    // of 900 would kill it before it acts.
    BuffInfo& burn = Lay(Opponent(), Burn, 3, -800);
    EXPECT_EQ(battle.NextBehaviour(), "攻击");
    burn.Delta = -900;
    EXPECT_EQ(battle.NextBehaviour(), "无法行动");
}

TEST_F(DuelTest, AnEffectLeftOverFromOneItemDoesNotMoveTheNextOn) {
    arena.playerFigure.effectLength = 0.8f; // The first item's icon ends while the second is being thrown.
    Start();
    Use(ValueItem(AttackIncrease, 10, true, 3));
    Trace();
    Use(ValueItem(HPDecrease, -150, false));
    // The trace is that of a throw on its own: the player goes on to state 53 once, after state 7,
    // and the harm of 150 is dealt once.
    EXPECT_EQ(Trace(), "P 50 7 53 100 | O 51 7 | 1000 : 850");
}

// All the items are used within one round of the player, so no duration runs down until the
// strike.
TEST_F(DuelTest, ValueBuffsStartFromTheOriginalAndEndByCountOrCleansing) {
    Start();
    Use(ValueItem(AttackIncrease, 50, true, 5));
    // A buff of the same name replaces the earlier one, duration included. The attack becomes 100
    // + 20 = 120, not 170, and the single round left lets it end with the strike below.
    Use(ValueItem(AttackIncrease, 20, true, 1));
    EXPECT_THAT(NamesOf(Player().Buffs), ElementsAre(AttackIncrease));
    Use(ValueItem(TimeBarSpeedDecrease, -10, true, 5));
    Use(ValueItem(AttackIncrease, 50, false, 5));
    Use(ValueItem(ArmorDecrease, -1, false, 5));

    // Cleansing oneself removes only what harms: the speed returns from 40 to 50 and the attack
    // stays at 120. Used on the opponent it does the reverse, taking the attack buff and leaving
    // the lowered armour.
    const BuffInfo cleansing{.Type = BuffInfoType::Clear, .Name = All, .Self = true};
    Use(cleansing);
    EXPECT_EQ(Player().CurrentBattleSpeed, 50);
    EXPECT_EQ(Player().CurrentAttack, 120);
    Use({.Type = BuffInfoType::Clear, .Name = All});
    EXPECT_THAT(NamesOf(Opponent().Buffs), ElementsAre(ArmorDecrease));
    EXPECT_EQ(Opponent().CurrentAttack, 50);

    Strike({kPunch});
    EXPECT_THAT(Player().Buffs, IsEmpty());
    EXPECT_NEAR(Player().SingleExpectAttack, 107, 0.1) << "the attack is back at 100, against an armour of -1";
}

// Burn is stopped by a flag of the side that receives it. Injury bounce on the opponent is stopped
// by the player's flag instead, and the opponent's own flag has no effect on it.
TEST(Duels, ProtectionsKeepBuffsOffTheList) {
    const struct {
        const char* what;
        BuffInfoName name;
        std::function<void(Duel&)> prepare;
        std::vector<BuffInfoName> listed;
    } cases[] = {
        {"its own protection", Burn, [](Duel& duel) { duel.Opponent().IsAntiBurn = true; }, {}},
        {"a boss knows no despair", Despair, [](Duel& duel) { duel.battle.monsterBattle->isBoss = true; }, {}},
        {"the player's protection", InjuryBounce, [](Duel& duel) { duel.Player().IsAntiInjuryBounce = true; }, {}},
        {"not its own", InjuryBounce, [](Duel& duel) { duel.Opponent().IsAntiInjuryBounce = true; }, {InjuryBounce}},
        {"chaos replaces injury bounce", Chaos, [](Duel& duel) { Duel::Lay(duel.Opponent(), InjuryBounce); }, {Chaos}},
        {"a chaos that has run out is not replaced",
         InjuryBounce,
         [](Duel& duel) {
             Duel::Lay(duel.Opponent(), Wind);
             // The flag says chaos while the list holds none, which is the state after chaos has
             // run out. The new buff must then be added, and the unrelated Wind must stay.
             duel.Opponent().HasChaos = true;
         },
         {Wind, InjuryBounce}},
    };
    for (const auto& c : cases) {
        Duel duel;
        duel.Start();
        c.prepare(duel);
        duel.Use(BehaviourItem(c.name, false));
        EXPECT_EQ(NamesOf(duel.Opponent().Buffs), c.listed) << c.what;
    }
}

// The limit of 0.5 belongs to the lower half. At 0.5 a grudge still kills, but an escape still
// fails; at 0.51 both turn round. A boss survives a grudge even at a draw of 0. An escape ends the
// fight without a settlement.
TEST(Duels, GrudgeAndEscapeHangOnOneDraw) {
    const BuffInfo escape{.Type = BuffInfoType::Escape, .Self = true};
    const struct {
        BuffInfo buff;
        double draw;
        bool isBoss, goesOn, wins;
    } cases[] = {{BehaviourItem(Grudge, false), 0.5, false, false, true},
                 {BehaviourItem(Grudge, false), 0.51, false, true, false},
                 {BehaviourItem(Grudge, false), 0, true, true, false},
                 {escape, 0.5, false, true, false},
                 {escape, 0.51, false, false, false}};
    for (const auto& c : cases) {
        Duel duel;
        duel.row.IsBoss = c.isBoss;
        duel.Start();
        duel.ToPlayerRound();
        // The number is set only once the round has begun, so that nothing before the item can use
        // it up.
        Random::Script({c.draw});
        duel.Use(c.buff);
        EXPECT_EQ(duel.battle.isFighting, c.goesOn) << &c - cases;
        EXPECT_EQ(duel.arena.settlement.has_value(), c.wins) << &c - cases;
    }
}

// Conditions

TEST(Duels, ConditionsActAtTheStartOfTheRound) {
    const struct {
        BattleRoleType side;
        std::vector<std::pair<BuffInfoName, int>> buffs;
        const char* trace;
    } cases[] = {
        {BattleRoleType::Player, {{Freeze, 1}}, "P 8 9 10 7 | O | 1000 : 1000"},
        {BattleRoleType::Player, {{Freeze, 1}, {Burn, 1}}, "P 8 9 10 7 | O | 900 : 1000"},
        {BattleRoleType::Player, {{Despair, 1}, {Burn, 1}, {Freeze, 1}}, "P 8 9 11 | O | 0 : 1000"},
        {BattleRoleType::Player, {{Despair, 3}, {Burn, 1}}, "P 8 9 11 | O | 0 : 1000"},
        {BattleRoleType::Monster, {{Freeze, 1}}, "P | O 8 3 4 9 10 7 | 1000 : 1000"},
        {BattleRoleType::Monster, {{Despair, 3}, {Burn, 1}}, "P | O 8 3 4 9 200 12 10 7 | 947 : 900"},
        {BattleRoleType::Monster, {{Despair, 1}, {Burn, 1}}, "P | O 8 9 11 6 13 | 1000 : 0"},
    };
    for (const auto& c : cases) {
        Duel duel;
        if (c.side == BattleRoleType::Monster) duel.monster.battleSpeed = 60;
        duel.Start();
        duel.Wait(1.5f);
        duel.Trace();
        // Every buff gets the -100, but only the burn shows it as lost HP.
        for (const auto& [name, duration] : c.buffs) Duel::Lay(duel.battle.Env(c.side), name, duration, -100);
        duel.WatchRound();
        EXPECT_EQ(duel.Trace(), c.trace) << &c - cases;
    }
}

TEST_F(DuelTest, AFrozenPlayerMaySkipOrThawButNeitherStrikeNorShield) {
    const ItemPointer thaw = GenerateBagItemDataWithID(65028);
    Inventory().Bag().Put(*thaw, 1);
    Start();
    // Freeze and burn get the default of nine rounds, so both are still there in the player's
    // second round, when the thaw is used.
    Lay(Player(), Freeze);
    Lay(Player(), Burn, 9, -100);
    ToPlayerRound();
    Trace();
    Press(kPunch);
    EXPECT_FALSE(battle.UseItem(ValueItem(HPIncrease, 10, true)));
    // A copy is called, so the callback may clear arena.skip while it runs.
    BattleCallback(arena.skip)();
    ToRoundEnd();
    EXPECT_EQ(Trace(), "P 8 9 10 7 | O | 900 : 1000") << "the burn is dealt once";
    Answer(kPunch, 0.4f);
    // The frozen player loses the plain 53, from 900 to 847. The key gives neither the shield's
    // discount nor the extra harm of a wrong key.
    EXPECT_EQ(arena.player.curHP, 847);

    Use(*FindBuff(*thaw));
    EXPECT_FALSE(arena.skip);
    Trace();
    Strike({kPunch});
    EXPECT_EQ(Trace(), "P 12 10 7 | O | 747 : 894");
}

// The talent gives a chance of 25 percent, and the second number of the strike decides: 0.26 lays
// nothing, 0.25 still lays the buff.
TEST(Duels, EachElementLaysItsBuff) {
    const std::tuple<Element, TalentType, BuffInfoName> cases[] = {
        {Element::E_ICE, TalentType::TT_ICE_BUFF_P, Freeze},
        {Element::E_FIRE, TalentType::TT_FIRE_BUFF_P, Burn},
        {Element::E_WIND, TalentType::TT_WIND_BUFF_P, TimeBarSpeedDecrease},
        {Element::E_ELECTRIC, TalentType::TT_ELECTRIC_BUFF_P, Chaos}};
    for (const auto& [element, talent, name] : cases) {
        Duel duel;
        // At this speed, regrouping the wind's formula changes the last bit.
        duel.monster.battleSpeed = 48;
        duel.GiveTalents({{talent, 25}});
        duel.Arm(element);
        duel.Start();
        duel.Strike({kPunch, kPunch, kKick}, {0.9, 0.26});
        EXPECT_THAT(duel.Opponent().Buffs, IsEmpty());
        duel.Strike({kPunch, kPunch, kKick}, {0.9, 0.25});
        EXPECT_THAT(NamesOf(duel.Opponent().Buffs), ElementsAre(name));
        // The wind takes a tenth of the speed, 48 * 0.9 = 43.2. The comparison is exact, down to
        // the last bit of the float.
        EXPECT_EQ(duel.Opponent().CurrentBattleSpeed, element == Element::E_WIND ? 43.199997f : 48);
    }
}

// Specials

TEST_F(DuelTest, ThePoliceShieldBreaksAndReturns) {
    // Of the three punches in the first strike only two cost HP, 1000 - 2 * 106 = 788; the shield
    // takes the other.
    row.SpecialSkill = {{Police}};
    Start();
    Strike({kPunch, kPunch, kPunch});
    EXPECT_EQ(Trace(), "P 0 7 0 100 12 10 7 | O 0 2 7 | 1000 : 788");
    EXPECT_THAT(arena.shieldTexts, ElementsAre("2", "1", ""));
    Strike({kPunch});
    Strike({kPunch});
    EXPECT_TRUE(battle.IsInPoliceSkillCoolTime);
    // Dropping the texts of the first shield leaves only those of the shield that returns after
    // the cool-down.
    arena.shieldTexts.clear();
    Answer(kKick, 0.8f);
    EXPECT_THAT(arena.shieldTexts, ElementsAre("2", "0")) << "a beat-back takes two layers";
}

// The guard takes 0.2 off each hit, so 106 becomes about 85. The first strike costs 106 + 106 + 85
// = 297 and the later punch 703 - 618 = 85. While guarding, the monster lets its round pass
// without a strike.
TEST_F(DuelTest, ThePrisonBreakerGuardsHurtsBackAndAttacksAgain) {
    row.SpecialSkill = {{PrisonBreaker}};
    Start();
    Strike({kPunch, kPunch, kPunch});
    EXPECT_EQ(Trace(), "P 0 7 0 100 12 10 7 | O 0 2 7 | 990 : 703") << "the hit that raises the guard counts once";
    EXPECT_EQ(battle.NextBehaviour(), "防守");
    WatchRound();
    EXPECT_EQ(Trace(), "P | O 4 10 7 | 990 : 703");
    Strike({kPunch});
    WatchRound();
    EXPECT_EQ(Trace(), "P 100 12 10 7 | O 4 9 200 12 10 7 | 927 : 618");
}

TEST_F(DuelTest, TheDoctorHealsGrowsAndRevivesOnceInEachBattle) {
    row.SpecialSkill = {{Doctor}};
    // The second fight shows that Start makes the one revival available again. The player's HP is
    // reset because the first fight has cost it some.
    for (int fight = 0; fight < 2; ++fight) {
        arena.player.curHP = 1000;
        Start();
        Strike({kPunch, kPunch});
        WatchRound();
        // Two punches take 212 and the doctor heals a quarter of that, 53, so it stands at 788 +
        // 53 = 841. Each hit also adds a tenth to its attack, so its strike costs about 64 instead
        // of 53.
        EXPECT_THAT(Trace(), testing::EndsWith("| 936 : 841"));
        Use(ValueItem(HPDecrease, -2000, false));
        EXPECT_EQ(Opponent().MonsterHP, 1000);
        Use(ValueItem(HPDecrease, -2000, false));
        EXPECT_FALSE(battle.isFighting);
    }
}

TEST_F(DuelTest, ARightGuessCostsTheMathematicianItsAttack) {
    row.SpecialSkill = {{Mathematician}};
    Start();
    // The callback is passed by reference because it is still empty at the call and is set only
    // when the question appears.
    const auto guess = [&](BattleCallback& answer) {
        ToPlayerRound();
        EXPECT_EQ(battle.NextBehaviour(), "出题");
        Strike({kPunch});
        EXPECT_EQ(battle.NextBehaviour(), "出题");
        Until([&] { return bool(answer); });
        Trace();
        answer();
        // Both answers are emptied so that the next guess waits for a new question and not for
        // this one.
        arena.guessRight = arena.guessWrong = nullptr;
        ToRoundEnd();
    };
    Strike({kPunch});
    WatchRound();
    EXPECT_FALSE(arena.guessRight) << "it has not been hit since its skill started";
    guess(arena.guessRight);
    // After the right answer the monster's round ends without a strike and the player stays at
    // 947. The wrong one costs it the usual 53.
    EXPECT_EQ(Trace(), "P | O 10 7 | 947 : 788");
    guess(arena.guessWrong);
    EXPECT_EQ(Trace(), "P | O 4 9 200 12 10 7 | 894 : 682");
    ToPlayerRound();
    EXPECT_EQ(battle.NextBehaviour(), "攻击") << "it has no question left";
    Strike({kPunch});
    EXPECT_TRUE(battle.IsCool);
}

// Haters

HaterOpponent Hater(HaterType type) {
    // The publisher index of 1 is the slot that the tests below fill in savedGame.Roles.
    auto task =
        std::make_shared<HaterTaskInfo>(HaterTaskInfo{.ID = 7, .PublisherRoleIdx = 1, .Fee = 30, .Message = "boo"});
    task->RoleInfo.Coin = 57;
    task->RoleInfo.HaterCoin = 3;
    return {task, type, 1234.5f};
}

// The two kinds that pay differ by the fee of 30, 1047 against 1017. Beating one's own hater gives
// back the 57 coins and 3 hater coins stored in the task and revives the dead role.
TEST(Duels, AHaterPaysByItsKind) {
    const struct {
        HaterType type;
        MsgType report;
        int coin, haterCoin;
        bool revives;
    } cases[] = {
        {HaterType::HT_REWARDSELF, MsgType::MT_FINISH_REWARD_HATER_TASK_AFTER_SUCCEEDED_AND_ADD_NOTIFICATION_REQ, 1047,
         10, false},
        {HaterType::HT_NONREWARDSELF, MsgType::MT_FINISH_HATER_TASK_REQ, 57, 3, true},
        {HaterType::HT_NONREWARD, MsgType::MT_DECREASE_HATER_COIN_AND_ADD_HATER_BATTLE_RECORD_REQ, 1017, 10, false},
    };
    for (const auto& c : cases) {
        Duel duel;
        duel.savedGame.Roles[1] = RoleData{.ID = 20000, .isAlive = false};
        duel.savedGame.BagItems[1].emplace();
        duel.arena.battlePower = 800;
        // The server is down, yet the report is still recorded, the reward settled and the game
        // saved once.
        duel.arena.serverIsUp = false;
        duel.battle.InitCharacters(Hater(c.type));
        duel.Use(ValueItem(HPDecrease, -9000, false));
        ASSERT_EQ(duel.arena.requests.size(), 1u);
        EXPECT_EQ(duel.arena.requests[0].type, c.report);
        EXPECT_EQ(duel.arena.settlement->coin, c.coin);
        EXPECT_EQ(duel.arena.settlement->haterCoin, c.haterCoin);
        EXPECT_EQ(duel.savedGame.Roles[1]->isAlive, c.revives);
        EXPECT_EQ(duel.arena.floatTips.size(), c.revives ? 1u : 0u) << "the player is told of the role";
        EXPECT_EQ(duel.arena.saves, 1);
    }
}

// The role in the slot is alive this time, so nothing is given back: no coins, no message, and its
// floor stays as it was.
TEST_F(DuelTest, BeatingOnesOwnHaterLeavesALivingRoleAloneAndDoesNotPayAgain) {
    savedGame.Roles[1] = RoleData{.ID = 20000, .curFloor = 5};
    battle.InitCharacters(Hater(HaterType::HT_NONREWARDSELF));
    Use(ValueItem(HPDecrease, -9000, false));
    EXPECT_EQ(savedGame.Roles[1]->curFloor, 5);
    EXPECT_TRUE(arena.floatTips.empty());
    EXPECT_EQ(arena.settlement->coin, 0);
    EXPECT_EQ(arena.settlement->haterCoin, 0);
}

TEST_F(DuelTest, AHatersSkillLaysItsElementAndALostFightIsPaidOnce) {
    HaterOpponent hater = Hater(HaterType::HT_REWARDSELF);
    // The task is copied, changed and put back into the opponent, so the one made by Hater stays
    // as it was.
    auto task = std::make_shared<HaterTaskInfo>(*hater.haterTaskInfo);
    task->RoleInfo.RoleData.fireBuffP = 100;
    task->RoleInfo.EquipmentData.weapon = Weapon(Element::E_FIRE);
    task->RoleInfo.BattleBehaviour.Skill.List = {{kSkill, 1}};
    hater.haterTaskInfo = task;
    // With no speed and 1 HP the player is killed by the hater's first skill, before it gets a
    // round.
    arena.player.battleSpeed = 0;
    arena.player.curHP = 1;
    savedGame.CoinNum = 95;
    battle.InitCharacters(hater);
    Until([&] { return Player().FindBuff(Burn); });
    ToRoundEnd();
    EXPECT_THAT(Trace(), testing::StartsWith("P 0 7 0 11 | O 0 2 9 201 12 | 0 :"));
    EXPECT_THAT(arena.slogans, ElementsAre("boo"));

    // The first try fails and costs nothing, the second pays 95 - 9 = 86, and the third neither
    // pays nor sends. That leaves two requests, of which the second is the one that got through.
    for (bool serverIsUp : {false, true, true}) {
        arena.serverIsUp = serverIsUp;
        battle.SendRequestAfterPlayerDie();
        EXPECT_EQ(savedGame.CoinNum, serverIsUp ? 86 : 95);
    }
    ASSERT_EQ(arena.requests.size(), 2u);
    const auto* report = arena.requests[1].As<PutbackRewardHaterTaskAfterFailReqMessage>();
    ASSERT_TRUE(report);
    EXPECT_EQ(std::tuple(report->TaskID, report->CoinFromMe, report->CoinToHater, report->HaterCoinToHater),
              std::tuple(7, 9, 617, 6));
}

TEST_F(DuelTest, LosingToAHaterOfAnUnknownKindCostsNothing) {
    savedGame.CoinNum = 95;
    battle.InitCharacters(Hater(HaterType(3)));
    Use(ValueItem(HPDecrease, -9000, true));
    battle.SendRequestAfterPlayerDie();
    EXPECT_EQ(savedGame.CoinNum, 95);
    EXPECT_THAT(arena.requests, IsEmpty());
}

// Lessons

TEST_F(DuelTest, OnlyUnfinishedLessonsAreLoadedAndAVictoryFinishesTheRunningOne) {
    GiveRows<Tutorial_BattleGuideStage>(
        {{.ID = 1, .GuideStageType = 0}, {.ID = 2, .GuideStageType = 1}, {.ID = 3, .GuideStageType = 2}});
    // This flag marks the lesson of type 1 as done, so ID 2 is left out. The rest comes in the
    // order 1, 3, although the row lists 3 before 1.
    savedGame.TutorialFlagData[TutorialFlag::TF_GUIDE_DEFINE] = true;
    row.NewGuideStage = {{3, 2, 1}};
    monster.curHP = 100;
    Start();
    EXPECT_THAT(battle.BattleNewGuideIDList, ElementsAre(1, 3));
    battle.CurrentGuideType = GuideTypeEnum::playerNormalAttack;
    EXPECT_EQ(battle.AttackComboCount(), 1);
    Strike({kPunch});
    EXPECT_TRUE(GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_NORMALATTACK));
}

TEST_F(DuelTest, TheShieldLessonHoldsTheStrikeAndTimesTheKey) {
    // A minimal guide: it stops the game at a trigger while the lesson is on and lets it run again
    // when the battle asks it to judge the progress.
    struct Lesson : BattleGuide {
        BattleControl& battle;
        explicit Lesson(BattleControl& control) : battle(control) {}
        void InspectNeedNewGuide(BattleGuideTriggerType, std::uint8_t) override {
            if (battle.IsGuideDefine) battle.StopGame(0, 1);
        }
        void JudgeBattleNewGuideProgress() override { battle.StopGame(1, 0); }
    } lesson(battle);
    // The battle holds a plain pointer to a local object, so no frame may run after this test body
    // ends.
    battle.guide = &lesson;
    monster.battleSpeed = 60;
    Start();
    ToFlash();
    // The lesson is switched on only after the flash, so that no earlier trigger can stop the
    // game.
    battle.IsGuideDefine = true;
    // Without the stop the hit would land within a second. After ten seconds the player is still
    // unhurt, and the late key counts as a right shield: 1000 - 15.9 gives 984.
    Wait(10);
    EXPECT_EQ(arena.player.curHP, 1000);
    Press(kPunch);
    ToRoundEnd();
    EXPECT_EQ(arena.player.curHP, 984);
}

} // namespace
} // namespace game
