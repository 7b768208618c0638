/*
 * Plays one drawn game through windows, hall, floors and a fight, and holds frame times, draw
 * calls, allocations and resident memory against limits. Tour steps bring the game into a state, a
 * few frames let it settle, and only then are frames measured. The opening of windows is measured
 * in forked processes with games of their own, so it has to run before this process starts its
 * game. Later benchmarks take over the state that earlier ones leave, which is why those that go
 * elsewhere return to the hall, floor 0.
 */
#include "benchmarks/common/DrawnGame.h"

#include "engine/contacts/Collider.h"
#include "engine/scene/Template.h"
#include "game/core/scene/GlobalVariables.h"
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
// These frames are drawn but not judged. They take up the work that an arrival leaves behind.
constexpr int kFramesToSettle = 10;

// The game starts with the first call. In a process forked before that, the call starts a separate
// game, with nothing loaded by an earlier one.
DrawnGame& Game() {
    static DrawnGame game("save packed\npass 4");
    return game;
}

// Windows

/// What a player opens, as the steps of a tour. Only those of `open` are drawn and measured.
struct Window {
    // Only names the window in the report. Whether it has opened shows when the steps of `close`
    // find their buttons.
    const char* panel;
    const char* open;
    const char* close;
    const char* approach = "";
    /// Tells apart the pages of one panel.
    const char* page = "";
};

constexpr const char* kInteract = "tap Panel_Keys/ButtonInteract";
constexpr const char* kCloseBag = "tap Panel_RightTab/ButtonCloseBag";

/// Leaves the arms dealer first, since his interact button appears only on arrival.
constexpr const char* kToTheArmsDealer = "place 13,4\nplace WeaponSeller\ntap Panel_Keys/ButtonInteract\npass 0.3";

// This window and the next have names of their own because DrawWindow measures them again, apart
// from the list.
const Window kBag{"Panel_Bag", "tap Panel_Keys/ButtonRightTab", kCloseBag};
const Window kTalents{"Panel_Talent2", "tap Panel_Keys/ButtonTalent", "tap ButtonCloseTalent"};
// The order matters, since entries build on what earlier ones leave. The merchant's entry goes to
// floor 1, where the map, the capsule and the revival are then used. The revival stays open when
// its entry ends, because the last words are opened from it, and their closing steps revive the
// player and hand out an item. The last entry returns to floor 0, so the whole list can be played
// again.
const Window kWindows[] = {
    kBag,
    kTalents,
    {"Panel_Integrated", "tap Panel_Keys/ButtonIntegrated", "tap ButtonCloseIntegrated"},
    {"Panel_Illustration", "tap Panel_Keys/ButtonIllustration", "tap ButtonCloseIllustration"},
    {"Panel_SystemNotification", "tap Panel_Keys/ButtonSystemMessage", "tap ButtonCloseMail"},
    {"Panel_ActivityUI", "tap Panel_Keys/ButtonActivity", "tap ButtonCloseSignIn"},
    {"Panel_HaterTask", "tap Panel_Keys/ButtonHaterTask", "tap ButtonCloseBounties"},
    {"Panel_DiamondAndCoinStore", "tap Panel_Keys/ButtonStore", "tap Panel_DiamondAndCoinStore/ButtonCloseStore"},
    {"Panel_About", "tap Panel_Keys/ButtonSet", "tap Panel_About/Button_Close"},
    {"Panel_Feedback", "tap Panel_About/Button_Feedback",
     "tap Panel_Feedback/Button_Close\ntap Panel_About/Button_Close", "tap Panel_Keys/ButtonSet\npass 0.3"},
    {"Panel_ExhibitionRole", "tap 768,545", "tap ButtonCloseStatue"},

    // The stations of the hall.
    {"Panel_LevelUp", kInteract, "tap Panel_LevelUp/ButtonCancel", "place Rapper"},
    {"Panel_DialogStrengthenRefine", kInteract, "tap Panel_DialogStrengthenRefine/Close", "place WeaponSeller"},
    {"Panel_Bag", "tap Panel_DialogStrengthenRefine/ButtonStrengthen", kCloseBag, kToTheArmsDealer, "strengthening"},
    {"Panel_Bag", "tap Panel_DialogStrengthenRefine/ButtonRefine", kCloseBag, kToTheArmsDealer, "refining"},
    {"Panel_Bag", "tap Panel_DialogYesNo/ButtonYes", kCloseBag,
     "place WeaponCupboard\ntap Panel_Keys/ButtonInteract\npass 0.3", "storage"},
    {"Panel_LuckyWheel", kInteract, "tap ButtonCloseWheel", "place Corgi"},
    {"Panel_Gamble", kInteract, "tap Panel_Gamble/ButtonCloseStore", "place Playstation"},
    {"Panel_SmallGameUI", "tap Panel_DialogYesNo/ButtonYes",
     "tap Panel_SmallGameUI/Intro/Go\ntap Panel_SmallGameUI/Close",
     "place SGAngel\ntap Panel_Keys/ButtonInteract\npass 0.3"},
    {"Panel_FloorSelect", "wait Panel_FloorSelect", "tap Panel_FloorSelect/ButtonClose",
     "place 13,4\nwalk 13,5\nwalk 13,9"},

    // What a floor offers.
    {"Panel_MedicineAndEquipmentStore", kInteract, "tap Panel_MedicineAndEquipmentStore/ButtonCloseStore",
     "floor 1\nnomonsters\nplace MysticalMerchant"},
    {"Panel_Map", "tap Panel_Map/Small/Map/Window", "tap Panel_Map/Close"},
    {"Panel_Back", "tap Panel_RightTab/ButtonUse",
     "tap Panel_Back/ButtonCancel\npass 0.3\ntap Panel_RightTab/ButtonCloseBag",
     "tap Panel_Keys/ButtonRightTab\npass 0.3\ntap Panel_Bag/BagCell(Clone)9"},

    // A farewell capsule, the last words, and a revival.
    {"Panel_DialogRevive", "tap Panel_DialogYesNo/ButtonYes", "expect usable Panel_DialogRevive/ButtonRevive",
     "diamonds 999\ntap Panel_Keys/ButtonRightTab\npass 0.3\ntap Panel_Bag/BagCell(Clone)10\n"
     "tap Panel_RightTab/ButtonUse\npass 0.3"},
    {"Panel_DeadMessageAndFee", "tap ButtonHaterWithTask",
     "tap Panel_DeadMessageAndFee/ButtonClose\npass 0.3\ntap Panel_DialogRevive/ButtonRevive\npass 0.3\n"
     "tap Panel_DialogYesNo/ButtonYes\nitem 61001"},

    {"Panel_RadomEventUI", "place 18.75,13.75", "tap Panel_RadomEventUI/Close", "floor 2\nnomonsters"},
    {"Panel_JigsawPanel", kInteract, "tap Panel_JigsawPanel/Close\nfloor 0",
     "floor 4\nnomonsters\nplace 21.5,12\nwalk 21.5,9"},
};

