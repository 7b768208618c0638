#pragma once

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/base/ErrorWatch.h"
#include "game/devtools/tours/TourSteps.h"
#include "tests/base/TestFolder.h"
#include "tests/net/TestServer.h"

// For benchmarks: the real game with a server of its own, without drawing, driven by the steps of a tour.
//
//     static PlayedGame game("save hall");

namespace game {

struct PlayedGame {
    explicit PlayedGame(std::string_view firstSteps) {
        AddEngineComponents();
        Shell::OpenPackage(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
        Shell::AddSystems(world);
        Play(firstSteps);
    }

    void Play(std::string_view script) {
        Tour tour(world, errors);
        TourSteps::AddAll(tour);
        const std::string problem = tour.Play(script);
        Require(problem.empty(), problem);
    }

    ErrorWatch errors;
    TestFolder folder;
    TestServer server;
    World world;
};

} // namespace game
