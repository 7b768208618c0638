#pragma once

#include "engine/motion/Rig.h"

#include <string_view>

namespace game {

/// Checks that a figure knows all that the game will ask of it. Fights wait for the moments at which blows land,
/// so an animation without them would hold one up for good. Throws JsonError.
void CheckRepertoire(const engine::Rig& rig, std::string_view path);

} // namespace game
