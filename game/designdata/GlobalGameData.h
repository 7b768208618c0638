#pragma once

#include "engine/scene/Routine.h"

#include <functional>
#include <string>
#include <string_view>

// Loads the design data when the game starts: every table file of the package, in the order of their names, so that of
// two files with one sheet the later wins.

namespace game {

class GlobalGameData {
public:
    static GlobalGameData& Instance();

    /// Run it as a routine. The callback runs once, when all sheets are loaded.
    engine::Routine Init(std::function<void()> callback = {});
    bool CheckIsInited() const { return isInited_; }
    /// Does nothing: the tables are loaded once in a process.
    void ReloadDesignData() {}

    /// Returns why the game can't start (a broken file or missing sheets), or an empty text.
    const std::string& Problem() const { return problem_; }

    /// Loads everything at once, for programs that have no frames.
    void LoadFiles();

private:
    /// Returns false if loading has to stop.
    bool LoadXlsBytesData(std::string_view name, std::string_view bytes);
    void Stop(std::string problem);

    bool isInited_ = false;
    std::string problem_;
};

} // namespace game
