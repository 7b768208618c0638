// The game.
//
//     game                         in a window
//     game --scene Yard            the same, from another scene on
//     game --tour DIR [NAME ...]   plays its tours off-screen, or those named, with pictures into DIR

#include "engine/app/Components.h"
#include "engine/app/PlayTours.h"
#include "engine/resources/Resources.h"
#include "game/devtools/tours/TourSteps.h"
#include "server/Online.h"

#include <SDL.h>

#include <iostream>
#include <optional>

using namespace engine;

namespace {

/// The scene that the game begins with.
std::string FirstScene() {
    return Resources::Exists("Scenes/Launch", ".template") ? "Launch" : "Yard";
}

/// The package lies beside the program.
std::filesystem::path FindPackage() {
    char* folder = SDL_GetBasePath();
    const std::filesystem::path package = std::filesystem::path(folder ? folder : "") / "package";
    SDL_free(folder);
    return package;
}

int Play(const std::string& scene) {
    const server::Online online;
    if (!online.Problem().empty()) {
        std::cerr << online.Problem() << std::endl;
        return 1;
    }
    Shell shell({.title = "Quillfen"});
    World world;
    Shell::AddSystems(world);
    world.LoadScene(scene);
    shell.Run(world);
    return 0;
}

} // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const bool tours = words.size() >= 2 && words[0] == "--tour";
    const bool otherScene = words.size() == 2 && words[0] == "--scene";
    if (!words.empty() && !tours && !otherScene) {
        std::cerr << "usage: game [--scene NAME | --tour DIR [NAME ...]]\n";
        return 2;
    }
    engine::AddEngineComponents();
    Shell::OpenPackage(FindPackage());
    // Each tour has a server of its own.
    std::optional<server::Online> online;
    const auto goOnline = [&](Tour& tour, World& world) { game::AddTourSteps(tour, world, online.emplace()); };
    if (tours) return PlayTours({words[1], FirstScene(), {words.begin() + 2, words.end()}, goOnline}) ? 0 : 1;
    return Play(otherScene ? words[1] : FirstScene());
}
