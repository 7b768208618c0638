#pragma once

namespace engine {

/// Logs the error that is being handled, at level Exception.
void LogEscapedError();

/// Runs a piece of game code. An error that escapes it is logged and ends that piece alone; then this is false.
template <class Call> bool Guarded(Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogEscapedError();
        return false;
    }
}

} // namespace engine
