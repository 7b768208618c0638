#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Which map files a floor can be built from. Roles remember the place of theirs in the floor's list, so
// that a dead role's floor can be built again as it was.

namespace game {

class MapFileNameList {
public:
    struct Pick {
        int idx;
        std::string name;
    };

    /// Floor number to file names. Filled from the tables by `Load`.
    std::map<int, std::vector<std::string>> Main;

    /// Does nothing once there are names.
    void Load();

    // The one scene with maps is "main".

    std::optional<std::string> GetMapFileName(std::string_view scene, int floor, int idx) const;
    /// The map of a floor that is entered afresh. The first is drawn, later ones follow in turn. `lastMapIdx`
    /// is the one picked before, or -1. None where the floor has no maps.
    std::optional<Pick> GetRandomMapName(std::string_view scene, int floor, int lastMapIdx) const;

private:
    const std::vector<std::string>* FindNames(std::string_view scene, int floor) const;
};

} // namespace game
