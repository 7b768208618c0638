#pragma once

#include "engine/scene/Routine.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Loads the design data when the game starts: every table file of the package, in the order of their names, so that of
// two files with one sheet the later wins.

namespace game {

struct BundleFile;

class GlobalGameData {
public:
    static GlobalGameData& Instance();

    /// Run it as a routine. The callback runs when all sheets are loaded; it doesn't if loading fails or was done
    /// before.
    engine::Routine Init(std::function<void()> callback = {});
    bool CheckIsInited() const { return isInited_; }
    /// Does nothing: the tables are loaded once in a process.
    void ReloadDesignData() {}

    /// Returns why the game can't start (a broken file or missing sheets), or an empty text.
    const std::string& Problem() const { return problem_; }

    /// Loads everything at once, for programs that have no frames.
    void LoadFiles();

private:
    using Files = std::vector<std::shared_ptr<const BundleFile>>;

    bool FindTableBundle();
    void Open(const Files& files);
    /// Returns false if loading has to stop.
    bool LoadXlsBytesData(std::string_view name, std::string_view bytes);
    void Stop(std::string problem);

    bool isInited_ = false;
    std::string problem_;
};

} // namespace game
