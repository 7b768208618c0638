#pragma once

#include "game/core/scene/GlobalVariables.h"

namespace game {

/// The start-up states, from the first frame to the login screen. One runs in each frame. Loading and the checks of
/// the server and for an update repeat until they succeed; start-up stops at an update that is found.
class StartUp {
public:
    /// Runs the state's handler. Does nothing for the states after start-up.
    void Do(GameStatus status);

private:
    void Load();
    void GetServerList();
    void CheckServerStatus();
    void UploadLog();
    void CheckUpdate();
    void ConnectServer();

    /// The update's window is shown only once.
    bool updateFound_ = false;
};

} // namespace game
