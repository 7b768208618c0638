#pragma once

#include "game/records/Floor.h"

#include <optional>
#include <string>

namespace game {

/// Chooses the map file for the floor that the current role enters, and stores its index in the role. A resumed floor
/// gets the same map again. A fresh one prefers the map where the role of an accepted bounty died, then one where a
/// role of the player's died; otherwise the floor's maps take turns. Returns an empty name if there is no map.
std::string ChooseMap(const std::string& scene, int floor, bool useSaved);

/// Returns nothing, and logs why, for a map that is missing, unreadable or invalid.
std::optional<LevelData> ReadMap(const std::string& name);

} // namespace game
