/*
 * Runs the registered benchmarks and judges their figures against their limits. A benchmark leaves
 * limits and figures in the counters of its state, and the library hands these to LimitReporter
 * with the finished runs. The reporter pairs a figure with its limit by name, prints both and
 * remembers a miss, which main turns into the exit code. The replaced operator new keeps the count
 * behind Allocations. Measurements that need a fresh process are forked here and come back through
 * a pipe as plain doubles.
 */
#include "benchmarks/common/Limits.h"

#include "engine/base/Memory.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// The limits travel as counters: "limit" for the time, and a figure's unit followed by " limit".

static std::atomic<long> allocations = 0;

// Counts calls from all threads since the start, so a benchmark takes the difference of two
// readings. The standard array form ends up here too, the form for over-aligned types doesn't.
[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

long Allocations() {
    return allocations;
}

// Call it after the loop, when the number of iterations is complete. Fractions are kept: 3
// allocations in 300 iterations give 0.01.
double PerIteration(const benchmark::State& state, long count) {
    return static_cast<double>(count) / static_cast<double>(state.iterations());
}

void AtMostMilliseconds(benchmark::State& state, double limit) {
    state.counters["limit"] = limit;
}

// The unit is the key of the counter, so two figures of one benchmark need different units. A unit
// that ends in "limit" would be passed over by the reporter.
void AtMost(benchmark::State& state, double limit, double figure, const char* unit) {
    state.counters[unit] = figure;
    state.counters[std::string(unit) + " limit"] = limit;
}

/// Returns what the work returns in a new process.
static std::vector<double> MeasureInNewProcess(const std::function<std::vector<double>()>& measure) {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("there is no pipe to the new process");
    const pid_t child = fork();
    // The child leaves through exit instead of returning into the benchmark, with 1 if the pipe
    // didn't take all bytes.
    if (child == 0) {
        const std::vector<double> figures = measure();
        const std::size_t size = figures.size() * sizeof(double);
        std::exit(write(ends[1], figures.data(), size) == ssize_t(size) ? 0 : 1);
    }
    // As long as the parent held a writing end, read would wait forever instead of reporting the
    // end of the data.
    close(ends[1]);
    std::vector<double> figures;
    for (double figure = 0; read(ends[0], &figure, sizeof figure) == sizeof figure;) figures.push_back(figure);
    close(ends[0]);
    // Starts as a failure, so that a failing waitpid counts as one. The wait comes after the
    // reading, since a child with more data than the pipe holds can't exit before it is read.
    int status = 1;
    waitpid(child, &status, 0);
    if (status != 0) throw std::runtime_error("the measurement in a new process has failed");
    return figures;
}

std::vector<double> MedianOfStarts(const std::function<std::vector<double>()>& measure) {
    constexpr std::size_t count = 5;
    std::vector<std::vector<double>> starts;
    while (starts.size() < count) starts.push_back(MeasureInNewProcess(measure));
    std::vector<double> medians;
    // Each figure gets its own median, perhaps from another process than the next figure's. Of 3,
    // 9, 4, 5 and 7, nth_element puts 5 at index 2. Every start must return as many figures as the
    // first.
    for (std::size_t figure = 0; figure < starts[0].size(); ++figure) {
        std::ranges::nth_element(starts, starts.begin() + count / 2, {},
                                 [&](const auto& start) { return start[figure]; });
        medians.push_back(starts[count / 2][figure]);
    }
    return medians;
}

namespace {

class LimitReporter : public benchmark::BenchmarkReporter {
public:
    bool missed = false;

    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override {
        // After several repetitions the library also reports their mean, median and so on in a
        // call of its own, which isn't judged.
        if (runs[0].run_type == Run::RT_Aggregate) return;
        const std::string name = NameOf(runs[0]);
        for (const Run& run : runs)
            if (run.error_occurred) return Fail(name, run.error_message);

        // The accumulated time covers all iterations of a run, hence the division.
        const double seconds = Least(runs, [](const Run& run) {
            return run.real_accumulated_time / static_cast<double>(std::max<long>(run.iterations, 1));
        });
        const auto& counters = runs[0].counters;
        // A benchmark that limits other figures but not its time has no meaningful time to print.
        if (counters.empty() || counters.contains("limit"))
            Print(name, seconds * 1000, "ms", counters.find("limit"), counters.end());
        for (const auto& [unit, counter] : counters) {
            if (unit.ends_with("limit")) continue;
            const double figure = Least(runs, [&](const Run& run) { return run.counters.at(unit).value; });
            Print(name, figure, unit.c_str(), counters.find(unit + " limit"), counters.end());
        }
    }

private:
    using Counter = benchmark::UserCounters::const_iterator;

    static std::string NameOf(const Run& run) {
        return run.run_name.function_name + (run.run_name.args.empty() ? "" : "/" + run.run_name.args);
    }

    template <class Figure> static double Least(const std::vector<Run>& runs, Figure figure) {
        double least = figure(runs[0]);
        for (const Run& run : runs) least = std::min(least, figure(run));
        return least;
    }

    void Fail(const std::string& name, const std::string& message) {
        std::printf("%-36s FAILED: %s\n", name.c_str(), message.c_str());
        missed = true;
    }

    // `none` is the end of the counters: a figure without a limit is printed but not judged. A
    // figure equal to its limit holds, and NaN misses.
    void Print(const std::string& name, double figure, const char* unit, Counter limit, Counter none) {
        const bool isTime = std::string_view(unit) == "ms";
        std::printf(isTime ? "%-36s %10.4f %-32s" : "%-36s %10.4g %-32s", name.c_str(), figure, unit);
        if (limit != none) {
            const bool held = figure <= limit->second.value;
            std::printf(" at most %g%s", limit->second.value, held ? "" : "   MISSED");
            missed = missed || !held;
        }
        std::printf("\n");
        std::fflush(stdout);
    }
};

} // namespace

int main(int argc, char** argv) {
    engine::KeepFreedMemory();
    // The defaults come first, so that the command line overrides them.
    std::vector<char*> arguments(argv, argv + argc);
    std::string repetitions = "--benchmark_repetitions=7", time = "--benchmark_min_time=0.1";
    arguments.insert(arguments.begin() + 1, {repetitions.data(), time.data()});
    int count = static_cast<int>(arguments.size());
    // Takes out the flags that the library knows and lowers the count, so that leftovers can be
    // reported.
    benchmark::Initialize(&count, arguments.data());
    if (benchmark::ReportUnrecognizedArguments(count, arguments.data())) return 2;

    LimitReporter reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
    return reporter.missed ? 1 : 0;
}
