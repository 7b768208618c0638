#pragma once

namespace game {

/// Lets templates name the components of this folder.
void AddNetComponents();

} // namespace game
