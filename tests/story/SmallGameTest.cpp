#include "game/exploration/SmallGame.h"
#include "engine/base/Random.h"

#include <gtest/gtest.h>

namespace game::FindSmallOrBig {

TEST(SmallGame, JudgesByTheRuleOfTheRound) {
    const struct {
        /// The draws: the big circle's side, the left digit, the right digit among the other nine, and the rule.
        std::vector<double> draws;
        int rightDigit;
        bool isLeftCorrect;
    } cases[] = {
        {{0.5, 3, 3, 0.5}, 4, false}, // the larger digit, in the small circle
        {{0.5, 3, 3, 0.51}, 4, true}, // the big circle, with the smaller digit
        {{0.49, 9, 8, 0.5}, 8, true},
        {{0.49, 9, 8, 0.51}, 8, false},
    };
    for (const auto& c : cases) {
        engine::Random::Script(c.draws);
        PlayControl play;
        play.NewCount();
        EXPECT_EQ(play.right.num, c.rightDigit);
        EXPECT_EQ(PlayControl(play).Result(play.left.type, play.left.num), c.isLeftCorrect);
        EXPECT_EQ(PlayControl(play).Result(play.right.type, play.right.num), !c.isLeftCorrect);
    }
}

} // namespace game::FindSmallOrBig
