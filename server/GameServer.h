#pragma once

#include "server/Listener.h"
#include "server/Requests.h"

#include <atomic>

// A small server to play against. It keeps accounts and saved games, the dead roles that players leave
// behind, rankings and rewards, all by simple rules.

namespace server {

/// The server without its network: a ciphered request in, a ciphered reply out.
class GameLogic {
public:
    GameLogic();

    /// Safe to call from any thread.
    HttpAnswer Answer(const std::string& body);
    /// Returns why the server has stopped serving, or an empty text while it serves.
    std::string Problem() const { return store_.Problem(); }

private:
    Store store_;
    Requests requests_{store_};
    /// Whether the log has the warning about a wrong key. One is enough, since any stranger can cause it.
    std::atomic<bool> hasWarned_ = false;
};

class GameServer {
public:
    /// By default only programs on this machine reach it, on any free port.
    explicit GameServer(const std::string& address = "127.0.0.1", int port = 0)
        : listener_(address, port, [this](const std::string& body) { return logic_.Answer(body); }) {}

    /// Returns 0 if the port could not be opened.
    int Port() const { return listener_.Port(); }
    std::string Problem() const { return logic_.Problem(); }

private:
    GameLogic logic_;
    Listener listener_;
};

} // namespace server
