#include "benchmarks/common/Limits.h"
#include "benchmarks/common/PlayedGame.h"

#include "game/characters/screens/UIExhibitionRole.h"
#include "game/core/screens/UIManager.h"
#include "game/net/RankingMessages.h"
#include "game/social/Bounties.h"
#include "game/social/scene/ExhibitionRoleBehavior.h"
#include "game/social/screens/HaterTaskUI.h"
#include "game/social/screens/RankUI.h"
#include "game/social/screens/SystemNotificationUI.h"
#include "game/social/screens/UIIntegrated.h"

// What it costs to scroll a ranking of 1,000 players, and to open the windows of tasks, talents, mail, the book, last
// words, bounties and a statue. The real game runs in the hall, without drawing.

using namespace game;

namespace {

constexpr float kFrame = 1.0f / 45;

PlayedGame& Game() {
    static PlayedGame game("save achiever");
    return game;
}

long CountObjects(const Object& root) {
    return long(root.GetAllBelow<RectTransform>(true).size());
}

/// The call that opens a window for the first time, which is the slowest, and the frame that follows it.
void OpenWindow(benchmark::State& state, void (*show)(UIManager&, bool)) {
    World& world = Game().world;
    for (auto _ : state) {
        show(UIManager::Inst(), true);
        world.Frame(kFrame);
        state.PauseTiming();
        show(UIManager::Inst(), false);
        world.Frame(kFrame);
        state.ResumeTiming();
    }
    AtMostMilliseconds(state, 5);
}

void Records(UIManager& ui, bool open) {
    open ? ui.IntegratedUI->OpenIntegrated() : ui.IntegratedUI->Hide();
}
void Talents(UIManager& ui, bool open) {
    ui.ShowTalent2Panel(open);
}
void Mailbox(UIManager& ui, bool open) {
    ui.systemNotificationUI->Show(open);
}
void Book(UIManager& ui, bool open) {
    ui.ShowIllustrationPanel(open);
}
void LastWords(UIManager& ui, bool open) {
    ui.ShowDeadMessageAndFeePanel(open, DeadMessageAndFeeType::T_DEADMESSAGEANDFEE);
}
void Statue(UIManager& ui, bool open) {
    if (!open) return Game().Play("pass 0.3\ntap ButtonCloseStatue");
    const Object& statue = *Game().world.FindWithTag("ExhibitionRole");
    ui.exhibitionRoleUI->exhibitionRoleInfo->InitWithData(statue.Get<ExhibitionRoleBehavior>()->Data);
}
BENCHMARK_CAPTURE(OpenWindow, records, Records)->Iterations(1)->Repetitions(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWindow, talents, Talents)->Iterations(1)->Repetitions(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWindow, mailbox, Mailbox)->Iterations(1)->Repetitions(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWindow, book, Book)->Iterations(1)->Repetitions(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWindow, lastWords, LastWords)->Iterations(1)->Repetitions(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenWindow, statue, Statue)->Iterations(1)->Repetitions(1)->Unit(benchmark::kMillisecond);

/// The board asks the server as it opens, so the fastest bare request is taken off the fastest opening.
void OpenBountyBoard(benchmark::State& state) {
    const auto open = [&world = Game().world] {
        UIManager::Inst().haterTaskUI->OpenHaterTaskPanel();
        world.Frame(kFrame);
    };
    const auto millisecondsOf = [](auto call) {
        const auto start = std::chrono::steady_clock::now();
        call();
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    };
    double opening = INFINITY, request = INFINITY;
    for (auto _ : state) {
        request = std::min(request, millisecondsOf(FetchOpenBounties));
        opening = std::min(opening, millisecondsOf(open));
        Game().Play("pass 0.3\ntap ButtonCloseBounties");
    }
    AtMost(state, 5, std::max(0.0, opening - request), "ms without the request");
}
BENCHMARK(OpenBountyBoard)->Iterations(20)->Repetitions(1)->Unit(benchmark::kMillisecond);

void ScrollThousandRecords(benchmark::State& state) {
    GetPlayerBattlePowerRankingListResMessage ranking;
    for (int place = 0; place < 1000; ++place)
        ranking.List.push_back({place, Format("玩家{0}", place), 9000.0f - place});
    Game().server.Answer(MsgType::MT_GET_PLAYER_BATTLEPOWER_RANKING_LIST_REQ, ranking);
    Game().Play("tap ButtonIntegrated\npass 0.3\ntap RankTog\ntap BattlePowerRank");
    const Object& root = *UIManager::Inst().UIRoot;
    const RankScroRect& list = *root.GetBelow<RankScroRect>();
    Require(list.DataCount() == 1000, "the ranking has not arrived");

    // A brisk flick: one row a frame, down the list and up again.
    const float row = list.rowTemplate->Size().y;
    const long objects = CountObjects(root);
    int frame = 0;
    for (auto _ : state) {
        list.Content->SetAnchoredPosition({list.Content->AnchoredPosition().x, row * std::abs(frame++ % 1960 - 980)});
        Game().world.Frame(kFrame);
    }
    AtMostMilliseconds(state, 0.5);
    AtMost(state, 0, double(CountObjects(root) - objects), "new objects");
    Game().Play("tap FloorRank\ntap TaskTog\ntap ButtonCloseIntegrated");
}
BENCHMARK(ScrollThousandRecords)->Unit(benchmark::kMillisecond);

} // namespace
