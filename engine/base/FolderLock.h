#pragma once

#include <filesystem>

namespace engine {

/// Claims a folder for one running game, so that no second copy overwrites its files. The claim ends with this
/// object, or with the process, however that ends.
class FolderLock {
public:
    /// Creates the folder if it is missing.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    /// Returns whether somebody else has the claim. A folder that can't be locked at all counts as free.
    bool IsTaken() const { return isTaken_; }

private:
    int descriptor_ = -1;
    bool isTaken_ = false;
};

} // namespace engine
