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
#include <map>
#include <set>

namespace engine {

namespace fs = std::filesystem;

namespace {

/// A Saturday morning, 2026-01-10 09:00 UTC.
constexpr std::int64_t beginning = 1768035600;
/// After so many seconds a tour is taken to hang.
constexpr unsigned longest = 600;

std::vector<std::string> FindTours(const std::vector<std::string>& wanted) {
    if (!wanted.empty()) return wanted;
    std::vector<std::string> names;
    for (const fs::directory_entry& entry : fs::directory_iterator(Resources::Package() / "tours"))
        if (entry.path().extension() == ".tour") names.push_back(entry.path().stem().string());
    std::ranges::sort(names);
    return names;
}

std::string ReadScript(const fs::path& script) {
    std::ifstream file(script);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// The tour that this one goes on from; empty for none.
std::string EarlierTour(const std::string& text) {
    for (const std::string& line : Split(text, '\n')) {
        const std::string step = Trim(line);
        if (step.empty() || step.starts_with('#')) continue;
        return step.starts_with("after ") ? Trim(step.substr(6)) : "";
    }
    return "";
}

/// In the tour's own process.
int PlayHere(const TourPlan& plan, const std::string& name, const std::string& text, const fs::path& data) {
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
    const bool played = tour.Play(name, text);
    world.Quit();
    shell.Frame(world);
    return played ? 0 : 1;
}

/// Plays tours, and keeps what each left in its data folder for those that go on from there.
class Player {
public:
    explicit Player(const TourPlan& plan) : plan_(plan) {}
    ~Player() {
        for (const auto& [name, data] : played_) fs::remove_all(data);
    }

    /// False when it fails, or one that it goes on from.
    bool Play(const std::string& name) {
        if (played_.contains(name)) return !failed_.contains(name);
        const std::string text = ReadScript(Resources::Package() / "tours" / (name + ".tour"));
        if (text.empty()) return Fail(name, "there is no such tour");
        const std::string earlier = EarlierTour(text);
        if (!earlier.empty() && !Play(earlier)) return false;

        std::string data = (fs::temp_directory_path() / "tour-XXXXXX").string();
        if (!mkdtemp(data.data())) return Fail(name, "no folder can be made in " + fs::temp_directory_path().string());
        played_[name] = data;
        if (!earlier.empty()) fs::copy(played_[earlier], data, fs::copy_options::recursive);
        return PlayApart(name, text, data) || !failed_.insert(name).second;
    }

private:
    static bool Fail(const std::string& name, const std::string& problem) {
        std::cerr << "Tour " << name << ": " << problem << std::endl;
        return false;
    }

    bool PlayApart(const std::string& name, const std::string& text, const fs::path& data) {
        const pid_t child = fork();
        if (child == 0) std::exit(PlayHere(plan_, name, text, data));
        int status = 1;
        waitpid(child, &status, 0);
        if (!WIFSIGNALED(status)) return status == 0;
        const int signal = WTERMSIG(status);
        return Fail(name, signal == SIGALRM ? "it hangs" : Format("the game crashed: {0}", strsignal(signal)));
    }

    const TourPlan& plan_;
    std::map<std::string, fs::path> played_;
    std::set<std::string> failed_;
};

} // namespace

bool PlayTours(const TourPlan& plan) {
    Player player(plan);
    bool allPlayed = true;
    for (const std::string& name : FindTours(plan.names)) allPlayed = player.Play(name) && allPlayed;
    return allPlayed;
}

} // namespace engine
