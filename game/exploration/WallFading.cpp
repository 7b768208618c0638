/*
 * Tracks the player's row and the one before it, and derives each front's opacity from the two.
 * While they differ a fade is running.
 */
#include "game/exploration/WallFading.h"

namespace game {

static constexpr float kDuration = 0.5f;

void WallFading::Begin(int row) {
    row_ = lastRow_ = row;
}

void WallFading::Enter(int row) {
    lastRow_ = row_;
    row_ = row;
    time_ = 0;
}

void WallFading::Advance(float seconds) {
    time_ += seconds;
    if (time_ >= kDuration) lastRow_ = row_;
}

float WallFading::FrontAlpha(int row) const {
    const bool isShown = row > row_, wasShown = row > lastRow_;
    if (isShown == wasShown) return isShown;
    // Opacity changes by 1 per second, so the duration is also the span. Going from row 2 to 3,
    // front 3 is at 0.8 after 0.2 seconds.
    return isShown ? 1 - kDuration + time_ : 1 - time_;
}

} // namespace game
