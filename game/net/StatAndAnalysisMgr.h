#pragma once

#include <string_view>

namespace game {

/// Analytics events.
struct StatAndAnalysisMgr {
    static void Init() {}
    static void ScreenVisit(std::string_view, std::string_view = "") {}
    static void LevelStart(int, std::string_view) {}
    static void LevelComplete(int, std::string_view) {}
    static void IncMaxFloor(int) {}
    static void LevelUp(int) {}
};

} // namespace game
