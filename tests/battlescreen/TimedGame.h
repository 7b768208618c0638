#pragma once

#include "engine/base/Clock.h"
#include "tests/core/StartedGame.h"

namespace game {

/// A game in which real time passes only with the frames. Strikes and key hints are timed in real seconds.
class TimedGame : public StartedGame {
protected:
    TimedGame() { Clock::Hold(Clock::UnixTime()); }
    ~TimedGame() override { Clock::Release(); }
};

} // namespace game