/// Returns the slowest frame while the window comes in, the one with the tap included.
double Open(const Window& window) {
    // The game alternates between the two maps of a floor. These steps are for the first.
    for (int floor = 1; floor <= kTopFloor; ++floor) GlobalVariables::Instance().mapRandomRecord[floor] = 1;
    // The seed comes before the approach, so that chance takes the same course in each round.
    Game().Play(Format("seed 1\n{0}", std::string_view(window.approach)));
    Game().Frames(kFramesToSettle);
    // The hundredth percentile is the last of the sorted times, hence the slowest frame. The
    // quarter of a second after the tap covers the window's arrival.
    return Game().PlayDrawn(Format("{0}\npass 0.25", std::string_view(window.open))).Percentile(100);
}

/// Fails if the window hasn't opened.
void Close(const Window& window) {
    // Play throws when a step fails, for example when the button to close isn't there.
    Game().Play(Format("{0}\npass 0.3", std::string_view(window.close)));
}

/// Comes before the benchmarks that start a game in this process.
void OpenEachWindowFirst(benchmark::State& state) {
    // The figures keep the order of kWindows, by which they get their names below.
    const auto openAll = [] {
        std::vector<double> slowest;
        for (const Window& window : kWindows) {
            slowest.push_back(Open(window));
            Close(window);
        }
        return slowest;
    };
    std::vector<double> slowest;
    // Several new processes go through the whole list, and each window gets the median of its
    // slowest frames.
    for (auto _ : state) slowest = MedianOfStarts(openAll);
    // Panel and page together make the unit. Without the page, the four openings of the bag would
    // share one counter and overwrite each other.
    for (std::size_t i = 0; i < slowest.size(); ++i)
        // One frame may be lost.
        AtMost(state, 2 * 1000.0 / Shell::kFramesPerSecond, slowest[i],
               Format("ms {0} {1}", std::string_view(kWindows[i].panel), std::string_view(kWindows[i].page)).c_str());
}
BENCHMARK(OpenEachWindowFirst)->Iterations(1)->Repetitions(1);

// Stops with an error if the game isn't in the hall, rather than measure another scene.
void DrawTheHall(benchmark::State& state) {
    Game().Play("expect status = GS_WAITINGROOM");
    Game().Frames(kFramesToSettle);
    for (auto _ : state) Game().Frames(kMeasuredFrames).ReportDrawn(state);
}
BENCHMARK(DrawTheHall)->Iterations(1)->Repetitions(1);

// Takes the time until the draw calls are made and leaves out the wait for the graphics to finish,
// so it shows the processor's share of a frame.
void MakeDrawCallsOfTheHall(benchmark::State& state) {
    FrameTimes times;
    for (auto _ : state) {
        Game().Frame();
        times.Add(Game().UntilCallsMade(), Game().DrawCalls());
    }
    // Without this, a game that draws nothing would pass with excellent times.
    if (times.mostCalls == 0) return state.SkipWithError("nothing was drawn");
    AtMost(state, 1.5, times.Percentile(50), "ms in the median frame");
}
BENCHMARK(MakeDrawCallsOfTheHall)->Iterations(kMeasuredFrames)->Repetitions(1);

