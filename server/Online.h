#pragma once

#include "game/net/NetSettings.h"
#include "server/GameServer.h"

#include <optional>

// The game's way to its server. The program makes one at its start and keeps it to its end:
//
//     server::Online online;
//     if (!online.Problem().empty()) return Complain(online.Problem());
//
// It reads the settings, runs a server of its own when they name none, and makes the transport ready.

namespace server {

class Online {
public:
    Online();

    /// Why the game can't start; empty when all is well.
    const std::string& Problem() const { return problem_; }

    /// The game's own server goes away, and comes back at the same address.
    void Stop() { ownServer_.reset(); }
    void Restart() { ownServer_.emplace("127.0.0.1", NetSettings::Current().Port); }

private:
    std::string problem_;
    std::optional<GameServer> ownServer_;
};

} // namespace server
