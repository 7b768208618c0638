/*
 * Starts xdg-open for a web address, unless a test's recorder exists to take it.
 */
#include "engine/base/Browser.h"

#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <thread>

extern char** environ;

namespace engine {

namespace {

BrowserRecorder* recorder = nullptr;

// Bytes above 127 pass, so UTF-8 does; blanks and control characters don't.
bool IsWebAddress(const std::string& address) {
    const bool printable =
        std::all_of(address.begin(), address.end(), [](unsigned char c) { return c > ' ' && c != 127; });
    return printable && (address.starts_with("http://") || address.starts_with("https://"));
}

} // namespace

bool OpenInBrowser(const std::string& address) {
    if (!IsWebAddress(address)) return false;
    if (recorder) {
        recorder->opened.push_back(address);
        return true;
    }
    // The argument list needs writable char pointers, hence the copies.
    std::string program = "xdg-open", argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) return false;
    // Waits for the child on a thread of its own, so that it leaves no zombie and the caller isn't
    // blocked.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

BrowserRecorder::BrowserRecorder() {
    recorder = this;
}
BrowserRecorder::~BrowserRecorder() {
    recorder = nullptr;
}

} // namespace engine
