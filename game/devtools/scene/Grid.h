#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"

// The developer's view of a floor's grid. LevelAgent::ShowGrid shows and hides it.

namespace game {

class LevelAgent;

/// The marker of one unit: blue in walls, magenta in doorways, else white.
class Grid final : public Component {
public:
    int row = -1, col = -1;
    /// Makes the marker take its colour from the grid in every frame.
    bool autoUpdate = false;

    FIELDS(Grid, row, col, autoUpdate)

    void OnFrame(float) override;
};

/// Lays a marker on each unit of the floor, below its `gridNode`.
void CreateGrid(LevelAgent& level);

} // namespace game
