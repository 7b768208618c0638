/*
 * Covers a floor with flat markers that show what its grid holds. CreateGrid only places them and
 * sets their cell; the colour comes from OnFrame, which reads the grid again each frame.
 */
#include "game/devtools/scene/Grid.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/scene/World.h"
#include "game/exploration/scene/LevelAgent.h"

namespace game {

static constexpr float kHeight = 0.01f;
static constexpr float kWidth = UnitPerGrid * 0.7f;

/// The floor shines through.
static Color ColorOf(GridObstacle obstacle) {
    if (obstacle == OT_WALL) return {0, 0, 1, 0.7f};
    if (obstacle == OT_DOOR) return {1, 0, 1, 0.7f};
    return {1, 1, 1, 0.7f};
}

void Grid::OnFrame(float) {
    // A marker without a cell keeps its colour. The others must stay below a LevelAgent, whose
    // grid they read.
    if (!autoUpdate || row < 0 || col < 0) return;
    const FloorGrid& grid = Owner()->GetInParents<LevelAgent>()->grid;
    Owner()->Get<MeshRenderer>()->color = ColorOf(grid.At(row, col).obstacle);
}

void CreateGrid(LevelAgent& level) {
    World& world = *level.GetWorld();
    const FloorGrid& grid = level.grid;
    for (int row = 0; row < grid.Depth(); ++row)
        for (int column = 0; column < grid.Width(); ++column) {
            Object& mark = world.Create("Grid", level.gridNode);
            // The half unit centres the marker: column 2 lies at 2.5 units.
            mark.Place().SetLocalPosition(
                {(float(column) + 0.5f) * UnitPerGrid, kHeight, (float(row) + 0.5f) * UnitPerGrid});
            // The quarter turn lays the marker, which is scaled in x and y, flat on the floor.
            mark.Place().SetLocalAngles({90, 0, 0});
            mark.Place().SetLocalScale({kWidth, kWidth, 1});
            mark.Add<MeshRenderer>();
            Grid& marker = mark.Add<Grid>();
            marker.row = row;
            marker.col = column;
            marker.autoUpdate = true;
        }
}

} // namespace game
