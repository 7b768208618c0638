// A player that climbs the whole game. It runs from the root of the source tree.
//
//     climb DIR [--seed N]     one climb, with pictures and a diary in DIR; exits 0 at the top
//         --never-shield       with a hand that doesn't answer the monsters' strikes
//         --no-pictures        without drawing, which is quicker for trying many seeds
//         --frame-times        without drawing; also fails if the frames are too slow
//         --fairness           twelve climbs from that seed on, two of each profession, compared with Growth.tsv,
//                              and two more that never shield

#include "engine/app/Arguments.h"
#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/base/Text.h"
#include "tests/climb/Climb.h"
#include "tests/climb/Reports.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <iostream>
#include <thread>

using namespace engine;
using namespace game::climb;

namespace {

constexpr const char* kUsage =
    "usage: climb DIR [--seed N] [--never-shield] [--no-pictures] [--frame-times | --fairness]\n";

bool ClimbOnce(const Options& options, bool timesFrames) {
    Record& record = NewSharedRecord();
    const bool reachedTop = Climb(options, record) && record.reachedTop;
    if (!timesFrames) PrintFloors(record);
    PrintSummary(options, record);
    return (!timesFrames || PrintFrameTimes(record.frameTimes)) && reachedTop;
}

/// Runs the climbs side by side, and returns their records. `passed` turns false if one fails.
std::vector<const Record*> ClimbAll(const std::vector<Options>& climbs, bool& passed) {
    const int jobs = std::max(1, int(std::thread::hardware_concurrency()));
    std::vector<const Record*> records;
    int running = 0;
    const auto waitUntilAtMost = [&](int most) {
        for (int status = 1; running > most; --running) passed = wait(&status) > 0 && status == 0 && passed;
    };
    for (const Options& options : climbs) {
        waitUntilAtMost(jobs - 1);
        Record& record = NewSharedRecord();
        records.push_back(&record);
        if (fork() == 0) _exit(Climb(options, record) ? 0 : 1);
        ++running;
    }
    waitUntilAtMost(0);
    for (std::size_t i = 0; i < climbs.size(); ++i) PrintSummary(climbs[i], *records[i]);
    return records;
}

bool CheckFairness(const Options& first) {
    constexpr int kShielding = 12, kNeverShielding = 2;
    constexpr double kClearlyWorse = 1.3;
    std::vector<Options> climbs;
    for (int i = 0; i < kShielding + kNeverShielding; ++i) {
        const bool shields = i < kShielding;
        const std::int64_t seed = first.seed + i % kShielding;
        climbs.push_back({first.folder / Format(shields ? "seed-{0}" : "unshielded-{0}", seed), seed, false, shields});
    }
    bool passed = true;
    const std::vector<const Record*> all = ClimbAll(climbs, passed);
    const auto shielding = std::span(all).first(kShielding);
    const bool followsPlan = CompareWithPlan(shielding);
    const double usual = HurtPerFight(shielding), unshielded = HurtPerFight(std::span(all).last(kNeverShielding));
    std::printf("\nA fight costs %.0f%% of the HP, and %.0f%% without shields.\n", 100 * usual, 100 * unshielded);
    return passed && followsPlan && unshielded > kClearlyWorse * usual;
}

/// Takes a whole number of any length. One that is too long keeps its remainder by 6, and so its profession.
std::optional<std::int64_t> ParseSeed(std::string_view text) {
    constexpr std::int64_t kWrap = 600'000'000'000'000'000;
    const bool isNegative = text.starts_with('-');
    text.remove_prefix(isNegative);
    if (text.empty() || text.find_first_not_of("0123456789") != text.npos) return std::nullopt;
    std::int64_t seed = 0;
    for (char digit : text) seed = (seed * 10 + (digit - '0')) % kWrap;
    return isNegative ? -seed : seed;
}

} // namespace

int main(int count, char** arguments) {
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (std::ranges::count(words, "--help") > 0) {
        std::cout << kUsage;
        return 0;
    }
    const bool timesFrames = std::erase(words, "--frame-times") > 0;
    const bool checksFairness = std::erase(words, "--fairness") > 0;
    const bool shields = std::erase(words, "--never-shield") == 0;
    const bool draws = std::erase(words, "--no-pictures") == 0 && !timesFrames;
    const bool hasSeed = words.size() == 3 && words[1] == "--seed";
    const std::optional<std::int64_t> seed = hasSeed ? ParseSeed(words[2]) : 1;
    if (!seed || (words.size() != 1 && !hasSeed)) {
        std::cerr << kUsage;
        return 2;
    }
    AddEngineComponents();
    Shell::OpenPackage(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    const Options options{words[0], *seed, draws, shields};
    return (checksFairness ? CheckFairness(options) : ClimbOnce(options, timesFrames)) ? 0 : 1;
}
