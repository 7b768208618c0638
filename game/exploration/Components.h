#pragma once

namespace game {

/// Lets templates name what stands on floors.
void AddFloorComponents();

} // namespace game
