#pragma once

#include <functional>
#include <memory>
#include <string>

// The server's ear: takes what is posted to the game's path on a port and sends back what it is told.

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

    /// Port 0 takes any free one.
    Listener(const std::string& address, int port, Answer answer);
    ~Listener();

    /// 0 when the port wasn't to be had.
    int Port() const { return port_; }

private:
    struct Connections;

    std::unique_ptr<Connections> connections_;
    int port_ = 0;
};

} // namespace server
