/*
 * Checks who is told of a log message, when, and what reaches the error stream. Messages from
 * other threads wait until the main thread delivers them, so a subscriber never runs elsewhere.
 */
#include "engine/base/Log.h"

#include "engine/base/DeveloperMode.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

using namespace engine;

TEST(Log, SubscribersGetEachMessageOnceOnTheMainThread) {
    std::vector<std::string> told;
    const auto id = Log::Feed().Add([&](const LogMessage& message) {
        told.push_back(EnumName(message.level) + ":" + message.text);
        EXPECT_EQ(message.stack.empty(), message.level == LogLevel::Log);
        // Passing this on would call the subscriber again without end.
        Log::Error("a subscriber's own message is not told again");
    });
    Log::Info("{0} first", 1);
    std::thread([] { Log::Warning("second"); }).join();
    // "second" is logged but still waiting, although its thread has ended.
    EXPECT_EQ(told.size(), 1u);
    Log::Assert(true, "holds");
    Log::Assert(false, "third");
    std::thread([] { Log::Once("key", LogLevel::Error, "fourth"); }).join();
    // The key was used by the thread above, so this is dropped despite its different text.
    Log::Once("key", LogLevel::Error, "fifth");
    Log::Deliver();
    Log::Feed().Remove(id);
    EXPECT_THAT(told, testing::ElementsAre("Log:1 first", "Warning:second", "Assert:third", "Error:fourth"));
}

TEST(Log, PrintsPlainLinesInDeveloperModeOnly) {
    testing::internal::CaptureStderr();
    Log::Info("quiet");
    Log::Warning("heard");
    DeveloperMode::Set(true);
    Log::Info("for developers");
    DeveloperMode::Set(false);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "[Warning] heard\n[Log] for developers\n");
}
