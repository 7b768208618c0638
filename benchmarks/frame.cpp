#include "benchmarks/common/DrawnGame.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/Template.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/screens/BagWindow.h"
#include "game/social/screens/SystemNotificationUI.h"
#include "game/social/screens/UIIntegrated.h"

#include <fstream>

// What the real game costs when it is drawn: its busiest scenes, the first opening of its windows, and its memory.
// The benchmarks share one game and run in the order of this file.

using namespace game;

namespace {

constexpr int kTopFloor = 10;
constexpr int kMeasuredFrames = 300;
/// A window takes 0.15 seconds to come in.
constexpr int kOpeningFrames = 10;

DrawnGame& Game() {
    static DrawnGame game("save packed\npass 4");
    return game;
}

// Windows

struct Window {
    const char* panel;
    void (*show)(UIManager& ui, bool open);
};

const Window kBag{"Panel_Bag",
                  [](UIManager&, bool open) { open ? OpenBagWindow(PanelType::PT_BAG) : CloseBagWindow(); }};
const Window kTalents{"Panel_Talent2", [](UIManager& ui, bool open) { ui.ShowTalent2Panel(open); }};
const Window kWindows[] = {
    kBag,
    kTalents,
    {"Panel_Integrated",
     [](UIManager& ui, bool open) { open ? ui.IntegratedUI->OpenIntegrated() : ui.IntegratedUI->Hide(); }},
    {"Panel_Illustration", [](UIManager& ui, bool open) { ui.ShowIllustrationPanel(open); }},
    {"Panel_SystemNotification", [](UIManager& ui, bool open) { ui.systemNotificationUI->Show(open); }},
    {"Panel_ActivityUI", [](UIManager& ui, bool open) { ui.ShowActivityUI(open); }},
    {"Panel_DiamondAndCoinStore", [](UIManager& ui, bool open) { ui.ShowDiamondAndCoinStorePanel(open); }},
    {"Panel_Gamble", [](UIManager& ui, bool open) { ui.ShowGamblePanel(open); }},
    {"Panel_FloorSelect", [](UIManager& ui, bool open) { ui.ShowFloorSelectPanel(open); }},
    {"Panel_About", [](UIManager& ui, bool open) { ui.ShowAboutPanel(open); }},
    {"Panel_DeadMessageAndFee", [](UIManager& ui, bool open) { ui.ShowDeadMessageAndFeePanel(open); }},
};

/// Returns the slowest frame while the window comes in, the call that opens it included.
double Open(const Window& window) {
    Game().Frame();
    const auto start = std::chrono::steady_clock::now();
    window.show(UIManager::Inst(), true);
    Game().Frame();
    const std::chrono::duration<double, std::milli> first = std::chrono::steady_clock::now() - start;
    const double later = Game().Frames(kOpeningFrames).Percentile(100);
    Game().Play(Format("expect shown {0}", std::string_view(window.panel)));
    return std::max(first.count(), later);
}

void Close(const Window& window) {
    window.show(UIManager::Inst(), false);
    Game().Frames(2);
}

void DrawTheHall(benchmark::State& state) {
    Game().Play("expect status = GS_WAITINGROOM");
    Game().Frames(kOpeningFrames);
    for (auto _ : state) Game().Frames(kMeasuredFrames).ReportDrawn(state);
}
BENCHMARK(DrawTheHall)->Iterations(1)->Repetitions(1);

void MakeDrawCallsOfTheHall(benchmark::State& state) {
    FrameTimes times;
    for (auto _ : state) {
        Game().Frame();
        times.Add(Game().UntilCallsMade(), Game().DrawCalls());
    }
    if (times.mostCalls == 0) return state.SkipWithError("nothing was drawn");
    AtMost(state, 1.5, times.Percentile(50), "ms in the median frame");
}
BENCHMARK(MakeDrawCallsOfTheHall)->Iterations(kMeasuredFrames)->Repetitions(1);

/// Figures move and lamps flicker, but nothing is created and no text changes.
void StandInTheHall(benchmark::State& state) {
    long allocations = 0;
    for (auto _ : state) {
        const long before = Allocations();
        Game().Frame();
        allocations += Allocations() - before;
    }
    AtMost(state, 0, PerIteration(state, allocations), "allocations a frame");
}
BENCHMARK(StandInTheHall)->Iterations(kMeasuredFrames)->Repetitions(1);

void OpenEachWindowFirst(benchmark::State& state) {
    for (auto _ : state)
        for (const Window& window : kWindows) {
            // One frame may be lost.
            AtMost(state, 2 * 1000.0 / Shell::kFramesPerSecond, Open(window),
                   (std::string("ms ") + window.panel).c_str());
            Close(window);
        }
}
BENCHMARK(OpenEachWindowFirst)->Iterations(1)->Repetitions(1);

void DrawWindow(benchmark::State& state, const Window& window) {
    Open(window);
    for (auto _ : state) Game().Frames(kMeasuredFrames).ReportDrawn(state);
    Close(window);
}
BENCHMARK_CAPTURE(DrawWindow, bag, kBag)->Iterations(1)->Repetitions(1);
BENCHMARK_CAPTURE(DrawWindow, talents, kTalents)->Iterations(1)->Repetitions(1);

int CountObjects(const Object& root) {
    int count = 1;
    for (const auto& child : root.Children()) count += CountObjects(*child);
    return count;
}

void InstanceTheBagPanel(benchmark::State& state) {
    const auto panel = Resources::Load<Template>("Blueprints/UI/Panel_Bag");
    const int objects = panel ? CountObjects(panel->Root()) : 0;
    if (objects < 200) return state.SkipWithError("the bag's template is missing or too small");
    World world;
    FrameTimes times;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        Object& copy = world.Instance(panel->Root());
        times.Add(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count(), 0);
        copy.Destroy();
        world.Frame(0);
    }
    AtMost(state, 1, times.Percentile(50) * 200 / objects, "ms for 200 objects");
}
BENCHMARK(InstanceTheBagPanel)->Iterations(100)->Repetitions(1);

