#pragma once

#include "engine/app/Components.h"
#include "engine/app/Shell.h"
#include "engine/base/DeveloperMode.h"
#include "engine/base/Device.h"
#include "engine/base/ErrorWatch.h"
#include "engine/base/Random.h"
#include "engine/resources/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/Localization.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/net/NotificationMgr.h"
#include "game/records/GameProgressData.h"
#include "tests/base/TestFolder.h"
#include "tests/net/TestServer.h"

#include <gtest/gtest.h>

#include <filesystem>

// For tests: the game with its own content, built beside the test program, and a server of its own.
//
//     Play("save hall; coins 500; floor 2");    // any steps of a tour, see content/tours/README.md
//     errors.Announce("has no exit");           // any other exception or error in the log fails the test

namespace game {

class StartedGame : public testing::Test {
protected:
    StartedGame() {
        AddEngineComponents();
        Shell::OpenPackage(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
        LocalizationMgr::Load();
        GlobalVariables::Instance() = GlobalVariables();
        Shell::AddSystems(*world);
    }
    ~StartedGame() override {
        world.reset();
        EXPECT_EQ(errors.Finish(), "");
        GameProgressData::Install(nullptr);
        NotificationMgr::Instance().Notifications.clear();
        DeveloperMode::Set(false);
        Device::Pretend(std::nullopt);
        Random::Script({});
    }

    /// Plays steps, one a line. A step that fails ends the test.
    void Play(std::string_view script) {
        Tour tour(*world, errors);
        TourSteps::AddAll(tour);
        const std::string problem = tour.Play(script);
        Require(problem.empty(), problem);
    }

    /// Types as a player does. The step `type` would empty the field first.
    void Type(const std::string& text) {
        world->Get<Interface>().Push(InputEvent::Typed(text));
        Play("pass 0.1");
    }

    /// Quits the game and leaves an empty world for its next start. Files and the server's data stay.
    void Restart() {
        world->Quit();
        Shell::Frame(*world);
        Kill();
    }

    /// The same, but the game gets no chance to save or upload.
    void Kill() {
        Shell::AddSystems(world.emplace());
        GameProgressData::Install(nullptr);
        GlobalVariables::Instance() = GlobalVariables();
    }

    GameStatus& status = GlobalVariables::Instance().status;
    ErrorWatch errors;
    TestFolder folder;
    TestServer server;
    std::optional<World> world{std::in_place};
};

} // namespace game
