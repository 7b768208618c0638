#include "engine/app/PlayTours.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/resources/Resources.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <iostream>
#include <iterator>

namespace engine {

namespace fs = std::filesystem;

namespace {

/// A Saturday morning, 2026-01-10 09:00 UTC.
constexpr std::int64_t beginning = 1768035600;
/// After so many seconds a tour is taken to hang.
constexpr unsigned longest = 600;

std::vector<fs::path> FindScripts(const std::vector<std::string>& names) {
    const fs::path folder = Resources::Package() / "tours";
    std::vector<fs::path> scripts;
    for (const std::string& name : names) scripts.push_back(folder / (name + ".tour"));
    if (!names.empty()) return scripts;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".tour") scripts.push_back(entry.path());
    std::ranges::sort(scripts);
    return scripts;
}

/// In the tour's own process.
int Play(const TourPlan& plan, const fs::path& script, const fs::path& data) {
    std::ifstream file(script);
    if (!file) {
        std::cerr << "There is no tour " << script.string() << std::endl;
        return 1;
    }
    const std::string text(std::istreambuf_iterator<char>(file), {});
    setenv("TZ", "UTC", 1);
    setenv("LC_ALL", "zh_CN.UTF-8", 1);
    Clock::Hold(beginning);
    Files::SetFolder(data);
    alarm(longest);

    Shell shell({.title = "tour", .offscreen = true});
    World world;
    Shell::AddSystems(world);
    Tour tour(shell, world, plan.pictures, plan.firstScene);
    if (plan.addSteps) plan.addSteps(tour, world);
    return tour.Play(script.stem().string(), text) ? 0 : 1;
}

bool PlayApart(const TourPlan& plan, const fs::path& script) {
    std::string data = (fs::temp_directory_path() / "tour-XXXXXX").string();
    if (!mkdtemp(data.data())) {
        std::cerr << "No folder can be made in " << fs::temp_directory_path().string() << std::endl;
        return false;
    }
    const pid_t child = fork();
    if (child == 0) std::exit(Play(plan, script, data));

    int status = 1;
    waitpid(child, &status, 0);
    fs::remove_all(data);
    if (WIFSIGNALED(status))
        std::cerr << "Tour " << script.stem().string() << ": "
                  << (WTERMSIG(status) == SIGALRM ? "it hangs"
                                                  : Format("the game crashed: {0}", strsignal(WTERMSIG(status))))
                  << std::endl;
    return status == 0;
}

} // namespace

bool PlayTours(const TourPlan& plan) {
    bool allPlayed = true;
    for (const fs::path& script : FindScripts(plan.names)) allPlayed = PlayApart(plan, script) && allPlayed;
    return allPlayed;
}

} // namespace engine
