#pragma once

#include "engine/app/Components.h"
#include "engine/resources/Resources.h"
#include "engine/scene/World.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/Localization.h"
#include "game/records/GameProgressData.h"
#include "tests/base/TestFolder.h"
#include "tests/net/TestServer.h"

#include <gtest/gtest.h>

#include <filesystem>

// For tests: the game with its own content, built beside the test program, and a server of its own.

namespace game {

class StartedGame : public testing::Test {
protected:
    StartedGame() {
        AddEngineComponents();
        Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
        LocalizationMgr::Load();
        GlobalVariables::Instance() = GlobalVariables();
    }
    ~StartedGame() override { GameProgressData::Install(nullptr); }

    GameStatus& status = GlobalVariables::Instance().status;
    TestFolder folder;
    TestServer server;
    std::optional<World> world{std::in_place};
};

} // namespace game
