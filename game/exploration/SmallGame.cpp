/*
 * Deals the rounds of a digit and circle game and keeps its score and clock. `NewCount` resets
 * everything and deals the first round; `Result` judges a tap against the current round and deals
 * the next one until either limit is reached.
 */
#include "game/exploration/SmallGame.h"

#include "engine/base/Random.h"

#include <algorithm>

namespace game::FindSmallOrBig {

using engine::Random;

void PlayControl::NewCount() {
    *this = {};
    NewGame();
}

void PlayControl::NewGame() {
    const bool isLeftBig = Random::Float() >= 0.5f;
    // Size and digit are drawn separately, so the big circle may hold the smaller digit.
    left = {isLeftBig ? ButtonType::LeftBig : ButtonType::LefTSmall, Random::Int(0, 10)};
    // The second digit is one of the nine that are left.
    const int other = Random::Int(0, 9);
    // Skips the left digit: if that is 4, then 0 to 3 stay and 4 to 8 become 5 to 9. The digits
    // never tie.
    right = {isLeftBig ? ButtonType::RightSmall : ButtonType::RightBig, other < left.num ? other : other + 1};
    trueResult = Random::Float() <= 0.5f ? ResultType::num : ResultType::Button;
}

bool PlayControl::Result(ButtonType type, int num) {
    const bool isRight = trueResult == ResultType::num ? num == std::max(left.num, right.num) : IsBig(type);
    ++(isRight ? totalCount : errorCount);
    if (totalCount < kAnswersToWin && errorCount < kErrorsToLose) {
        NewGame();
    } else {
        IsSucces = totalCount >= kAnswersToWin;
        isTiming = false;
    }
    return isRight;
}

void PlayControl::Advance(float seconds) {
    if (timer <= 0 || !isTiming) return;
    // Stopping at exactly 0 lets the comparison below hold, and the check above makes it happen
    // once.
    timer = std::max(0.0f, timer - seconds);
    if (timer == 0) IsSucces = false;
}

} // namespace game::FindSmallOrBig
