/*
 * Checks the geometry of a floor, the fading of its walls and the handing out of its keys. One
 * drawing of three rooms, kMap, is compiled once and serves the grid tests, the placing of things
 * and the last wall sketch. Walls are compared as text sketches, so a failure shows the map
 * itself. The fading test is one long story in which each step builds on the one before, while the
 * key test scripts the random draws.
 */
#include "engine/base/Random.h"
#include "game/exploration/DoorKeys.h"
#include "game/exploration/WallFading.h"
#include "game/exploration/WallLine.h"
#include "tests/exploration/floor/DrawnMap.h"

#include <gmock/gmock.h>

#include <algorithm>

using namespace testing;

namespace game {

// Two rooms in front, the right one two cells wide, and one behind the left.
static const LevelData kMap = Drawn(R"(
####################################################
#                ###################################
#                ###################################
#                ###################################
#                ###################################
#                ###################################
#                ###################################
#                ###################################
#                ###################################
########D###########################################
#                #                                 #
#                #                                 #
#                #                  xx             #
#                #                                 #
#  SS            D                                 #
#                #                                 #
#                #                                 #
#                #                                 #
####################################################
)");

TEST(FloorGrid, TellsWhatBelongsToWhichRoomAndDoor) {
    const FloorGrid grid(kMap);
    // A cell is 16 units and shares its walls with its neighbours, so it adds 17 to the one wall
    // at the start: 3 * 17 + 1 = 52 across, 2 * 17 + 1 = 35 deep.
    EXPECT_EQ(grid.Width(), 52);
    EXPECT_EQ(grid.Depth(), 35);
    struct {
        // Row 0 is the front, the bottom line of the drawing, so rows count upwards there while
        // columns count from the left.
        int row, column;
        std::optional<int> room, door;
        GridObstacle obstacle;
    } units[] = {
        {1, 1, 0, {}, OT_EMPTY},    // the first room's corners
        {16, 16, 0, {}, OT_EMPTY},  //
        {0, 5, {}, {}, OT_WALL},    // the wall around it
        {16, 0, {}, {}, OT_WALL},   //
        {5, 18, 1, {}, OT_EMPTY},   // the wide room goes on
        {5, 34, 1, {}, OT_EMPTY},   // over the wall that isn't there
        {5, 50, 1, {}, OT_EMPTY},   // up to its right end
        {5, 51, {}, {}, OT_WALL},   //
        {18, 1, 2, {}, OT_EMPTY},   // behind
        {17, 1, {}, 1, OT_WALL},    // a door takes the whole side of its cell, its opening five units
        {17, 6, {}, 1, OT_DOOR},    //
        {17, 10, {}, 1, OT_DOOR},   //
        {17, 11, {}, 1, OT_WALL},   //
        {2, 17, {}, 0, OT_WALL},    //
        {3, 17, {}, 0, OT_DOOR},    //
        {7, 17, {}, 0, OT_DOOR},    //
        {8, 17, {}, 0, OT_WALL},    //
        {30, 40, {}, {}, OT_EMPTY}, // no room there
    };
    for (const auto& unit : units) {
        SCOPED_TRACE(Format("row {0}, column {1}", unit.row, unit.column));
        EXPECT_EQ(grid.At(unit.row, unit.column).RoomID(), unit.room);
        EXPECT_EQ(grid.At(unit.row, unit.column).DoorID(), unit.door);
        EXPECT_EQ(grid.At(unit.row, unit.column).obstacle, unit.obstacle);
    }
}

TEST(FloorGrid, FindsTheRoomBelowAPlace) {
    const FloorGrid grid(kMap);
    EXPECT_EQ(grid.RoomIdAt(0.5f, 0.5f), 0);
    // A unit is half a metre wide: 9.0 is column 18, the first inside the right room, and 8.49 is
    // row 16, the last before the wall behind.
    EXPECT_EQ(grid.RoomIdAt(9.0f, 8.49f), 1);
    EXPECT_EQ(grid.RoomIdAt(4.5f, 9.0f), 2);
    // Column 17 belongs to a door and to no room, yet a room is still given here, the one on the
    // left.
    EXPECT_EQ(grid.RoomIdAt(8.6f, 4), 0) << "a doorway";
    // The far edges are already outside: 52 units end at 26 and 35 at 17.5. A coordinate that is
    // not a number must find nothing either.
    for (const glm::vec2 outside : {glm::vec2(-0.1f, 1), {1, -0.1f}, {26, 1}, {1, 17.5f}, {std::nanf(""), 1}})
        EXPECT_FALSE(grid.Find(outside.x, outside.y)) << outside.x << ", " << outside.y;
}

TEST(FloorGrid, PutsThingsOnTheMiddleOfTheirFootprint) {
    // Room 1 begins at column 18, so x is 18 + 2 units plus half the border of 2, which makes 21
    // units or 10.5. In depth it is 1 + 4 + 1 = 6 units, or 3.
    const PlaceholderParam box{0, 1, 2, 4, 2, unsigned(EnumType::Box), 0};
    EXPECT_EQ(PlaceOf(box, kMap), glm::vec3(10.5f, 0, 3));
}

// Walls

/// Returns a text sketch of a map from above: + -- and | are walls, D is a door.
static std::string Sketch(const LevelData& map) {
    // A cell takes three columns and two lines, and one more of each closes the far side.
    const int width = int(map.cellSizeX) * 3 + 1, height = int(map.cellSizeY) * 2 + 1;
    std::vector<std::string> lines(height, std::string(width, ' '));
    const auto draw = [&](const WallLine& line, const std::string& sign) {
        const int row = height - 1 - line.y * 2 - (line.isOpposite ? 0 : 1);
        lines[row].replace(line.x * 3 + (line.isOpposite ? 1 : 0), sign.size(), sign);
    };
    for (const WallLine& wall : WallsOf(map)) draw(wall, wall.isOpposite ? "--" : "|");
    // Doors come after the walls and cover one character, so a wall left behind a door to the next
    // row would show as D-.
    for (const DoorParam& door : map.doorParams) draw(LineOf(door), "D");
    std::string sketch;
    // Blanks at the end are cut to match the literals. For a blank line the search gives npos, and
    // npos + 1 is 0, which leaves it empty.
    for (const std::string& line : lines) sketch += line.substr(0, line.find_last_not_of(' ') + 1) + "\n";
    return "\n" + sketch;
}

static LevelData Rooms(unsigned width, unsigned height, std::vector<RoomParam> rooms, std::vector<DoorParam> doors) {
    return {width, height, 1, std::move(rooms), std::move(doors), {}};
}

// The third map names the right room first in its door, which must still land between the cells.
// The fourth has a room two cells wide that starts in the second cell: no wall may cross its
// middle, and none may appear around the free cell.
TEST(WallLine, ClosesRoomsWhereTheyHaveNoDoor) {
    const std::pair<LevelData, const char*> maps[] = {
        {Rooms(1, 1, {{0, 1, 0, 0}}, {}), R"(
 --
|  |
 --
)"},
        {Rooms(1, 2, {{0, 1, 0, 0}, {1, 1, 0, 1}}, {{0, true, 0, 1, 0, 0, 0, 1}}), R"(
 --
|  |
 D
|  |
 --
)"},
        {Rooms(2, 1, {{0, 1, 0, 0}, {1, 1, 1, 0}}, {{0, false, 1, 0, 1, 0, 0, 0}}), R"(
 -- --
|  D  |
 -- --
)"},
        {Rooms(3, 1, {{0, 2, 1, 0}}, {}), R"(
    -- --
   |     |
    -- --
)"},
        {kMap, R"(
 --
|  |
 D  -- --
|  D     |
 -- -- --
)"},
    };
    for (const auto& [map, sketch] : maps) EXPECT_EQ(Sketch(map), sketch);
}

TEST(WallLine, StandsBetweenTheCells) {
    EXPECT_EQ((WallLine{false, 0, 0}.Middle()), glm::vec3(0.25f, 1.5f, 4.5f));
    // Walls are one unit thick, so the first has its middle at 0.25; the next begins 17 units on,
    // at 8.5, and has it at 8.75. Along the wall, 4.5 is the middle of the cell.
    EXPECT_EQ((WallLine{false, 1, 0}.Middle()), glm::vec3(8.75f, 1.5f, 4.5f));
    EXPECT_EQ((WallLine{true, 0, 1}.Middle()), glm::vec3(4.5f, 1.5f, 8.75f));
}

// Rendering

TEST(WallFading, HidesWhatStandsBetweenCameraAndPlayer) {
    WallFading fading;
    const auto expect = [&](const char* moment, std::vector<bool> things, std::vector<float> fronts) {
        SCOPED_TRACE(moment);
        for (int row = 0; row < int(things.size()); ++row) EXPECT_EQ(fading.DrawsThingsOf(row), things[row]) << row;
        for (int row = 0; row < int(fronts.size()); ++row)
            EXPECT_NEAR(fading.FrontAlpha(row), fronts[row], 1e-5f) << row;
    };
    // The player's own row keeps its things but loses its front; rows nearer the camera lose both.
    fading.Begin(2);
    expect("in the third row from the start", {false, false, true, true}, {0, 0, 0, 1});
    // Things of the row left behind vanish at once, while its neighbour's front has yet to start
    // fading.
    fading.Enter(3);
    expect("into the fourth", {false, false, false, true}, {0, 0, 0, 1});
    fading.Advance(0.25f);
    expect("on the way", {false, false, false, true}, {0, 0, 0, 0.75f});
    fading.Advance(0.25f);
    expect("there", {false, false, false, true}, {0, 0, 0, 0});
    // A fade lasts half a second and is not even: the first quarter second takes 1 to 0.75, the
    // second takes it to 0.
    EXPECT_FALSE(fading.Fading());
    fading.Enter(2);
    expect("and back", {false, false, true, true}, {0, 0, 0, 0.5f});
    fading.Advance(0.25f);
    // Entering another row in the middle of a fade finishes that fade: row 3 jumps to 1 while row
    // 2 starts at 0.5.
    fading.Enter(1);
    expect("on into the second at once", {false, true, true, true}, {0, 0, 0.5f, 1});
}

// Keys

TEST(DoorKeys, GivesEachKeyToAnotherMonster) {
    const auto doors = [](std::initializer_list<DoorType> types) {
        std::vector<DoorParam> params;
        for (const DoorType type : types) params.push_back({.type = unsigned(type)});
        return params;
    };
    constexpr DoorType none = DoorType::Unlocked, elevator = DoorType::Elevator, gold = DoorType::Gold;
    struct {
        std::size_t monsters;
        std::vector<DoorParam> doors;
        std::initializer_list<double> draws;
        // One entry per monster, with none for those that carry nothing. Two gold doors ask for
        // one gold key, a puzzle door for none, and with a single monster only the first kind of
        // key is given out.
        std::vector<DoorType> keys;
    } cases[] = {
        {3, doors({gold, none, elevator, gold}), {1, 1, 1, 0}, {gold, elevator, none}},
        {2, doors({none, DoorType::Puzzle}), {}, {none, none}},
        {1, doors({elevator, gold}), {0}, {elevator}},
        {0, doors({gold}), {}, {}},
    };
    for (const auto& one : cases) {
        Random::Script(one.draws);
        EXPECT_EQ(DrawKeys(one.monsters, one.doors), one.keys);
        EXPECT_EQ(Random::Scripted(), 0u);
    }
    // Leaves no scripted draw behind for later tests, even if an expectation above failed.
    Random::Script({});
}

} // namespace game