// Floors

struct Room {
    int floor = 0;
    glm::vec2 middle{0};
    int vertices = 0;
};

/// The player touches nothing, so that no fight or story begins.
void GoToFloor(int floor) {
    Game().Play(Format("seed 1\nfloor {0}", floor));
    for (Collider* collider : BattleManager::Instance().player->Owner()->GetAllBelow<Collider>(true))
        collider->SetEnabled(false);
}

void GoToRoom(glm::vec2 middle) {
    Game().Play(Format("hp 100\nplace {0},{1}\npass 1", middle.x, middle.y));
    Game().Frame();
}

/// Draws every room of every floor, and returns the one with the most to draw.
Room SeeAllRooms() {
    constexpr float cellSide = 8.5f, wall = 0.5f;
    Room fullest;
    for (int floor = 1; floor <= kTopFloor; ++floor) {
        GoToFloor(floor);
        for (const RoomParam& room : std::vector(BattleManager::Instance().levelAgent->levelData->roomParams)) {
            const glm::vec2 middle = (glm::vec2(room.cellX, room.cellY) + 0.5f) * cellSide + wall / 2;
            GoToRoom(middle);
            if (Game().Vertices() > fullest.vertices) fullest = {floor, middle, Game().Vertices()};
        }
    }
    GoToFloor(0);
    return fullest;
}

void DrawTheFullestRoom(benchmark::State& state) {
    const Room room = SeeAllRooms();
    GoToFloor(room.floor);
    GoToRoom(room.middle);
    for (auto _ : state) Game().Frames(kMeasuredFrames).ReportDrawn(state);
    GoToFloor(0);
}
BENCHMARK(DrawTheFullestRoom)->Iterations(1)->Repetitions(1);

double ResidentMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (double kilobytes = 0; word == "VmRSS:" && status >> kilobytes) return kilobytes / 1024;
    return INFINITY;
}

void SeeEverything() {
    for (const Window& window : kWindows) {
        Open(window);
        Close(window);
    }
    SeeAllRooms();
}

void MemoryAfterAllWasSeen(benchmark::State& state) {
    for (auto _ : state) {
        SeeEverything();
        const double seen = ResidentMegabytes();
        SeeEverything();
        SeeEverything();
        AtMost(state, 400, ResidentMegabytes(), "MB resident");
        // The allocator alone moves the figure by a megabyte or two.
        AtMost(state, 3, ResidentMegabytes() - seen, "MB more after two further rounds");
    }
}
BENCHMARK(MemoryAfterAllWasSeen)->Iterations(1)->Repetitions(1);

} // namespace
