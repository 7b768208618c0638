#pragma once

#include "game/core/scene/GlobalVariables.h"

namespace game {

/// Start-up, from the first frame to the login screen: one state a frame. A state that isn't through is
/// done again in the next frame.
class StartUp {
public:
    /// Nothing, for the states that come after it.
    void Do(GameStatus status);

private:
    void Load();
    void GetServerList();
    void CheckServerStatus();
    void UploadLog();
    void CheckUpdate();
    void ConnectServer();

    /// The answer holds until the application is closed.
    bool updateChecked_ = false;
};

} // namespace game
