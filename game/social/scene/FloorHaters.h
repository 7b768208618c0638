#pragma once

// What dead roles leave on a floor: haters, tombstones and last words. The records are those that the server sent
// for the floor, kept in the saved game. They come from other players, so one that can't be placed or built is left
// out with a log line.

namespace game {

class LevelAgent;

/// Adds them to a floor that was just built, and starts the last words. Call it once per floor.
void CreateHaterRelatedStuffs(LevelAgent& floor);

} // namespace game
