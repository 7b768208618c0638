#pragma once

#include "engine/base/EnumNames.h"
#include "engine/base/Event.h"
#include "engine/base/Text.h"

#include <string>
#include <string_view>

// The log. Messages go to the subscribers and to the standard error output; those of level Log are printed in developer
// mode only.
//
//     Log::Warning("Floor {0} has no exit", floor);
//
// Any thread may log. Subscribers are called on the main thread, in the order of the messages: at once for what the
// main thread logs, with the next Deliver for the rest. What a subscriber itself logs is only printed, so that logging
// can't recurse.

namespace engine {

enum class LogLevel { Log, Warning, Error, Assert, Exception };
ENUM_NAMES(LogLevel, Log, Warning, Error, Assert, Exception)

struct LogMessage {
    std::string text;
    /// The call stack, one call a line, innermost first. Empty at level Log.
    std::string stack;
    LogLevel level = LogLevel::Log;
};

class Log {
public:
    template <class... Values> static void Info(std::string_view format, const Values&... values) {
        Write(LogLevel::Log, Format(format, values...));
    }
    template <class... Values> static void Warning(std::string_view format, const Values&... values) {
        Write(LogLevel::Warning, Format(format, values...));
    }
    template <class... Values> static void Error(std::string_view format, const Values&... values) {
        Write(LogLevel::Error, Format(format, values...));
    }
    template <class... Values> static void Exception(std::string_view format, const Values&... values) {
        Write(LogLevel::Exception, Format(format, values...));
    }
    /// Logs the message unless the condition holds, and returns the condition.
    template <class... Values> static bool Assert(bool condition, std::string_view format, const Values&... values) {
        if (!condition) Write(LogLevel::Assert, Format(format, values...));
        return condition;
    }

    static void Write(LogLevel level, std::string text);
    /// Only the first message of a key is logged.
    static void Once(std::string_view key, LogLevel level, std::string text);

    /// Prints without notifying the subscribers.
    static void Print(LogLevel level, std::string_view text);
    /// From now on prints level Log outside developer mode too. For a process whose output goes to a file.
    static void PrintEverything();

    static Event<const LogMessage&>& Feed();
    /// Passes the messages of other threads to the subscribers. Called once a frame.
    static void Deliver();
};

} // namespace engine
