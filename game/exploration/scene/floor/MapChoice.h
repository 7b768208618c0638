#pragma once

#include "game/records/Floor.h"

#include <optional>
#include <string>

namespace game {

/// The map file for the floor that the current role enters; empty if there is none. A saved floor is built
/// from the same map again. On a fresh one, the map of a bounty comes first, where the wanted role died;
/// then that of a dead role of the player's own; else the floor's maps take turns. The role remembers
/// which one it is.
std::string ChooseMap(const std::string& scene, int floor, bool useSaved);

/// Returns nothing, and logs why, for a map that is missing, unreadable or invalid.
std::optional<LevelData> ReadMap(const std::string& name);

} // namespace game
