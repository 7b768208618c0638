#pragma once

#include "engine/base/Log.h"

#include <optional>

// The log file. It is recreated at every start, after the last run's errors have been read for uploading.

namespace game {

using namespace engine;

/// Formats an entry for the file: time, level, message and stack.
std::string LogEntry(const LogMessage& message);

class LoggerWriter {
public:
    static LoggerWriter& Instance();

    void GetLogPath(const std::string& logName) { m_logPath = logName + ".log.txt"; }
    /// Returns the errors and exceptions of the last run with all their lines, or nothing if there were none.
    std::optional<std::string> GetErrorOrExceptionLog() const;
    /// Begins the file with a description of the device, and from now on appends every message above level Log.
    void CreateLogFile();
    /// Names the file and begins it, without reading what the last run left.
    void InitWriter(const std::string& logName);

private:
    void OnLogCallBack(const LogMessage& message) const;

    std::string m_logPath;
    ListenerId listener_ = 0;
};

} // namespace game
