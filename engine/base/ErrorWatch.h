#pragma once

#include "engine/base/Log.h"

#include <string>
#include <vector>

// The engine logs an exception that escapes a callback and carries on, so a test or a tour wouldn't notice it.
// While an ErrorWatch exists, it collects all log messages of the levels Error, Assert and Exception that nobody
// has announced.

namespace engine {

class ErrorWatch {
public:
    ErrorWatch();
    ~ErrorWatch();
    ErrorWatch(const ErrorWatch&) = delete;
    ErrorWatch& operator=(const ErrorWatch&) = delete;

    /// From now on errors that contain the text are allowed, and at least one is expected.
    void Announce(std::string text);

    /// Returns the unannounced errors since the last call, one a line; empty if there were none.
    std::string TakeUnannounced();
    /// Returns the same, and also names the announced errors that never came. Forgets the announcements.
    std::string Finish();

private:
    struct Announcement {
        std::string text;
        bool came = false;
    };

    void OnMessage(const LogMessage& message);

    ListenerId listener_;
    std::vector<Announcement> announced_;
    std::string unannounced_;
};

} // namespace engine
