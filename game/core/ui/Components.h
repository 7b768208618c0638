#pragma once

namespace game {

/// Lets templates name every panel and what else lies over the world.
void AddInterfaceComponents();

} // namespace game
