#include "benchmarks/common/Limits.h"

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "game/core/scene/GlobalVariables.h"
#include "server/Online.h"
#include "tests/base/TestFolder.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

// From the start of the game to its first picture, and to the login screen: package, tables, texts, every
// window, and what start-up asks the server. Frames follow each other at once. Each run has a process of its own,
// since the game reads most of it only once.

using namespace game;

namespace {

/// Runs frames from the first scene on until the condition holds.
template <class Condition> bool StartUntil(Condition holds) {
    constexpr int longest = 1000;
    const server::Online online;
    World world;
    engine::Shell::AddSystems(world);
    world.LoadScene("Launch");
    for (int frame = 0; frame < longest; ++frame) {
        world.Frame(1.0f / engine::Shell::kFramesPerSecond);
        if (holds()) return true;
    }
    return false;
}

void OpenPackage() {
    AddEngineComponents();
    engine::Shell::OpenPackage(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
}

bool DrawFirstPicture() {
    OpenPackage();
    engine::Shell shell({.title = "bench", .offscreen = true});
    engine::Display& display = shell.GetDisplay();
    return StartUntil([&] {
        display.Show();
        return display.LastCounts().calls > 0;
    });
}

/// Nothing is drawn: the launch screen counts one percent a frame, so in a window those frames take 2.2 seconds more.
bool ReachLoginScreen() {
    OpenPackage();
    return StartUntil([] { return GlobalVariables::Instance().status == GameStatus::GS_REGISTERORLOGIN; });
}

void RunApart(benchmark::State& state, bool (*run)()) {
    const TestFolder folder;
    for (auto _ : state) {
        const pid_t child = fork();
        if (child == 0) {
            // What the game logs would hide the figures.
            std::freopen("/dev/null", "w", stderr);
            _exit(run() ? 0 : 1);
        }
        int status = 1;
        waitpid(child, &status, 0);
        if (status != 0) return state.SkipWithError("start-up never gets there");
    }
}

void StartToFirstPicture(benchmark::State& state) {
    RunApart(state, DrawFirstPicture);
    AtMostMilliseconds(state, 500);
}
BENCHMARK(StartToFirstPicture)->Iterations(1);

void StartToLoginScreenWithoutDrawing(benchmark::State& state) {
    RunApart(state, ReachLoginScreen);
    AtMostMilliseconds(state, 500);
}
BENCHMARK(StartToLoginScreenWithoutDrawing)->Iterations(1);

} // namespace
