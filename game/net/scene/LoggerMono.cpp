/*
 * Links the log feed to a line of text on the screen. Each error or exception restarts a
 * countdown, which OnFrame runs down before it clears the text. The listener captures `this`, so
 * the destructor has to remove it.
 */
#include "game/net/scene/LoggerMono.h"

#include "engine/base/DeveloperMode.h"
#include "engine/scene/ComponentType.h"
#include "game/net/scene/LoggerWriter.h"

namespace game {

REGISTER_COMPONENTS(LoggerMono)

LoggerMono::~LoggerMono() {
    Log::Feed().Remove(listener_);
}

void LoggerMono::OnCreated() {
    LoggerWriter& writer = LoggerWriter::Instance();
    writer.GetLogPath(logName);
    // Has to come after GetLogPath, which names the file, and before CreateLogFile, which empties
    // it and with it the last run's errors.
    errorLog = writer.GetErrorOrExceptionLog();
    writer.CreateLogFile();
    listener_ = Log::Feed().Add([this](const LogMessage& message) { OnLogCallBack(message); });
}

void LoggerMono::OnLogCallBack(const LogMessage& message) {
    if (message.level != LogLevel::Error && message.level != LogLevel::Exception) return;
    constexpr float shownSeconds = 30;
    secondsLeft_ = shownSeconds;
    const bool isNoise = message.text.find("Destroying assets") != std::string::npos;
    if (logText && DeveloperMode::On()) logText->text = (isNoise ? "" : LogEntry(message)) + "\n";
}

void LoggerMono::OnFrame(float seconds) {
    if (secondsLeft_ <= 0) return;
    secondsLeft_ -= seconds;
    if (secondsLeft_ < 0 && logText) logText->text.clear();
}

} // namespace game
