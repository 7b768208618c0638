/*
 * Prints each message on the thread that logs it, then brings it to the subscribers on the main
 * thread. Messages of the main thread are delivered within Write; those of other threads wait in a
 * queue under a mutex until Deliver runs, or until the main thread next logs something that goes
 * to subscribers. While a subscriber runs, a flag keeps further messages of the main thread from
 * being delivered.
 */
#include "engine/base/Log.h"

#include "engine/base/DeveloperMode.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <functional>
#include <memory>
#include <mutex>
#include <set>
#include <thread>
#include <vector>

namespace engine {

namespace {

// Set during static initialization, so the thread that runs it counts as the main thread.
const std::thread::id kMainThread = std::this_thread::get_id();

/// Limits the queue of messages from other threads, in a program that never calls Deliver.
constexpr std::size_t kMaxWaiting = 1000;

std::atomic<bool> printsEverything = false;

// The mutex guards `waiting` and `loggedKeys`. `feed` and `delivering` are used without it: Write
// touches them on the main thread only, and Deliver has to be called there too.
struct State {
    Event<const LogMessage&> feed;
    bool delivering = false;

    std::mutex mutex;
    std::vector<LogMessage> waiting;
    std::set<std::string, std::less<>> loggedKeys;
};

/// The state is never destroyed, since static destructors may still log.
State& Shared() {
    static State& state = *new State;
    return state;
}

// "program(_ZN4game4SaveEv+0x1c) [0x55...]" becomes "game::Save()".
std::string ReadableCall(const std::string& symbol) {
    const std::size_t open = symbol.find('('), plus = symbol.find('+', open);
    // Symbols without a name between the parenthesis and the plus, such as "program(+0x1c)", are
    // returned whole.
    if (open == std::string::npos || plus == std::string::npos || plus == open + 1) return symbol;
    const std::string name = symbol.substr(open + 1, plus - open - 1);
    // The demangled name is allocated with malloc, hence std::free. The result is null for names
    // that aren't mangled, such as those of C functions, and then the name itself is used.
    const std::unique_ptr<char, void (*)(void*)> readable(abi::__cxa_demangle(name.c_str(), nullptr, nullptr, nullptr),
                                                          std::free);
    return readable ? readable.get() : name;
}

std::string CurrentStack() {
    // Leaves out this function and Write, which calls it. Another function between the two would
    // need a higher count.
    constexpr int ownCalls = 2;
    void* calls[48];
    const int count = backtrace(calls, std::size(calls));
    // backtrace_symbols returns one block for the array and its strings, so a single free releases
    // all. When it returns null, the stack stays empty.
    const std::unique_ptr<char*, void (*)(void*)> symbols(backtrace_symbols(calls, count), std::free);
    std::string stack;
    for (int i = ownCalls; symbols && i < count; ++i) stack += ReadableCall(symbols.get()[i]) + "\n";
    return stack;
}

void Tell(const LogMessage& message) {
    // The destructor clears the flag even when a subscriber throws; otherwise the main thread
    // would deliver nothing from then on.
    struct Delivery {
        Delivery() { Shared().delivering = true; }
        ~Delivery() { Shared().delivering = false; }
    } delivery;
    Shared().feed.Raise(message);
}

} // namespace

void Log::Write(LogLevel level, std::string text) {
    Print(level, text);
    State& state = Shared();
    const bool onMainThread = std::this_thread::get_id() == kMainThread;
    // Returning here also saves the cost of the call stack when nobody would receive it.
    if (onMainThread && (state.delivering || state.feed.Empty())) return;

    // The stack is taken now, on the logging thread, because later in Deliver it would show the
    // wrong calls.
    LogMessage message{std::move(text), level == LogLevel::Log ? "" : CurrentStack(), level};
    if (onMainThread) {
        // Messages that already wait are older and go first, which keeps the order.
        Deliver();
        Tell(message);
    } else {
        const std::lock_guard lock(state.mutex);
        // When the queue is full the new message is dropped for subscribers, but it has been
        // printed already.
        if (state.waiting.size() < kMaxWaiting) state.waiting.push_back(std::move(message));
    }
}

void Log::Once(std::string_view key, LogLevel level, std::string text) {
    {
        State& state = Shared();
        const std::lock_guard lock(state.mutex);
        // A key counts as used even if its message is not printed because of its level. The block
        // ends the lock before Write, which may take the same mutex.
        if (!state.loggedKeys.emplace(key).second) return;
    }
    Write(level, std::move(text));
}

void Log::Print(LogLevel level, std::string_view text) {
    if (level == LogLevel::Log && !printsEverything && !DeveloperMode::On()) return;
    const std::string start = "[" + EnumName(level) + "] ";
    flockfile(stderr); // keeps lines of different threads apart
    std::fwrite(start.data(), 1, start.size(), stderr);
    std::fwrite(text.data(), 1, text.size(), stderr); // written directly, since it can be a whole saved game
    std::fputc('\n', stderr);
    funlockfile(stderr);
}

void Log::PrintEverything() {
    printsEverything = true;
}

Event<const LogMessage&>& Log::Feed() {
    return Shared().feed;
}

void Log::Deliver() {
    State& state = Shared();
    std::vector<LogMessage> messages;
    {
        // The queue is swapped out under the lock and delivered after it. A subscriber that calls
        // Once takes this mutex, and would block forever if it were still held.
        const std::lock_guard lock(state.mutex);
        messages.swap(state.waiting);
    }
    for (const LogMessage& message : messages) Tell(message);
}

} // namespace engine
