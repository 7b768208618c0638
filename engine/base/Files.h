#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// The files that the game keeps between runs: saved games, settings, the log. They are in one folder, by default in the
// user's data folder, and are named by their path below it.
//
// Writing is atomic: the new content goes to a temporary file, which is flushed to the disk and then renamed. So
// neither a crash nor a full disk destroys the old content.

namespace engine {

class Files {
public:
    enum Option : unsigned {
        Plain = 0,
        ByteOrderMark = 1,
        /// Only the user who owns the file may read it.
        OwnerOnly = 2,
    };

    static std::filesystem::path Folder();
    static void SetFolder(std::filesystem::path folder);

    /// Returns the content without a leading byte-order mark, or nothing if the file is missing or unreadable.
    static std::optional<std::string> Read(std::string_view name);
    static bool Write(std::string_view name, std::string_view content, unsigned options = Plain);
    static bool Append(std::string_view name, std::string_view content);
    static bool Exists(std::string_view name);
    static bool Rename(std::string_view from, std::string_view to);
    /// Does nothing if there is no such file.
    static void Delete(std::string_view name);
};

} // namespace engine
