#pragma once

namespace engine {

/// Logs the exception that is being handled, at level Exception.
void LogEscapedError();

/// Runs a piece of game code. If it throws, logs the exception and returns false.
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
