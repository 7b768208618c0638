#pragma once

#include "engine/motion/Rig.h"

#include <string_view>

namespace game {

/// Checks that a rig has every animation and event that the game asks of it. A fight waits for the events at which
/// blows land, and would hang without them. Throws JsonError.
void CheckRepertoire(const engine::Rig& rig, std::string_view path);

} // namespace game
