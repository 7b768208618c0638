#include "game/net/scene/LoggerWriter.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/graphics/Display.h"
#include "game/net/Message.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <sstream>
#include <thread>

// A log entry starts with a line that starts with a timestamp. Lines without one, from long messages and stack traces,
// belong to the entry before them.

namespace game {
namespace {

std::string TwoDigits(int number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

/// Returns a timestamp on the 12-hour clock, which the log's format has always used.
std::string Time() {
    const DateTime now = Clock::LocalTime();
    const int hour = now.hour % 12 == 0 ? 12 : now.hour % 12;
    return Format("{0}-{1}-{2} {3}:{4}:{5}", now.year, TwoDigits(now.month), TwoDigits(now.day), TwoDigits(hour),
                  TwoDigits(now.minute), TwoDigits(now.second));
}

bool BeginsEntry(std::string_view line) {
    constexpr std::string_view form = "[0000-00-00 00:00:00";
    if (line.size() < form.size()) return false;
    for (std::size_t i = 0; i < form.size(); ++i) {
        const bool fits = form[i] == '0' ? line[i] >= '0' && line[i] <= '9' : line[i] == form[i];
        if (!fits) return false;
    }
    return true;
}

/// Returns whether an entry is to be uploaded: errors and exceptions, except those of the upload itself.
bool IsWanted(std::string_view firstLine) {
    const auto has = [&](std::string_view part) { return firstLine.find(part) != firstLine.npos; };
    return (has("[Exception]") || has("[Error]")) && !has("MT_UPLOAD_LOG_REQ");
}

std::string DescribeDevice() {
    utsname system{};
    uname(&system);
    const long memory = sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024;
    const Display* display = Display::Current();
    const Display::Processor graphics = display ? display->GetProcessor() : Display::Processor();
    const std::string start = Format("logger Start, time: {0}, version: {1}.\n", Time(), AppVersion::Version);
    return start + Format("{0} {1} {2} {3} memorySize:{4} Graphics: {5} vendor: {6} memorySize: unknown {7}",
                          system.sysname, system.release, system.machine, std::thread::hardware_concurrency(), memory,
                          graphics.name, graphics.vendor, graphics.version);
}

} // namespace

std::string LogEntry(const LogMessage& message) {
    return Format("[{0}] [{1}] [{2}] [{3}]", Time(), EnumName(message.level), message.text, message.stack);
}

LoggerWriter& LoggerWriter::Instance() {
    static LoggerWriter writer;
    return writer;
}

std::optional<std::string> LoggerWriter::GetErrorOrExceptionLog() const {
    std::string errors;
    bool isWanted = false;
    std::istringstream file(Files::Read(m_logPath).value_or(""));
    for (std::string line; std::getline(file, line);) {
        if (BeginsEntry(line)) isWanted = IsWanted(line);
        if (isWanted) errors += line + "\n";
    }
    // The server refuses very long requests, and the first errors of a run are the most useful.
    constexpr std::size_t longest = 256 << 10;
    if (errors.size() > longest) errors.resize(errors.rfind('\n', longest) + 1);
    return Trim(errors).empty() ? std::nullopt : std::optional(errors);
}

void LoggerWriter::CreateLogFile() {
    if (!Files::Write(m_logPath, "", Files::OwnerOnly))
        return Log::Error("can't Create file = {0},\n{1}", m_logPath, "the folder can't be written to");
    Log::Info("Create file = {0}", m_logPath);
    Log::Feed().Remove(listener_);
    listener_ = Log::Feed().Add([this](const LogMessage& message) { OnLogCallBack(message); });
    Log::Warning("{0}", DescribeDevice());
}

void LoggerWriter::InitWriter(const std::string& logName) {
    GetLogPath(logName);
    CreateLogFile();
}

void LoggerWriter::OnLogCallBack(const LogMessage& message) const {
    if (!Files::Exists(m_logPath)) return Log::Print(LogLevel::Log, Format("not Exists File = {0} ！", m_logPath));
    if (message.level != LogLevel::Log) Files::Append(m_logPath, LogEntry(message) + "\n");
}

} // namespace game
