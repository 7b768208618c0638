#pragma once

namespace game {

/// Lets templates name every component class of the engine and the game. Each part of the game adds its
/// own here.
void AddComponents();

} // namespace game
