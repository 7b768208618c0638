/*
 * Listens to the log's feed from construction to destruction and sorts each error as announced or
 * not. Unannounced ones pile up as lines of text until they are taken; announcements stay in force
 * until Finish, which reports those that no message matched.
 */
#include "engine/base/ErrorWatch.h"

#include <utility>

namespace engine {

static void AppendLine(std::string& text, const std::string& line) {
    text.append(text.empty() ? "" : "\n").append(line);
}

ErrorWatch::ErrorWatch() : listener_(Log::Feed().Add([this](const LogMessage& message) { OnMessage(message); })) {}

ErrorWatch::~ErrorWatch() {
    Log::Feed().Remove(listener_);
}

void ErrorWatch::Announce(std::string text) {
    announced_.push_back({std::move(text)});
}

void ErrorWatch::OnMessage(const LogMessage& message) {
    if (message.level == LogLevel::Log || message.level == LogLevel::Warning) return;
    bool isAnnounced = false;
    // There is no early exit: one message fulfils all announcements whose text it contains.
    for (Announcement& announcement : announced_)
        if (message.text.find(announcement.text) != std::string::npos) isAnnounced = announcement.came = true;
    if (!isAnnounced) AppendLine(unannounced_, Format("unannounced [{0}] {1}", EnumName(message.level), message.text));
}

std::string ErrorWatch::TakeUnannounced() {
    Log::Deliver();
    return std::exchange(unannounced_, "");
}

std::string ErrorWatch::Finish() {
    std::string problems = TakeUnannounced();
    // The exchange empties the member first, so the next round starts without announcements.
    for (const Announcement& announcement : std::exchange(announced_, {}))
        if (!announcement.came)
            AppendLine(problems, Format("the announced error \"{0}\" never came", announcement.text));
    return problems;
}

} // namespace engine
