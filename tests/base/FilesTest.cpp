/*
 * Runs the file functions, the preferences and the folder lock on a real but temporary folder.
 * Obstacles are made on purpose: a folder named like the ".new" file makes a write fail, and a
 * cut-off text stands for a damaged file. Preferences sit on top of Files and follow its current
 * folder, so switching folders shows what was really stored.
 */
#include "engine/base/Files.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Preferences.h"
#include "engine/base/ResourcePath.h"
#include "tests/base/TestFolder.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

using namespace engine;

namespace {

// Reads past Files, so that the byte order mark, which Files::Read strips, can be seen. A missing
// file gives an empty text.
std::string BytesOf(const std::filesystem::path& path) {
    std::ostringstream bytes;
    bytes << std::ifstream(path).rdbuf();
    return bytes.str();
}

} // namespace

TEST(Files, WrittenFilesAreReadAppendedToAndDeleted) {
    TestFolder folder;
    EXPECT_EQ(Files::Read("a/Save"), std::nullopt);
    EXPECT_TRUE(Files::Write("a/Save", "a longer text"));
    // Shorter than the text before it, so leftovers of the old content would show.
    EXPECT_TRUE(Files::Write("a/Save", "text", Files::ByteOrderMark | Files::OwnerOnly));
    EXPECT_TRUE(Files::Append("a/Save", " and more"));
    EXPECT_EQ(Files::Read("a/Save"), "text and more");
    EXPECT_EQ(BytesOf(folder.Path() / "a/Save"), "\xEF\xBB\xBFtext and more");
    EXPECT_EQ(std::filesystem::status(folder.Path() / "a/Save").permissions(), std::filesystem::perms(0600));
    EXPECT_TRUE(Files::Exists("a/Save"));
    Files::Delete("a/Save");
    // Deleting a file that is already gone is harmless.
    Files::Delete("a/Save");
    EXPECT_FALSE(Files::Exists("a/Save"));
    // No helper file may stay behind after the writes.
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path() / "a"));
}

TEST(Files, AFailedWriteKeepsTheOldContent) {
    TestFolder folder;
    Files::Write("Save", "old");
    // Blocks the name that the new content is first written to, so the write fails before the old
    // file is touched.
    std::filesystem::create_directory(folder.Path() / "Save.new");
    EXPECT_FALSE(Files::Write("Save", "new"));
    EXPECT_EQ(Files::Read("Save"), "old");
    EXPECT_FALSE(Files::Write("../Save", "new"));
}

TEST(Files, ResourcePathsStayBelowTheirFolder) {
    // Only a whole ".." between slashes leads upwards. Dots inside a longer name, as in "b...png",
    // are fine.
    for (const char* path : {"Sprites/BagUI/Knife", "a.b", "a../..b...png"}) EXPECT_TRUE(IsResourcePath(path)) << path;
    for (const char* path : {"", "/etc", "../a", "a/../../b", "a/..", "a\\b"})
        EXPECT_FALSE(IsResourcePath(path)) << path;
}

TEST(Preferences, SettingsAreStoredAtOnce) {
    TestFolder folder;
    EXPECT_FALSE(Preferences::Has("WAds"));
    EXPECT_EQ(Preferences::GetInt("WAds", 15), 15);
    Preferences::SetInt("WAds", 3);
    Preferences::SetFloat("BGMVolume", 1);
    Preferences::SetText("DayTime", "2024-05-06");
    // Settings keep the order in which they were first set, and a float is written with a decimal
    // point even when whole.
    EXPECT_EQ(BytesOf(folder.Path() / "Preferences"), R"({"WAds":3,"BGMVolume":1.0,"DayTime":"2024-05-06"})");

    TestFolder other;
    EXPECT_FALSE(Preferences::Has("WAds"));
    // Going back to the first folder forces the settings to come from its file, since the other
    // folder had none.
    Files::SetFolder(folder.Path());
    EXPECT_EQ(Preferences::GetInt("WAds"), 3);
    EXPECT_EQ(Preferences::GetFloat("BGMVolume"), 1);
    EXPECT_EQ(Preferences::GetText("DayTime"), "2024-05-06");
    // The stored value is a number, so asking for a text gives the default.
    EXPECT_EQ(Preferences::GetText("WAds", "none"), "none");
}

TEST(Preferences, AFailedWriteIsRepeatedForTheSameValue) {
    TestFolder folder;
    std::filesystem::create_directory(folder.Path() / "Preferences.new");
    Preferences::SetInt("WAds", 3);
    std::filesystem::remove(folder.Path() / "Preferences.new");
    // The value equals the one in memory, but it never reached the disk. Skipping the write as
    // unchanged would lose it.
    Preferences::SetInt("WAds", 3);
    EXPECT_EQ(Files::Read("Preferences"), R"({"WAds":3})");
}

TEST(Preferences, ABrokenFileBeginsAnew) {
    TestFolder folder;
    // The closing brace is missing, so the whole file counts as unreadable and the 3 is not
    // rescued.
    Files::Write("Preferences", "{\"WAds\":3");
    EXPECT_FALSE(Preferences::Has("WAds"));
    Preferences::SetInt("WAds", 4);
    EXPECT_EQ(Preferences::GetInt("WAds"), 4);
}

TEST(FolderLock, AFolderBelongsToOneGameAtATime) {
    const TestFolder test;
    const std::filesystem::path folder = test.Path() / "not yet there";
    // Optional, so that the lock can be released before the end of the test.
    std::optional<engine::FolderLock> first(folder);
    EXPECT_FALSE(first->IsTaken());
    EXPECT_TRUE(engine::FolderLock(folder).IsTaken());
    // A lock covers its own folder and not the one above it.
    EXPECT_FALSE(engine::FolderLock(test.Path()).IsTaken());
    first.reset();
    EXPECT_FALSE(engine::FolderLock(folder).IsTaken());
}
