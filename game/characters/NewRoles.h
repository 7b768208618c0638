#pragma once

namespace game {

struct GameProgressData;

/// Once the account has finished the tutorial, gives the role in that slot what the tutorial would have given it.
void MakeUpForTutorial(GameProgressData& savedGame, int roleIdx);

} // namespace game
