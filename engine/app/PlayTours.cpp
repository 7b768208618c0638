#include "engine/app/PlayTours.h"

#include "engine/app/Shell.h"
#include "engine/base/Clock.h"
#include "engine/base/ErrorWatch.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/resources/Resources.h"

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <fstream>
#include <iostream>
#include <set>
#include <thread>

// Each tour has a supervisor process. It forks a process for each run of the game, whose output goes to the tour's log
// file, so it can report a crash like any other failure.

namespace engine {

namespace fs = std::filesystem;

namespace {

/// A Saturday morning, 2026-01-10 09:00 UTC.
constexpr std::int64_t kBeginning = 1768035600;
constexpr int kSecondsPerHour = 3600;
/// A run that takes more real seconds than this is killed as hanging.
constexpr unsigned kLongestRun = 600;
constexpr std::size_t kPrintedLines = 100;
/// Saved games and cipher text are cut to this many bytes on the terminal.
constexpr std::size_t kPrintedLineLength = 300;

/// The part of a script from one start of the game to the next.
struct Run {
    std::string script;
    int firstLine = 1;
    int shotsBefore = 0;
    std::int64_t startTime = kBeginning;
};

std::vector<Run> ReadRuns(const fs::path& script) {
    std::vector<Run> runs(1);
    std::ifstream file(script);
    int number = 0, shots = 0, steps = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        Arguments step(Tour::StepIn(line));
        if (!step.Empty()) ++steps;
        if (step.Peek() == "shot") ++shots;
        if (step.Peek() != "restart") {
            runs.back().script += line + "\n";
            continue;
        }
        step.Word();
        const int hours = step.Empty() ? 1 : step.Int();
        step.RequireEnd();
        runs.push_back({"", number + 1, shots, runs.back().startTime + hours * kSecondsPerHour});
    }
    Require(steps > 0, "it has no steps, or can't be read");
    return runs;
}

/// Runs the work in a new process, which exits with 0 if it returns true.
void Fork(const std::function<bool()>& work) {
    std::cout.flush();
    const pid_t child = fork();
    if (child == 0) std::exit(work() ? 0 : 1);
    Require(child > 0, Format("no process can be started: {0}", std::strerror(errno)));
}

/// Waits for the next child process to end, and returns its status as wait() gives it.
int WaitForChild() {
    int status = 1;
    wait(&status);
    return status;
}

class TourProcess {
public:
    TourProcess(const TourPlan& plan, std::string name)
        : plan_(plan), name_(std::move(name)), log_(plan.pictures / (name_ + ".log")) {}

    bool PlayAndReport() {
        fs::remove(log_);
        std::string report = "Tour " + name_ + ": passed\n";
        bool passed = true;
        try {
            PlayRuns();
        } catch (const TourFailure& failure) {
            report = Format("{0}Tour {1}: FAILED, {2}. Its whole log is {3}\n", EndOfLog(), name_, failure.what(),
                            log_.string());
            passed = false;
        }
        if (!data_.empty()) fs::remove_all(data_);
        std::cout << report << std::flush;
        return passed;
    }

private:
    void PlayRuns() {
        std::string folder = (fs::temp_directory_path() / "tour-XXXXXX").string();
        Require(mkdtemp(folder.data()), "no folder can be made in " + fs::temp_directory_path().string());
        data_ = folder;
        for (const Run& run : ReadRuns(Resources::Package() / "tours" / (name_ + ".tour"))) {
            Fork([&] { return PlayHere(run); });
            const int status = WaitForChild();
            const int signal = WIFSIGNALED(status) ? WTERMSIG(status) : 0;
            Require(signal != SIGALRM, "it hangs");
            Require(signal == 0, Format("the game crashed ({0})", strsignal(signal)));
            Require(status == 0, "as the lines above say");
        }
    }

