#pragma once

#include "game/net/NetSettings.h"
#include "server/GameServer.h"

#include <optional>

// Connects the game to its server. The program keeps one of these for as long as it runs:
//
//     server::Online online;
//     if (!online.Problem().empty()) return Complain(online.Problem());
//
// It reads the settings, starts a server in this process if they name none, and sets up the transport.

namespace server {

class Online {
public:
    Online();

    /// Returns why the game can't start or, later, why the server in this process has stopped. Otherwise empty.
    std::string Problem() const { return problem_.empty() && ownServer_ ? ownServer_->Problem() : problem_; }

    /// Stop and restart the server in this process, at the same address.
    void Stop() { ownServer_.reset(); }
    void Restart() { ownServer_.emplace("127.0.0.1", NetSettings::Current().Port); }

private:
    std::string problem_;
    std::optional<GameServer> ownServer_;
};

} // namespace server
