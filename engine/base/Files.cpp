/*
 * Keeps the game's files in one folder and reaches them through POSIX calls. The functions that
 * take a name turn it into a path with PathOf first, and an empty path means that the name was
 * refused. Write fills a second file beside the target and renames it over the target, while
 * Append writes to the file directly. Failures come back as return values, not as exceptions of
 * their own.
 */
#include "engine/base/Files.h"

#include "engine/base/Log.h"
#include "engine/base/ResourcePath.h"

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

// Empty as long as no folder was chosen; Folder then works out the default on each call.
std::filesystem::path chosenFolder;

std::filesystem::path DefaultFolder() {
    constexpr const char* name = "quillfen";
    const char* data = std::getenv("XDG_DATA_HOME");
    // A relative XDG_DATA_HOME is ignored, since the result would depend on the working directory.
    if (data && *data == '/') return std::filesystem::path(data) / name;
    const char* home = std::getenv("HOME");
    // Without HOME the user database is asked, and the working directory is the last resort.
    if (!home || !*home) {
        const passwd* user = getpwuid(getuid());
        home = user ? user->pw_dir : ".";
    }
    return std::filesystem::path(home) / ".local/share" / name;
}

/// Returns an empty path, and logs an error, for a name that would leave the folder.
std::filesystem::path PathOf(std::string_view name) {
    if (IsResourcePath(name)) return Files::Folder() / name;
    Log::Error("\"{0}\" is no name for a file of the game", name);
    return {};
}

bool MakeFolderOf(const std::filesystem::path& path) {
    std::error_code error;
    const std::filesystem::path folder = path.parent_path();
    // A folder that exists keeps its permissions; only a newly created one is restricted to its
    // owner.
    if (std::filesystem::is_directory(folder, error)) return true;
    if (!std::filesystem::create_directories(folder, error)) return false;
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
    return true;
}

/// A file descriptor that is closed on destruction.
class Descriptor {
public:
    // O_CLOEXEC keeps the descriptor out of programs that this process starts. The mode matters
    // only when the file is created.
    Descriptor(const std::filesystem::path& path, int flags, mode_t mode = 0)
        : number_(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    ~Descriptor() {
        if (number_ >= 0) close(number_);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    bool Open() const { return number_ >= 0; }
    bool Flush() const { return fsync(number_) == 0; }
    bool Allow(mode_t mode) const { return fchmod(number_, mode) == 0; }

    bool Write(std::string_view content) const {
        // One call may take only part of the content. Of 10 bytes it may write 6, and the next
        // round then goes on with the remaining 4. A signal just repeats the call, but 0 written
        // bytes count as failure, or the loop might not end.
        while (!content.empty()) {
            const ssize_t written = write(number_, content.data(), content.size());
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) return false;
            content.remove_prefix(written);
        }
        return true;
    }

    std::optional<std::string> Read() const {
        struct stat status {};
        // A folder can be opened for reading too, so it is ruled out here.
        if (fstat(number_, &status) != 0 || !S_ISREG(status.st_mode)) return std::nullopt;
        std::string content(status.st_size, '\0');
        std::size_t size = 0;
        while (size < content.size()) {
            const ssize_t got = read(number_, content.data() + size, content.size() - size);
            if (got < 0 && errno == EINTR) continue;
            if (got < 0) return std::nullopt;
            // The file got shorter after its size was asked for; the resize below drops the unread
            // rest.
            if (got == 0) break;
            size += got;
        }
        content.resize(size);
        return content;
    }

private:
    int number_;
};

bool WriteAside(const std::filesystem::path& aside, std::string_view content, unsigned options) {
    const mode_t mode = options & Files::OwnerOnly ? 0600 : 0644;
    const Descriptor file(aside, O_WRONLY | O_CREAT | O_TRUNC, mode);
    const std::string_view mark = options & Files::ByteOrderMark ? kByteOrderMark : "";
    // The umask can narrow the mode given to open, and a leftover file would keep its old one, so
    // Allow sets it, before any content is written. The steps stop at the first failure.
    return file.Open() && file.Allow(mode) && file.Write(mark) && file.Write(content) && file.Flush();
}

} // namespace

std::filesystem::path Files::Folder() {
    return chosenFolder.empty() ? DefaultFolder() : chosenFolder;
}
void Files::SetFolder(std::filesystem::path folder) {
    chosenFolder = std::move(folder);
}

std::optional<std::string> Files::Read(std::string_view name) {
    const std::filesystem::path path = PathOf(name);
    const Descriptor file(path, O_RDONLY);
    if (path.empty() || !file.Open()) return std::nullopt;
    std::optional<std::string> content = file.Read();
    if (content && content->starts_with(kByteOrderMark)) content->erase(0, kByteOrderMark.size());
    return content;
}

bool Files::Write(std::string_view name, std::string_view content, unsigned options) {
    const std::filesystem::path path = PathOf(name);
    if (path.empty()) return false;
    // In the same folder, because a rename is atomic only within one file system.
    const std::filesystem::path aside = path.string() + ".new";
    if (MakeFolderOf(path) && WriteAside(aside, content, options) && rename(aside.c_str(), path.c_str()) == 0) {
        // Flushing the folder makes the rename itself last through a power failure. The new file
        // is already in place, so a failure here doesn't change the result.
        const Descriptor folder(path.parent_path(), O_RDONLY | O_DIRECTORY);
        if (folder.Open()) folder.Flush();
        return true;
    }
    // Has to come before unlink, which may overwrite errno. ErrorWatch doesn't collect warnings,
    // so it won't report this.
    Log::Print(LogLevel::Warning, Format("{0} can't be written: {1}", path.string(), std::strerror(errno)));
    unlink(aside.c_str());
    return false;
}

// Not atomic: after a failure part of the content may be in the file.
bool Files::Append(std::string_view name, std::string_view content) {
    const std::filesystem::path path = PathOf(name);
    if (path.empty() || !MakeFolderOf(path)) return false;
    const Descriptor file(path, O_WRONLY | O_CREAT | O_APPEND, 0644);
    return file.Open() && file.Write(content);
}

bool Files::Exists(std::string_view name) {
    const std::filesystem::path path = PathOf(name);
    std::error_code error;
    return !path.empty() && std::filesystem::is_regular_file(path, error);
}

// Replaces an existing target. The target's folder isn't created, so the call fails if that is
// missing.
bool Files::Rename(std::string_view from, std::string_view to) {
    const std::filesystem::path source = PathOf(from), target = PathOf(to);
    return !source.empty() && !target.empty() && rename(source.c_str(), target.c_str()) == 0;
}

void Files::Delete(std::string_view name) {
    const std::filesystem::path path = PathOf(name);
    if (!path.empty()) unlink(path.c_str());
}

} // namespace engine
