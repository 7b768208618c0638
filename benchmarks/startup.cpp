#include "benchmarks/common/Limits.h"

#include "engine/app/Shell.h"
#include "engine/base/Log.h"
#include "game/Components.h"
#include "game/core/app/GlobalVariables.h"
#include "server/Online.h"
#include "tests/base/TestFolder.h"

// From the start of the program to the login screen: package, tables, texts, every window, and what start-up
// asks the server. Frames follow each other at once and aren't drawn. Only the first run in a process reads
// everything, so there is one.

using namespace game;

static void StartToLoginScreen(benchmark::State& state) {
    const TestFolder folder;
    for (auto _ : state) {
        AddComponents();
        engine::Shell::OpenPackage(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
        const server::Online online;
        if (!online.Problem().empty()) return state.SkipWithError(online.Problem().c_str());
        World world;
        engine::Shell::AddSystems(world);
        world.LoadScene("Launch");
        for (int frame = 0; GlobalVariables::Instance().status != GameStatus::GS_REGISTERORLOGIN; ++frame) {
            if (frame > 1000) return state.SkipWithError("start-up never comes to the login screen");
            world.Frame(1.0f / engine::Shell::framesPerSecond);
        }
    }
    AtMostMilliseconds(state, 1000);
}
BENCHMARK(StartToLoginScreen)->Iterations(1);
