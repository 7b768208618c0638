#pragma once

#include <filesystem>

namespace engine {

/// Locks a folder for one running game, so that no second copy overwrites its files. The lock is released with this
/// object, or when the process ends in any way.
class FolderLock {
public:
    /// Creates the folder if it is missing.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    /// Returns whether another process holds the lock. A folder that can't be locked at all counts as free.
    bool IsTaken() const { return isTaken_; }

private:
    int descriptor_ = -1;
    bool isTaken_ = false;
};

} // namespace engine
