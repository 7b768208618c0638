#pragma once

namespace game {

struct GameProgressData;

/// Gives the role in that slot the energy that it would have learnt on the training floors, unless it is still there.
void MakeUpForTutorial(GameProgressData& savedGame, int roleIdx);

} // namespace game
