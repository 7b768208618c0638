#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>

// The HTTP side of the server: passes each body that is posted to the game's path to a callback, and sends its answer.

namespace server {

struct HttpAnswer {
    int status = 200;
    std::string body;
    /// Hangs up before all of the body is sent.
    bool breaksOff = false;
};

class Listener {
public:
    /// Called on threads of the listener, for several requests at once.
    using Answer = std::function<HttpAnswer(const std::string& body)>;

    /// Port 0 takes any free one. `patience` is how long a client may take in all to send its request, and again to
    /// receive the reply. The game itself gives a request up after two seconds.
    Listener(const std::string& address, int port, Answer answer,
             std::chrono::seconds patience = std::chrono::seconds(3));
    ~Listener();

    /// Returns 0 if the port could not be opened.
    int Port() const { return port_; }

private:
    struct Connections;

    std::unique_ptr<Connections> connections_;
    int port_ = 0;
};

} // namespace server
