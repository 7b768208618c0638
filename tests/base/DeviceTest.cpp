/*
 * Checks the device ID, the language test and the browser filter against real process state: a
 * temporary folder, environment variables and a recorder of opened addresses. A TestFolder stands
 * for one installation, so an ID must hold within its lifetime and differ in the next.
 */
#include "engine/base/Device.h"
#include "engine/base/Browser.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

TEST(Device, TheIDStaysWithTheInstallation) {
    std::string first;
    {
        TestFolder folder;
        first = Device::Info().id;
        EXPECT_EQ(first.size(), 32u);
        EXPECT_EQ(Device::Info().id, first);
        // The ID is kept in a file that its owner alone may read and write.
        EXPECT_EQ(std::filesystem::status(folder.Path() / "DeviceID").permissions(), std::filesystem::perms(0600));
    }
    TestFolder other;
    EXPECT_NE(Device::Info().id, first);
}

TEST(Device, TheLanguageComesFromTheSystem) {
    TestFolder folder;
    // Both variables take precedence over LANG and would mask the values set below.
    unsetenv("LC_ALL");
    unsetenv("LC_MESSAGES");
    const std::pair<const char*, bool> cases[] = {
        {"zh_TW.UTF-8", true}, {"zh_Hant_MO", true}, {"zh_CN.UTF-8", false}, {"de_DE", false}};
    for (const auto& [language, traditional] : cases) {
        setenv("LANG", language, 1);
        EXPECT_EQ(Device::SpeaksTraditionalChinese(), traditional) << language;
    }
}

TEST(Browser, OpensWebAddressesOnly) {
    BrowserRecorder recorder;
    EXPECT_TRUE(OpenInBrowser("https://example.org/a?b=c"));
    for (const char* address : {"", "file:///etc/passwd", "--help", "javascript:alert(1)", "http://a b"})
        EXPECT_FALSE(OpenInBrowser(address)) << address;
    // The refused addresses must not have reached the recorder either.
    EXPECT_THAT(recorder.opened, testing::ElementsAre("https://example.org/a?b=c"));
}
