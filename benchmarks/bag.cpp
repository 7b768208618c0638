#include "benchmarks/common/Limits.h"

#include "benchmarks/common/PlayedGame.h"
#include "engine/ui/Button.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/screens/BagWindow.h"

// What it costs to open a full bag, to turn its page and to tidy it: the press and the frame that follows it. All four
// pages of the bag and of the storage are full, and their pictures have been loaded.

using namespace game;

namespace {

constexpr float kFrame = 1.0f / 45;
constexpr double kLimit = 5;

/// Weapons alternate with full stacks of food, so that tidying leaves the place full.
void Fill(std::vector<BagTabData>& pages) {
    pages.resize(4);
    int cell = 0;
    ItemPlace(pages).ForEachCell([&](ItemPointer& item) {
        item = GenerateBagItemDataWithID(cell % 2 ? 50000 + cell / 2 : 68000 + cell / 2 % 38);
        if (item->stackable) item->num = ItemPlace::kStackLimit;
        ++cell;
    });
}

PlayedGame& GameWithFullBag() {
    static PlayedGame game("save packed");
    CloseBagWindow();
    Fill(TourSavedGame().CurrentBag()->tabs);
    Fill(TourSavedGame().StorageItems.tabs);
    game.Play("tap ButtonRightTab\npass 0.3\ntap ButtonTab2\ntap ButtonTab1\ntap BagCell(Clone)1");
    return game;
}

Button& ButtonNamed(std::string_view name) {
    return *UIManager::Inst().UIRoot->FindDeep(name)->Get<Button>();
}

void OpenFullBag(benchmark::State& state) {
    World& world = GameWithFullBag().world;
    const Button& key = ButtonNamed("ButtonRightTab");
    for (auto _ : state) {
        state.PauseTiming();
        CloseBagWindow();
        world.Frame(kFrame);
        state.ResumeTiming();
        key.clicked.Raise();
        world.Frame(kFrame);
    }
    AtMostMilliseconds(state, kLimit);
}
BENCHMARK(OpenFullBag)->Unit(benchmark::kMillisecond);

void TurnBagPage(benchmark::State& state) {
    World& world = GameWithFullBag().world;
    const std::array tabs{&ButtonNamed("ButtonTab2"), &ButtonNamed("ButtonTab1")};
    std::size_t turn = 0;
    for (auto _ : state) {
        tabs[turn++ % tabs.size()]->clicked.Raise();
        world.Frame(kFrame);
    }
    AtMostMilliseconds(state, kLimit);
}
BENCHMARK(TurnBagPage)->Unit(benchmark::kMillisecond);

void TidyFullBag(benchmark::State& state) {
    World& world = GameWithFullBag().world;
    const Button& tidy = ButtonNamed("ButtonPackUp");
    for (auto _ : state) {
        tidy.clicked.Raise();
        world.Frame(kFrame);
    }
    AtMostMilliseconds(state, kLimit);
}
BENCHMARK(TidyFullBag)->Unit(benchmark::kMillisecond);

} // namespace
