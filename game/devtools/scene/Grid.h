#pragma once

namespace engine {
class Object;
}

namespace game {

class LevelAgent;

/// For developers: lays a mark on each unit of a floor's grid, blue in walls, magenta in doorways, else
/// white. The result holds them all and goes with the floor. Only tools call it, so that the players'
/// program doesn't even contain it.
engine::Object& CreateGrid(LevelAgent& level);

} // namespace game
