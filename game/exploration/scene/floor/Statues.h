#pragma once

#include "engine/scene/Object.h"
#include "game/records/Rankings.h"

// In the hall stand statues of the strongest players.

namespace game {

/// Asks the server for them. Without an answer the list stays as it was.
void UpdateTopPlayers(std::vector<TopPlayerDataItem>& players);
/// Puts the first of them on the stands of the scene.
void CreateStatues(const std::vector<TopPlayerDataItem>& players, Object& parent);

} // namespace game
