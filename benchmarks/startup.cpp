#include "benchmarks/common/Limits.h"

#include "engine/app/Shell.h"
#include "game/Components.h"
#include "game/core/app/GlobalVariables.h"
#include "server/Online.h"
#include "tests/base/TestFolder.h"

#include <sys/wait.h>
#include <unistd.h>

// From the start of the program to the login screen: package, tables, texts, every window, and what start-up
// asks the server. Frames follow each other at once and aren't drawn. Each run has a process of its own, since
// the game reads most of it only once.

using namespace game;

static bool ReachLoginScreen() {
    constexpr int longest = 1000;
    AddComponents();
    engine::Shell::OpenPackage(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    const server::Online online;
    World world;
    engine::Shell::AddSystems(world);
    world.LoadScene("Launch");
    for (int frame = 0; frame < longest; ++frame) {
        world.Frame(1.0f / engine::Shell::framesPerSecond);
        if (GlobalVariables::Instance().status == GameStatus::GS_REGISTERORLOGIN) return true;
    }
    return false;
}

static void StartToLoginScreen(benchmark::State& state) {
    const TestFolder folder;
    for (auto _ : state) {
        const pid_t child = fork();
        if (child == 0) _exit(ReachLoginScreen() ? 0 : 1);
        int status = 1;
        waitpid(child, &status, 0);
        if (status != 0) return state.SkipWithError("start-up never comes to the login screen");
    }
    AtMostMilliseconds(state, 1000);
}
BENCHMARK(StartToLoginScreen)->Iterations(1);
