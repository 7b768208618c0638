// Draws a floor with its grid into a picture: show_floor PACKAGE MAP PICTURE.png
// as in: build/play/show_floor build/play/package Floor1A /tmp/floor.png
//
// Each unit of the grid has a mark: blue in walls, magenta in doorways, else white.

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/graphics/Camera.h"
#include "game/designdata/GlobalGameData.h"
#include "game/devtools/scene/Grid.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/floor/MapChoice.h"
#include "game/records/GameProgressData.h"

#include <algorithm>
#include <iostream>

using namespace game;

namespace {

/// Builds the floor as on a first visit, without the walls, which would hide the grid's marks.
bool Build(LevelAgent& level, LevelData map) {
    if (!level.ConstructLevel(std::move(map), false)) return false;
    level.CreateStaticObjects(false);
    level.CreateObstacles();
    level.CreateBoxes(false);
    level.CreateProps(false);
    level.wallNode->SetActive(false);
    level.doorNode->SetActive(false);
    level.lightNode->SetActive(false);
    CreateGrid(level);
    level.ShowGrid(true);
    return true;
}

/// Adds a camera that shows the whole floor, at the game's pitch.
void AddCamera(World& world, const FloorGrid& grid) {
    constexpr float pitch = 48, wideToHigh = 16 / 9.0f, away = 60;
    const float width = float(grid.Width()) * UnitPerGrid, depth = float(grid.Depth()) * UnitPerGrid;
    const float steepness = glm::radians(pitch);
    Object& object = world.Create("MainCamera");
    object.tag = "MainCamera";
    object.Place().SetPosition({width / 2, away * std::sin(steepness), depth / 2 - away * std::cos(steepness)});
    object.Place().SetLocalAngles({pitch, 0, 0});
    Camera& camera = object.Add<Camera>();
    camera.halfHeight = std::max(width / wideToHigh, depth * std::sin(steepness)) / 2 + 1.5f;
    camera.ambient = {1, 1, 1, 1};
}

} // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "usage: show_floor PACKAGE MAP PICTURE.png\n";
        return 2;
    }
    AddEngineComponents();
    Shell::OpenPackage(arguments[1]);
    std::optional<LevelData> map = ReadMap(arguments[2]);
    if (!map) return 1;

    Shell shell({.title = "show_floor", .offscreen = true});
    World world;
    Shell::AddSystems(world);
    GlobalGameData::Instance().LoadFiles();
    GameProgressData::Install(std::make_unique<GameProgressData>());
    LevelAgent& level = world.Create("LevelAgent").Add<LevelAgent>();
    if (!Build(level, std::move(*map))) {
        std::cerr << "the package lacks the art set of " << arguments[2] << "\n";
        return 1;
    }
    AddCamera(world, level.grid);
    for (int i = 0; i < 3; ++i) shell.Frame(world);
    if (!shell.GetDisplay().SavePicture(arguments[3])) {
        std::cerr << arguments[3] << " can't be written\n";
        return 1;
    }
}
