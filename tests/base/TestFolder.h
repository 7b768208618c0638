#pragma once

#include "engine/base/Files.h"

#include <cstdlib>

// For tests: while one of these lives, the game keeps its files in a new, empty folder.

class TestFolder {
public:
    TestFolder() : outer_(engine::Files::Folder()) {
        std::string path = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
        if (!mkdtemp(path.data())) std::abort();
        folder_ = path;
        engine::Files::SetFolder(folder_);
    }
    ~TestFolder() {
        engine::Files::SetFolder(outer_);
        std::filesystem::remove_all(folder_);
    }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    const std::filesystem::path& Path() const { return folder_; }

private:
    std::filesystem::path outer_;
    std::filesystem::path folder_;
};