/// Figures move and lamps flicker, but nothing is created and no text changes.
void StandInTheHall(benchmark::State& state) {
    long allocations = 0;
    for (auto _ : state) {
        const long before = Allocations();
        // Calls Frame rather than Frames, whose growing list of times would itself allocate. The
        // limit is zero, so a single allocation in 300 frames, 0.0033 a frame, is a miss.
        Game().Frame();
        allocations += Allocations() - before;
    }
    AtMost(state, 0, PerIteration(state, allocations), "allocations a frame");
}
BENCHMARK(StandInTheHall)->Iterations(kMeasuredFrames)->Repetitions(1);

// The slowest frame of the opening is dropped here, as only the open window counts.
void DrawWindow(benchmark::State& state, const Window& window) {
    Open(window);
    for (auto _ : state) Game().Frames(kMeasuredFrames).ReportDrawn(state);
    Close(window);
}
BENCHMARK_CAPTURE(DrawWindow, bag, kBag)->Iterations(1)->Repetitions(1);
BENCHMARK_CAPTURE(DrawWindow, talents, kTalents)->Iterations(1)->Repetitions(1);

// Counts the root itself too, so an object without children gives 1.
int CountObjects(const Object& root) {
    int count = 1;
    for (const auto& child : root.Children()) count += CountObjects(*child);
    return count;
}

void InstanceTheBagPanel(benchmark::State& state) {
    const auto panel = Resources::Load<Template>("Blueprints/UI/Panel_Bag");
    const int objects = panel ? CountObjects(panel->Root()) : 0;
    // A missing template counts as 0 objects and ends here as well, which also keeps the division
    // below from dividing by zero.
    if (objects < 200) return state.SkipWithError("the bag's template is missing or too small");
    World world;
    FrameTimes times;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        Object& copy = world.Instance(panel->Root());
        times.Add(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count(), 0);
        copy.Destroy();
        // Destroyed copies go at the end of a frame. Running one outside the measured span keeps
        // them from piling up over the iterations.
        world.Frame(0);
    }
    // Scales the median to 200 objects, so the limit stays fair when the panel grows: 1.6 ms for
    // 400 objects count as 0.8 ms.
    AtMost(state, 1, times.Percentile(50) * 200 / objects, "ms for 200 objects");
}
BENCHMARK(InstanceTheBagPanel)->Iterations(100)->Repetitions(1);

// Floors

struct Room {
    // The middle is in the coordinates of the tour's `place` step. With 0 vertices at first, any
    // room that draws something replaces the empty start.
    int floor = 0;
    glm::vec2 middle{0};
    int vertices = 0;
};

/// Turns the player's colliders on or off. Without them, no fight or story begins.
void LetPlayerTouch(bool touches) {
    for (Collider* collider : BattleManager::Instance().player->Owner()->GetAllBelow<Collider>(true))
        collider->SetEnabled(touches);
}

// Floor 0 is the hall, where the player needs colliders again. They are switched after the change
// of floor, on the player that the scene holds by then.
void GoToFloor(int floor) {
    Game().Play(Format("seed 1\nfloor {0}", floor));
    LetPlayerTouch(floor == 0);
}

// The second after arrival passes undrawn. The single frame at the end is drawn, so that
// Vertices() tells about this room and not the one before.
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
        // Loops over a copy, so the loop doesn't depend on the level's own list while steps are
        // played.
        for (const RoomParam& room : std::vector(BattleManager::Instance().levelAgent->levelData->roomParams)) {
            // Cell (1, 2) has its middle at 1.5 * 8.5 + 0.25 = 13 and 2.5 * 8.5 + 0.25 = 21.5.
            const glm::vec2 middle = (glm::vec2(room.cellX, room.cellY) + 0.5f) * cellSide + wall / 2;
            GoToRoom(middle);
            if (Game().Vertices() > fullest.vertices) fullest = {floor, middle, Game().Vertices()};
        }
    }
    GoToFloor(0);
    return fullest;
}

// The search happens before the loop. It ends in the hall, so floor and room have to be entered
// again.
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
    // An infinite figure misses its limit, so memory that can't be read doesn't pass as little
    // memory.
    return INFINITY;
}

// The fight itself is drawn, so that what it shows is loaded and counts towards the memory. The
// steps around it only lead there and back.
void SeeAFight() {
    Game().Play("floor 1\nnomonsters\nhp 500");
    Game().PlayDrawn("fight 30001\nfightuntil turn opponent = 11\nwait Panel_BattleSettlement\npass 1.3");
    Game().Play("tap Panel_BattleSettlement/Button_OK\nfloor 0");
}

// Starts and ends in the hall with its windows closed, which lets rounds follow each other.
void SeeEverything() {
    for (const Window& window : kWindows) {
        Open(window);
        Close(window);
    }
    SeeAFight();
    SeeAllRooms();
}

// The first round loads everything that is kept, so the two further rounds should add next to
// nothing. Growth beyond the limit means that something piles up with each visit. It runs last,
// after the other benchmarks have used the same game.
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
