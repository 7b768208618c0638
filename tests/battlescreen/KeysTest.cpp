/*
 * Starts a real fight and sends touches to it by finger number, then checks the recorded keys, the
 * items used and the panels shown. The constructor brings the fight to the player's round, which
 * the tests need before the keys and the item bar respond. Play's scripts supply the touches and
 * the passing time, except where a test pushes input events itself.
 */
#include "engine/ui/Interface.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "tests/battlescreen/TimedGame.h"

#include <gmock/gmock.h>

#include <random>

// Tests of touch input on the keys, the item bar and the fighters, in a real fight.

namespace game {
namespace {

class KeysTest : public TimedGame {
protected:
    /// Starts a long fight, and waits for the player's round.
    KeysTest() {
        Play(R"(
            save hall; level 10; floor 1; item 60002 5; item 65002 2; item 65007 2
            nomonsters
            pass 5
            fight 30001
            wait turn player = 100)");
        // Raises health and maximum together, so that the health stays within its limit and the
        // blows of a test don't end the fight.
        BattleEnvironment& opponent = RunningBattle()->MonsterEnv();
        opponent.MonsterHP = opponent.MonsterMaxHP = 100000;
    }

    static std::string Keys() {
        std::string keys;
        for (const KeyType key : RunningBattle()->PlayerEnv().keyList) keys += key == KeyType::KT_PUNCH ? 'p' : 'k';
        return keys;
    }
};

TEST_F(KeysTest, TheFirstKeyCountsOnReleaseAndAHeldKeyLocksTheOther) {
    // The second finger's kick is ignored while the first finger holds punch, and punch itself
    // doesn't count before its release.
    Play("press 1 ButtonPunch\npass 0.3\npress 2 ButtonKick\nrelease 2");
    EXPECT_EQ(Keys(), "");
    // The tap right after the release comes too soon to add another key.
    Play("release 1\nexpect gone Panel_PropBar\ntap ButtonPunch");
    EXPECT_EQ(Keys(), "p");
    // From the second key on, the press itself counts, so holding and releasing it adds nothing.
    Play("pass 0.8\npress 1 ButtonKick");
    EXPECT_EQ(Keys(), "pk");
    Play("pass 0.6\nrelease 1");
    EXPECT_EQ(Keys(), "pk");
}

TEST_F(KeysTest, OnlyAShortTapOfOneFingerUsesAnItem) {
    // A long press only shows the tip and a drag uses nothing, so 5 are left. With two fingers
    // down, only the first one's item is used: 60002 drops to 4 and 65002 stays at 2.
    Play(R"(
        press 1 ImageBorder1
        pass 0.3
        expect text Panel_PropBar/Tip has 小瓶糖浆
        release 1
        expect gone Panel_PropBar/Tip
        drag ImageBorder1 600,400
        expect item 60002 = 5
        press 1 ImageBorder1
        press 2 ImageBorder2
        release 1
        release 2
        wait Panel_PropBar
        expect item 60002 = 4
        expect item 65002 = 2
        expect text ImageBorder1 = 4)");
}

TEST_F(KeysTest, ATapWithinOneFrameShowsWhatLiesOnTheOpponent) {
    constexpr glm::vec2 opponent(865, 310);
    Interface& screen = world->Get<Interface>();
    // Both events are queued before a frame runs, so the press is already over when the game first
    // looks at it.
    screen.Push(InputEvent::Down(opponent));
    screen.Push(InputEvent::Up(opponent));
    Play("pass 0.3\nexpect shown BuffDetail");
}

TEST_F(KeysTest, HammeringWithThreeFingersLeavesTheFightPlayable) {
    const char* const targets[] = {"1032,116", "1186,180", "1032,116", "1186,180", "56,60",   "140,60", "224,60",
                                   "392,60",   "76,180",   "1186,350", "1050,546", "865,330", "640,400"};
    // A fixed seed and plain remainders give the same touches on every platform, so a failure can
    // be repeated.
    std::mt19937 dice(7);
    std::array<bool, 3> isDown{};
    std::string script;
    for (int step = 0; step < 1500; ++step) {
        const std::size_t finger = dice() % isDown.size();
        const std::string number = ToText(int(finger) + 1), place = targets[dice() % std::size(targets)];
        // A finger that is down moves in about one of five steps and otherwise lifts; one that is
        // up always presses.
        const bool moves = isDown[finger] && dice() % 5 == 0;
        script += moves            ? "move " + number + " " + place
                  : isDown[finger] ? "release " + number
                                   : "press " + number + " " + place;
        // Restores the player's health every hundred steps, so the fight isn't lost during the
        // hammering.
        script += step % 100 == 0 ? "\nhp 300\n" : "\n";
        if (!moves) isDown[finger] = !isDown[finger];
    }
    // Lifts the fingers that are still down, since a held key would lock the others.
    for (std::size_t finger = 0; finger < isDown.size(); ++finger)
        if (isDown[finger]) script += "release " + ToText(int(finger) + 1) + "\n";
    Play(script);

    // Stops the test here if the fight is over, because the next lines dereference it.
    ASSERT_TRUE(RunningBattle());
    EXPECT_GT(RunningBattle()->TotalRoundCount, 4);
    UIManager::Inst().BattleUI->ShowSkillsPanel(false);
    UIManager::Inst().BattleUI->InitBuffDetail();
    // Undoes the huge health from the constructor, so that the fight can be won and reach its
    // settlement.
    Play(R"(
        pass 0.3
        expect gone DragImg
        opponenthp 1
        fightuntil shown Panel_BattleSettlement)");
}

} // namespace
} // namespace game
