/*
 * Checks the way from a map drawing to a floor that can be played. Most tests start from
 * kTwoRooms, a small map without faults, and spoil one thing at a time. Drawn reports mistakes in
 * the text by throwing, FindMapFault finds data that can't be built, and FindUnfairness finds a
 * map that can be built but not finished or used properly. The last two return a description,
 * which is empty for a good map. CheckThings compares the things a map names with the tables and
 * the package.
 */
#include "engine/compiler/Source.h"
#include "game/compiler/maps/Fairness.h"
#include "game/records/MapFaults.h"
#include "tests/base/TestFolder.h"
#include "tests/exploration/floor/DrawnMap.h"

#include <gmock/gmock.h>

#include <functional>

using namespace testing;

namespace game {

// A line is two units deep and a character one unit wide. The box is three units each way and so
// takes three characters on two lines.
static const std::string kTwoRooms = R"(
###################################
#  EEEEEE        #                #
#  EEEEEE        #     11         #
#  EEEEEE        #                #
#                #                #
#  SS            D                #
#                #     xxx        #
#                #     xxx        #
#                #                #
###################################
)";

// Changes only the first match, so the old text must be long enough to hit the right place: the
// first xxx is the upper line of the box. Text that isn't found fails the test, and replace then
// throws.
static std::string With(std::string drawing, const std::string& old, const std::string& changed) {
    const std::size_t at = drawing.find(old);
    EXPECT_NE(at, drawing.npos) << old;
    return drawing.replace(at, old.size(), changed);
}

TEST(MapDrawing, GivesRoomsDoorsAndThings) {
    const LevelData map = Drawn(kTwoRooms);
    // Positions count from the room's front left corner: the line with SS has three lines of two
    // units before it, which gives Y:6. The wide comma before the door's Type is part of the text
    // that ToString writes.
    EXPECT_EQ(map.ToString(),
              "CellSizeX:2, CellSizeY:1, Theme:1\n"
              "RoomParams: Size:2\n"
              "RoomParam: ID:0, Size:1, CellX:0, CellY:0\n"
              "RoomParam: ID:1, Size:1, CellX:1, CellY:0\n"
              "DoorParams: Size:1\n"
              "DoorParam: ID:0, IsOpposite:False, RoomID1:0, RoomID2:1, Room1CellX:0, Room1CellY:0, Room2CellX:1, "
              "Room2CellY:0， Type:0\n"
              "PlaceholderParams: Size:4\n"
              "PlaceholderParam: ID:0, RoomID:0, X:2, Y:6, BorderLength:2, Type:1, SubType:0\n"
              "PlaceholderParam: ID:1, RoomID:0, X:2, Y:10, BorderLength:6, Type:3, SubType:0\n"
              "PlaceholderParam: ID:2, RoomID:1, X:5, Y:2, BorderLength:3, Type:5, SubType:0\n"
              "PlaceholderParam: ID:3, RoomID:1, X:5, Y:12, BorderLength:2, Type:2, SubType:1\n");
    // Both checks must pass here, or the tests below couldn't tell their own change from a fault
    // that was there before.
    EXPECT_EQ(FindMapFault(map), "");
    EXPECT_EQ(FindUnfairness(map), "");
}

TEST(MapDrawing, TellsWhereItIsWrong) {
    const std::tuple<const char*, const char*, const char*> mistakes[] = {
        {"#  SS", "#  ??", "nothing says what \"?\" is"},
        {"11", " 11", "not as long as the first"},
        {"xxx        #\n", "x x        #\n", "must be 2 lines high"},
        {"D", "q", "\"q\" is no door"},
        {"#\n#  SS", "D\n#  SS", "wall around the map"},
    };
    for (const auto& [old, changed, problem] : mistakes)
        EXPECT_THAT([&] { Drawn(With(kTwoRooms, old, changed)); }, ThrowsMessage<ContentError>(HasSubstr(problem)))
            << changed;
}

