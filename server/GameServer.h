#pragma once

#include "server/Listener.h"
#include "server/Requests.h"

#include <mutex>

// A small server to play against. It keeps accounts and saved games, the dead roles that players leave
// behind, rankings and rewards, all by simple rules.

namespace server {

/// The server without its network: a ciphered request in, a ciphered reply out.
class GameLogic {
public:
    GameLogic();

    /// Safe to call from any thread.
    HttpAnswer Answer(const std::string& body);

private:
    std::mutex oneAtATime_;
    Store store_;
    Requests requests_{store_};
};

class GameServer {
public:
    /// By default only programs on this machine reach it, on any free port.
    explicit GameServer(const std::string& address = "127.0.0.1", int port = 0)
        : listener_(address, port, [this](const std::string& body) { return logic_.Answer(body); }) {}

    /// 0 when the port wasn't to be had.
    int Port() const { return listener_.Port(); }

private:
    GameLogic logic_;
    Listener listener_;
};

} // namespace server
