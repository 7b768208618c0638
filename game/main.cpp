// The game.
//
//     game                         in a window
//     game --scene Yard            the same, from another scene on
//     game --tour DIR [NAME ...]   plays its tours off-screen, or those with NAME in their name, with pictures into DIR
//         --wide                   on a screen of 1600 x 720
//         --traditional            in traditional Chinese
//
// --developer before any of these turns developer mode on.

#include "engine/app/Components.h"
#include "engine/app/PlayTours.h"
#include "engine/app/Shell.h"
#include "engine/base/DeveloperMode.h"
#include "engine/base/Files.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Memory.h"
#include "engine/resources/Resources.h"
#include "game/designdata/Localization.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/net/WWWMgr.h"
#include "server/Online.h"

#include <SDL.h>

#include <algorithm>
#include <iostream>

using namespace engine;

namespace {

constexpr const char* kTitle = "Quillfen";
constexpr const char* kFirstScene = "Launch";
constexpr const char* kUsage =
    "usage: game [--developer] [--scene NAME | --tour DIR [--wide] [--traditional] [NAME ...]]\n";

/// The package lies beside the program.
std::filesystem::path FindPackage() {
    char* folder = SDL_GetBasePath();
    const std::filesystem::path package = std::filesystem::path(folder ? folder : "") / "package";
    SDL_free(folder);
    return package;
}

int Refuse(const std::string& problem) {
    Shell::ReportProblem(kTitle, problem);
    return 1;
}

int Play(const std::string& scene) {
    const FolderLock lock(Files::Folder());
    game::LocalizationMgr::Load();
    game::LocalizationMgr::GetSystemLanguage();
    if (lock.IsTaken())
        return Refuse(Format(game::LocalizationMgr::Get("TEXT_ALREADYRUNNING"), Files::Folder().string()));
    const server::Online online;
    if (!online.Problem().empty()) return Refuse(online.Problem());
    Shell shell({.title = kTitle, .windowClass = "quillfen", .icon = "Texture/Icon"});
    World world;
    Shell::AddSystems(world);
    world.LoadScene(scene);
    shell.Run(world);
    // Damage to the server's database can also show during the game, which only says that the server doesn't answer.
    return online.Problem().empty() ? 0 : Refuse(online.Problem());
}

/// Each start of the game in a tour has a server of its own, which lives as long as the step that holds it.
void SetUpTour(Tour& tour) {
    game::WWWMgr::timeoutSeconds = 60;
    game::TourSteps::AddAll(tour);
    tour.AddStep("server", [online = std::make_shared<server::Online>()](Arguments& arguments) {
        const std::string wanted = arguments.Word();
        Require(wanted == "stop" || wanted == "start", "expected stop or start");
        wanted == "stop" ? online->Stop() : online->Restart();
    });
}

/// `words` are those behind "--tour DIR".
TourPlan PlanTours(const std::string& pictures, std::vector<std::string> words) {
    TourPlan plan{.pictures = pictures, .firstScene = kFirstScene, .names = std::move(words), .addSteps = SetUpTour};
    if (std::erase(plan.names, "--wide") > 0) plan.width = 1600;
    if (std::erase(plan.names, "--traditional") > 0) plan.locale = "zh_TW.UTF-8";
    return plan;
}

} // namespace

int main(int count, char** arguments) {
    KeepFreedMemory();
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (std::ranges::count(words, "--help") > 0) {
        std::cout << kUsage;
        return 0;
    }
    DeveloperMode::Set(std::erase(words, "--developer") > 0);
    const bool tours = words.size() >= 2 && words[0] == "--tour";
    const bool otherScene = words.size() == 2 && words[0] == "--scene";
    if (!words.empty() && !tours && !otherScene) {
        std::cerr << kUsage;
        return 2;
    }
    engine::AddEngineComponents();
    const std::string scene = otherScene ? words[1] : kFirstScene;
    const std::filesystem::path package = FindPackage();
    Resources::Open(package);
    if (const std::string problem = Shell::PackageProblem(scene); !problem.empty()) return Refuse(problem);
    Shell::OpenPackage(package);
    if (tours) return PlayTours(PlanTours(words[1], {words.begin() + 2, words.end()})) ? 0 : 1;
    return Play(scene);
}