TEST(MapThings, AreAllThereOnTheFloor) {
    const TestFolder content;
    Files::Write("maps/Floor.yaml", "things:\n"
                                    "  1: Monster Monster1Mutants\n"
                                    "  2: Monster Monster120DeathQuarterback\n"
                                    "  p: Building Podium\n");
    engine::Problems problems;
    CheckThings(content.Path(), std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package", problems);
    // Each problem points at the line and column where the thing's value begins. Monster1Mutants
    // is named in neither, so it passes.
    EXPECT_THAT(problems.All(), ElementsAre(EndsWith("/maps/Floor.yaml:3:6: there is no row 30120 in Monster_Monster"),
                                            EndsWith(":4:6: there is no Blueprints/Building/Podium.template")));
}

TEST(MapFaults, FindsWhatLeadsNowhere) {
    // Each change breaks one rule. A thing at x 15 with a border of 2 would end at 17 in a room of
    // 16 units. The y of 4000000000 would turn negative as a signed 32-bit number and slip under
    // an upper limit.
    const std::pair<std::function<void(LevelData&)>, const char*> faults[] = {
        {[](LevelData& map) { map.cellSizeX = 0; }, "can't be built"},
        {[](LevelData& map) { map.roomParams.clear(); }, "no room"},
        {[](LevelData& map) { map.roomParams[1].id = 5; }, "has the ID 5"},
        {[](LevelData& map) { map.roomParams[1].size = 2; }, "outside the map"},
        {[](LevelData& map) { map.roomParams[1].cellX = 0; }, "overlap"},
        {[](LevelData& map) { map.doorParams[0].id = 1; }, "has the ID 1"},
        {[](LevelData& map) { map.doorParams[0].type = 4; }, "no known kind"},
        {[](LevelData& map) { map.doorParams[0].roomId2 = 2; }, "isn't there"},
        {[](LevelData& map) { map.doorParams[0].room2CellX = 0; }, "isn't its room's"},
        {[](LevelData& map) { map.doorParams[0].isOpposite = true; }, "don't touch"},
        {[](LevelData& map) { map.placeholderParams[0].roomId = 9; }, "isn't there"},
        {[](LevelData& map) { map.placeholderParams[0].x = 15; }, "doesn't fit"},
        {[](LevelData& map) { map.placeholderParams[0].y = 4000000000u; }, "doesn't fit"},
        {[](LevelData& map) { map.placeholderParams[0].type = 2; }, "no place to start"},
    };
    for (const auto& [change, fault] : faults) {
        // Compiled anew for each case, because the change alters the map in place.
        LevelData map = Drawn(kTwoRooms);
        change(map);
        EXPECT_THAT(FindMapFault(map), HasSubstr(fault));
    }
}

TEST(MapFairness, LetsEveryFloorBeFinished) {
    using Change = std::function<void(LevelData&)>;
    const auto drop = [](EnumType type) -> Change {
        // Takes the type by value, since the change is called long after drop has returned.
        return [type](LevelData& map) {
            std::erase_if(map.placeholderParams, [&](const auto& thing) { return thing.type == unsigned(type); });
        };
    };
    const auto add = [](LevelData& map, PlaceholderParam thing) {
        // The ID always follows the position in the list, so the 0 that callers pass first is
        // replaced.
        thing.id = unsigned(map.placeholderParams.size());
        map.placeholderParams.push_back(thing);
    };
    const auto building = unsigned(EnumType::Building), prop = unsigned(EnumType::Prop), npc = unsigned(EnumType::NPC);
    const auto merchant = unsigned(GlobalEnums::NPCType::MysticalMerchant);
    // Furniture from wall to wall, and something behind it.
    const auto hide = [&](LevelData& map) {
        // Two pieces of 8 units fill the room's whole depth of 16, from x 6 to 13.
        add(map, {0, 1, 6, 0, 8, building, 100}), add(map, {0, 1, 6, 8, 8, building, 100});
        // The drawing has four things, 0 to 3, and the furniture takes 4 and 5, so this one is the
        // placeholder 6 that a case below names.
        add(map, {0, 1, 15, 7, 1, prop, 0});
    };
    // The only monster stands in room 1, behind this door, so the gold key would be locked in with
    // it. The cases that add to this lock take the monster away or double the door.
    const auto lock = [](LevelData& map) { map.doorParams[0].type = unsigned(DoorType::Gold); };
    const auto puzzle = [](LevelData& map) { map.doorParams[0].type = unsigned(DoorType::Puzzle); };
    const auto hazard = unsigned(EnumType::Obstacle), event = unsigned(EnumType::RadomEventBuilding);
    const std::pair<Change, const char*> changes[] = {
        {[&](LevelData& map) { hide(map), map.placeholderParams[4].type = hazard; }, "can't be reached"},
        {[&](LevelData& map) {
             puzzle(map);
             // The drawing has a single building, so the first match is the elevator. At x 10 its
             // border of 6 just fits into the 16 units of room 1.
             PlaceholderParam& elevator = *std::ranges::find(map.placeholderParams, building, &PlaceholderParam::type);
             elevator.roomId = 1, elevator.x = 10;
         },
         "the elevator lies behind a puzzle door"},
        {[&](LevelData& map) {
             puzzle(map), add(map, {0, 0, 13, 1, 3, event, 0});
         },
         "and door 0 are so near"},
        {[&](LevelData& map) {
             puzzle(map), add(map, {0, 0, 13, 13, 3, npc, merchant});
         },
         "and door 0 are so near"},
        {drop(EnumType::Player), "one place to start"},
        {drop(EnumType::Building), "one elevator"},
        {lock, "the key to its own room"},
        {[&](LevelData& map) { lock(map), drop(EnumType::Monster)(map); }, "fewer monsters than keys"},
        {[&](LevelData& map) { lock(map), map.doorParams.push_back(map.doorParams[0]); }, "opens only one"},
        {[](LevelData& map) { map.doorParams.clear(); }, "can't be reached"},
        {[](LevelData& map) { map.placeholderParams[2].x = 0, map.placeholderParams[2].y = 8; }, "in the way"},
        {hide, "placeholder 6 in room 1 can't be reached"},
        {[&](LevelData& map) {
             // The elevator covers x 2 to 7, so only one free unit lies between it and this
             // character.
             add(map, {0, 0, 9, 10, 2, npc, 5});
         },
         "one can't choose"},
        {[&](LevelData& map) {
             // The merchant is refused with two free units between it and the elevator.
             add(map, {0, 0, 10, 13, 3, npc, merchant});
         },
         "one can't choose"},
        {[&](LevelData& map) {
             // These two touch: the first covers x 8 to 12 and the second starts at 13.
             add(map, {0, 1, 8, 0, 5, unsigned(EnumType::HoloGraphic), 0});
             add(map, {0, 1, 13, 0, 3, prop, unsigned(GlobalEnums::PropType::TombstoneProp9)});
         },
         "one can't choose"},
    };
    for (const auto& [change, problem] : changes) {
        LevelData map = Drawn(kTwoRooms);
        change(map);
        // Only part of the message is compared, so its wording may change around that part.
        EXPECT_THAT(FindUnfairness(map), HasSubstr(problem));
    }
}

} // namespace game
