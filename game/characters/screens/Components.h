#pragma once

namespace game {

/// Lets templates name the components of this folder.
void AddRoleScreenComponents();

} // namespace game
