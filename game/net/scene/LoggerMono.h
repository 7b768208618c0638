#pragma once

#include "engine/base/Log.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

#include <optional>

namespace game {

/// Keeps the log file, and in developer mode shows the latest error for half a minute.
class LoggerMono final : public Component {
public:
    /// The errors of the last run, kept until start-up has uploaded them.
    static inline std::optional<std::string> errorLog;

    ~LoggerMono() override;
    void OnCreated() override;
    void OnFrame(float seconds) override;

    FIELDS(LoggerMono, logText, logName)

private:
    void OnLogCallBack(const LogMessage& message);

    Ref<Text> logText;
    std::string logName = "Quillfen";
    ListenerId listener_ = 0;
    /// The time until the error line is hidden.
    float secondsLeft_ = 0;
};

} // namespace game