    void SetUpProcess(const Run& run) const {
        const int log = open(log_.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0644);
        dup2(log, STDOUT_FILENO);
        dup2(log, STDERR_FILENO);
        Log::PrintEverything();
        setenv("TZ", "UTC", 1);
        setenv("LC_ALL", plan_.locale.c_str(), 1);
        Clock::Hold(run.startTime);
        Files::SetFolder(data_);
        alarm(kLongestRun);
    }

    bool PlayHere(const Run& run) const {
        SetUpProcess(run);
        ErrorWatch errors;
        std::string problem;
        try {
            problem = PlayGame(run, errors);
        } catch (const std::exception& failure) {
            problem = failure.what();
        }
        if (problem.empty()) problem = errors.Finish();
        if (!problem.empty()) std::cerr << name_ << ".tour: " << problem << std::endl;
        return problem.empty();
    }

    std::string PlayGame(const Run& run, ErrorWatch& errors) const {
        Shell shell({.title = "tour", .size = {plan_.width, 720}, .offscreen = true});
        shell.GetDisplay().paused = true;
        World world;
        Shell::AddSystems(world);
        Tour tour(world, errors);
        tour.firstScene = plan_.firstScene;
        tour.pictures = plan_.pictures / name_;
        tour.shots = run.shotsBefore;
        if (plan_.addSteps) plan_.addSteps(tour);

        const std::string problem = tour.Play(run.script, run.firstLine);
        if (!problem.empty()) {
            tour.Shoot("failed");
            return problem;
        }
        world.Quit();
        Shell::Frame(world);
        return "";
    }

    std::string EndOfLog() const {
        std::deque<std::string> lines;
        std::ifstream file(log_);
        for (std::string line; std::getline(file, line);) {
            std::size_t end = 0;
            while (end < std::min(line.size(), kPrintedLineLength)) NextCharacter(line, end);
            lines.push_back(line.substr(0, end));
            if (lines.size() > kPrintedLines) lines.pop_front();
        }
        std::string text;
        for (const std::string& line : lines) text += "    " + line + "\n";
        return text;
    }

    const TourPlan& plan_;
    std::string name_;
    fs::path log_;
    fs::path data_;
};

/// Returns the tours whose names contain one of the words, or all without words. If a word matches no tour, prints
/// that and returns none, so that a mistyped name or option isn't hidden by the tours that pass.
std::set<std::string> FindTours(std::vector<std::string> words) {
    if (words.empty()) words.emplace_back();
    std::set<std::string> names;
    for (const std::string& word : words) {
        bool matches = false;
        for (const fs::directory_entry& entry : fs::directory_iterator(Resources::Package() / "tours")) {
            const std::string name = entry.path().stem().string();
            if (entry.path().extension() != ".tour" || name.find(word) == name.npos) continue;
            names.insert(name);
            matches = true;
        }
        if (matches) continue;
        std::cerr << "No tour has \"" << word << "\" in its name. Tours are the files of content/tours." << std::endl;
        return {};
    }
    return names;
}

int Jobs() {
    const char* wanted = std::getenv("TOUR_JOBS");
    return std::max(1, ParseNumber<int>(wanted ? wanted : "").value_or(int(std::thread::hardware_concurrency()) / 2));
}

} // namespace

bool PlayTours(const TourPlan& plan) {
    const std::set<std::string> names = FindTours(plan.names);
    if (names.empty()) return false;
    fs::create_directories(plan.pictures);
    int running = 0, failed = 0;
    const auto waitUntilAtMost = [&](int most) {
        for (; running > most; --running) failed += WaitForChild() != 0;
    };
    for (const std::string& name : names) {
        waitUntilAtMost(Jobs() - 1);
        Fork([&] { return TourProcess(plan, name).PlayAndReport(); });
        ++running;
    }
    waitUntilAtMost(0);
    std::cout << int(names.size()) - failed << " of " << names.size() << " tours passed" << std::endl;
    return failed == 0;
}

} // namespace engine
