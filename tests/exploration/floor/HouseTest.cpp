/*
 * Reads the real maps from the content folder and checks them for design rather than for
 * correctness. ReadHouse collects the drawings that Map_main names, and Way finds the rooms a
 * player must cross from the start to the elevator. The first test wants a building of its own and
 * a box off that way on each map. The second loads materials from the built package, so it needs
 * both the source content and the package.
 */
#include "engine/base/Text.h"
#include "engine/compiler/Package.h"
#include "engine/graphics/Material.h"
#include "game/compiler/maps/MapCompiler.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <map>
#include <set>

// Checks the level design of the game's maps. The content build already checks that each can be finished.

using namespace testing;

namespace game {

/// Returns the maps of the floors above the hall, by name.
static std::map<std::string, LevelData> ReadHouse() {
    std::map<std::string, LevelData> house;
    const Source things = Source::Read("content/maps/things.yaml", "things.yaml");
    for (const std::string& line : Split(engine::ReadWhole("content/tables/Map_main.tsv"), '\n')) {
        const std::vector<std::string> cells = Split(line, '\t');
        // A first cell that is no number, such as a heading, counts as 0 and is skipped along with
        // row 0.
        if (cells.size() < 2 || ParseNumber<int>(cells[0]).value_or(0) < 1) continue;
        for (const std::string& name : Split(cells[1], '|'))
            house[name] = ReadMapDrawing(Source::Read("content/maps/" + name + ".yaml", name), things);
    }
    return house;
}

/// Returns the rooms on a shortest path between two rooms.
static std::set<unsigned> Way(const LevelData& map, unsigned from, unsigned to) {
    // Maps each room found to the one it was reached from. The start points to itself, so it
    // counts as found and isn't entered again.
    std::map<unsigned, unsigned> cameFrom{{from, from}};
    // Goes outwards one door at a time: rooms holds those found in the last round, and the search
    // ends when a round finds no new one.
    for (std::vector<unsigned> rooms{from}; !rooms.empty();) {
        std::vector<unsigned> next;
        for (const unsigned room : rooms)
            for (const DoorParam& door : map.doorParams) {
                if (door.roomId1 != room && door.roomId2 != room) continue;
                // The sum less this room leaves the other: for a door between 2 and 5, seen from
                // 2, it is 2 + 5 - 2 = 5.
                const unsigned other = door.roomId1 + door.roomId2 - room;
                // emplace keeps an existing entry, so a room remembers the first and thus shortest
                // way to it.
                if (cameFrom.emplace(other, room).second) next.push_back(other);
            }
        rooms = next;
    }
    // Walks back from the goal to the start, both included. If the goal was never reached, at()
    // throws.
    std::set<unsigned> way{to};
    while (!way.contains(from)) way.insert(to = cameFrom.at(to));
    return way;
}

TEST(House, EveryFloorHasAFaceAndADetourThatPays) {
    const std::map<std::string, LevelData> house = ReadHouse();
    ASSERT_THAT(house, SizeIs(Ge(20u)));
    // Holds, for each kind of building, the names of the maps it stands on. A kind marks a map as
    // special if its set is exactly that one name, however often it stands there.
    std::map<std::pair<unsigned, unsigned>, std::set<std::string>> places;
    for (const auto& [name, map] : house)
        for (const PlaceholderParam& thing : map.placeholderParams)
            if (thing.type == unsigned(EnumType::Building)) places[{thing.type, thing.subType}].insert(name);

    for (const auto& [name, map] : house) {
        SCOPED_TRACE(name);
        EXPECT_TRUE(std::ranges::any_of(places, [&](const auto& place) { return place.second == std::set{name}; }))
            << "nothing stands here that no other floor has";

        // The thing must exist, because the search result is used without a test. It is asked only
        // for the start and the elevator, which a map needs to be finished.
        const auto roomOf = [&](EnumType type, unsigned kind) {
            return std::ranges::find_if(map.placeholderParams,
                                        [&](const PlaceholderParam& thing) {
                                            return thing.type == unsigned(type) && thing.subType == kind;
                                        })
                ->roomId;
        };
        const std::set<unsigned> way = Way(map, roomOf(EnumType::Player, 0), roomOf(EnumType::Building, 0));
        EXPECT_TRUE(std::ranges::any_of(map.placeholderParams, [&](const PlaceholderParam& thing) {
            return thing.type == unsigned(EnumType::Box) && !way.contains(thing.roomId);
        })) << "there is no box aside of the way to the elevator";
    }
}

// One antialiased seam in its picture makes a wall translucent: it then hides nothing, and is slower to draw.
TEST(House, WallsAndFloorsAreOpaque) {
    // The package is looked for beside the test program, so the working directory doesn't matter
    // for it.
    engine::Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    for (int theme = 1; theme <= 4; ++theme)
        for (const char* pattern :
             {"Material/Floor{0}/floor", "Material/Wall{0}/sideWall", "Material/Wall{0}/BattleWall",
              "Material/Wall{0}/Random/littleWall_1", "Models/Door{0}/Materials/littleWall_1"}) {
            const std::string path = Format(pattern, theme);
            EXPECT_TRUE(engine::Resources::Load<engine::Material>(path)->texture->Opaque()) << path;
        }
}

} // namespace game
