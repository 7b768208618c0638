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

template <class Call> double MillisecondsOf(Call call) {
    const auto start = std::chrono::steady_clock::now();
    call();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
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

struct Window {
    const char* name;
    void (*show)(UIManager&, bool);
};
constexpr Window kWindows[] = {{"records", Records}, {"talents", Talents},      {"mailbox", Mailbox},
                               {"book", Book},       {"last words", LastWords}, {"statue", Statue}};

/// Times the call that opens each window for the first time, which is the slowest, and the frame that follows it.
std::vector<double> OpenAll() {
    World& world = Game().world;
    std::vector<double> openings;
    for (const Window& window : kWindows) {
        openings.push_back(MillisecondsOf([&] {
            window.show(UIManager::Inst(), true);
            world.Frame(kFrame);
        }));
        window.show(UIManager::Inst(), false);
        world.Frame(kFrame);
    }
    return openings;
}

/// Comes before the benchmarks that start a game in this process.
void OpenEachWindowFirst(benchmark::State& state) {
    std::vector<double> openings;
    for (auto _ : state) openings = MedianOfStarts(OpenAll);
    for (std::size_t i = 0; i < openings.size(); ++i)
        AtMost(state, 5, openings[i], Format("ms {0}", std::string_view(kWindows[i].name)).c_str());
}
BENCHMARK(OpenEachWindowFirst)->Iterations(1)->Repetitions(1);

/// The board asks the server as it opens, so the fastest bare request is taken off the fastest opening.
void OpenBountyBoard(benchmark::State& state) {
    const auto open = [&world = Game().world] {
        UIManager::Inst().haterTaskUI->OpenHaterTaskPanel();
        world.Frame(kFrame);
    };
    double opening = INFINITY, request = INFINITY;
    for (auto _ : state) {
        request = std::min(request, MillisecondsOf(FetchOpenBounties));
        opening = std::min(opening, MillisecondsOf(open));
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
