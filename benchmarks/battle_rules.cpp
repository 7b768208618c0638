#include "benchmarks/common/Limits.h"
#include "tests/battle/rules/RandomFight.h"

// Whole fights by the rules alone, frame by frame, over all opponents, weapons and items of the tables.

using namespace game;

static void TenThousandFights(benchmark::State& state) {
    LoadPackagedTables();
    for (auto _ : state)
        for (std::uint32_t seed = 1; seed <= 10'000; ++seed) {
            const std::string fault = RandomFight::Run(seed).fault;
            if (!fault.empty()) return state.SkipWithError(Format("seed {0}: {1}", seed, fault).c_str());
        }
    AtMostMilliseconds(state, 20'000);
}
BENCHMARK(TenThousandFights)->Iterations(1)->Repetitions(1);
