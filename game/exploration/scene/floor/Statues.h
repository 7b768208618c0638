#pragma once

#include "engine/scene/Object.h"
#include "game/records/Rankings.h"

// In the hall stand statues of the strongest players.

namespace game {

/// Fetches the top players, strongest first. Leaves the list unchanged if the request fails.
void UpdateTopPlayers(std::vector<TopPlayerDataItem>& players);
/// Places the first three players on the stands of the scene.
void CreateStatues(const std::vector<TopPlayerDataItem>& players, Object& parent);

} // namespace game
