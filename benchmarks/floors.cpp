/*
 * Makes a floor plan by hand, builds it through LevelAgent and measures the building and the
 * frames of a walk across it. LargestMap only fills lists of rooms, doors and things, and
 * BuildFloor turns them into objects in a world that OpenGame has prepared with systems, package,
 * tables and a saved game. The first benchmark rebuilds the floor in an otherwise empty world,
 * while the second also needs the stage with its player. Both build the floor before their loop,
 * so that loading pictures stays out of the figures.
 */
#include "benchmarks/common/Limits.h"

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/designdata/GlobalGameData.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/RoleStats.h"
#include "game/records/GameProgressData.h"

#include <algorithm>
#include <chrono>
#include <filesystem>

// What it costs to build the largest floor, 25 rooms with 40 doors between them and 200 things of all kinds, and to
// walk on it without drawing. The package lies beside this program.

using namespace game;

namespace {

// Rooms per side. The grid has 5 * 5 = 25 rooms and 2 * 5 * 4 = 40 doors.
constexpr unsigned kSide = 5;

/// The rooms take turns at these.
constexpr std::pair<EnumType, int> kLandmarks[] = {
    {EnumType::NPC, int(GlobalEnums::NPCType::MysticalMerchant)},
    {EnumType::Building, int(GlobalEnums::BuildingType::PurifyAltar)},
    {EnumType::Prop, int(GlobalEnums::PropType::TombstoneProp)},
    {EnumType::LeadBuilding, 0},
};

LevelData LargestMap() {
    LevelData map{kSide, kSide, 1, {}, {}, {}};
    // Links a room with its neighbour at x + 1, or at y + 1 if isOpposite is set, so a pair of
    // rooms gets its door once, from the lower number. From x = 1, y = 2 the doors lead from room
    // 11 to 12 and to 16. At the far edge there is no neighbour and no door.
    const auto addDoor = [&](unsigned x, unsigned y, bool isOpposite) {
        const unsigned nextX = x + !isOpposite, nextY = y + isOpposite;
        if (nextX == kSide || nextY == kSide) return;
        map.doorParams.push_back({unsigned(map.doorParams.size()), isOpposite, y * kSide + x, nextY * kSide + nextX, x,
                                  y, nextX, nextY, unsigned(DoorType::Unlocked)});
    };
    // A thing's first number is its index in the list, so things may only be appended.
    const auto addThing = [&](unsigned room, unsigned x, unsigned y, EnumType type, int kind) {
        map.placeholderParams.push_back(
            {unsigned(map.placeholderParams.size()), room, x, y, 2, unsigned(type), unsigned(kind)});
    };
    for (unsigned y = 0; y < kSide; ++y)
        for (unsigned x = 0; x < kSide; ++x) {
            // Counting row by row makes this equal to y * kSide + x, the number that addDoor
            // computes for both ends of a door. Swapping the loops would connect the wrong rooms.
            const unsigned room = unsigned(map.roomParams.size());
            map.roomParams.push_back({room, 1, x, y});
            addDoor(x, y, false);
            addDoor(x, y, true);
            addThing(room, 1, 1, EnumType::Monster, int(GlobalEnums::MonsterType::Monster1Mutants));
            addThing(room, 13, 1, EnumType::Monster, int(GlobalEnums::MonsterType::Monster3Bones));
            addThing(room, 1, 13, EnumType::Box, int(GlobalEnums::BoxType::TreasureBox));
            addThing(room, 13, 13, EnumType::Box, int(GlobalEnums::BoxType::GoldenBox));
            // The middle of each room stays free for the walk.
            addThing(room, 5, 1, EnumType::Obstacle, int(room % 4));
            // The remainder spreads the kinds over the rooms: 0 to 13 here and 0 to 19 in the next
            // line, so 25 rooms show each of them at least once.
            addThing(room, 9, 1, EnumType::RadomEventBuilding, int(room % 14));
            addThing(room, 9, 13, EnumType::HoloGraphic, int(room % 20));
            // Room 6 gets entry 6 % 4 = 2, the tombstone.
            const auto [type, kind] = kLandmarks[room % std::size(kLandmarks)];
            addThing(room, 4, 13, type, kind);
        }
    addThing(0, 8, 8, EnumType::Player, 0);
    return map;
}

// Prepares what a floor reads from outside its map: a saved game with one role, a bag and talents,
// and the player's values. It throws if the tables don't know role 20000.
void OpenGame(World& world) {
    Shell::AddSystems(world);
    AddEngineComponents();
    Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    GlobalGameData::Instance().LoadFiles();
    auto savedGame = std::make_unique<GameProgressData>();
    savedGame->Roles[0].emplace().ID = 20000;
    savedGame->BagItems[0].emplace();
    // With the highest talent every hazard pulses.
    savedGame->TalentProgress[0].emplace().Progress[TalentType::TT_OBSTACLE_SENSITIVITY] = 4;
    GameProgressData::Install(std::move(savedGame));
    BattleManager::Instance().playerInfo = GetPlayerInfo(20000, 1).value();
}

} // namespace

