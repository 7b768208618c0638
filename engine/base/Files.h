#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// The files that the game keeps between runs: saved games, settings, the log. They lie in one folder,
// by default in the user's data folder, and are named by their path below it.
//
// A file is replaced as a whole or not at all: its new content is written aside, flushed to the disk and
// then renamed. So neither a crash nor a full disk costs the old content.

namespace engine {

class Files {
public:
    enum Option : unsigned {
        Plain = 0,
        ByteOrderMark = 1,
        /// Nobody but the player's account may read the file.
        OwnerOnly = 2,
    };

    static std::filesystem::path Folder();
    static void SetFolder(std::filesystem::path folder);

    /// Without a leading byte-order mark. None if the file is missing or unreadable.
    static std::optional<std::string> Read(std::string_view name);
    static bool Write(std::string_view name, std::string_view content, unsigned options = Plain);
    static bool Append(std::string_view name, std::string_view content);
    static bool Exists(std::string_view name);
    static bool Rename(std::string_view from, std::string_view to);
    /// Nothing happens where there is no such file.
    static void Delete(std::string_view name);
};

} // namespace engine