// ConstructLevel has to come first: it alone receives the map, and the later calls work on what
// the level holds by then.
void BuildFloor(LevelAgent& level, const LevelData& map) {
    level.ConstructLevel(map, false);
    level.CreateStaticObjects(false);
    level.CreateMonsters(false);
    level.CreateBoxes(false);
    level.CreateProps(false);
    level.CreateObstacles();
    level.CreateLeadObjects();
    level.CreateHoloGraphics(false);
    level.CreateRadomEventObjects(false);
    level.FadeRoomWall(0, 0);
}

void BuildLargestFloor(benchmark::State& state) {
    World world;
    OpenGame(world);
    LevelAgent& level = world.Create("LevelAgent").Add<LevelAgent>();
    const LevelData map = LargestMap();
    // Pictures are loaded with the first floor that shows them, and kept.
    BuildFloor(level, map);
    if (level.roomList.empty()) return state.SkipWithError("the package holds no art for floors");
    for (auto _ : state) {
        // The previous floor is deleted only at the end of a frame.
        state.PauseTiming();
        // A frame of no duration lets the deletion happen while the clock stands still. Without
        // it, old floors would pile up from one iteration to the next.
        world.Frame(0);
        state.ResumeTiming();
        BuildFloor(level, map);
    }
    AtMostMilliseconds(state, 20);
}
BENCHMARK(BuildLargestFloor)->Unit(benchmark::kMillisecond);

/// From room to room and back, through doors that open and close.
void WalkOnLargestFloor(benchmark::State& state) {
    World world;
    OpenGame(world);
    const auto stage = Resources::Load<Template>("Blueprints/FloorStage");
    const auto player = Resources::Load<Template>("Blueprints/Character/Rigs/Players/Explore/Player");
    if (!stage || !player) return state.SkipWithError("the package holds no floors");
    world.Instance(stage->Root());
    BattleManager& scene = BattleManager::Instance();
    // Loads a regular level first, then replaces its floor with the largest map, on the same
    // agent. The stage has to be in the world before, as the agent and the player are used through
    // the scene from here on.
    scene.LoadLevel("main", 0, false);
    LevelAgent& level = *scene.levelAgent;
    BuildFloor(level, LargestMap());
    // The position below lies in room 0, so the scene is told that the player is there and came
    // from there.
    scene.CurrRoomId = scene.LastRoomId = 0;
    scene.player->Owner()->Place().SetPosition({4.5f, 0.2f, 4});

    constexpr float seconds = 1.0f / 45;
    float time = 0;
    std::vector<double> frames;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        time += seconds;
        // The direction turns every four seconds of game time, that is every 180 frames. The 2000
        // iterations last about 44 seconds and so contain eleven legs and a bit.
        scene.player->Run({int(time / 4) % 2 == 0 ? 1 : -1, 0}, true);
        world.Frame(seconds);
        frames.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(frames);
    // Of 2000 sorted frames this takes index 1980, which leaves 19 slower ones out.
    AtMost(state, 0.5, frames[frames.size() * 99 / 100], "ms in 99 of 100 frames");
}
BENCHMARK(WalkOnLargestFloor)->Unit(benchmark::kMillisecond)->Iterations(2000);
