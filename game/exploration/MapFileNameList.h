#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The map files that each floor can be built from. A role stores the index of its map in the floor's list, so that a
// dead role's floor can be built again as it was.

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

    // "main" is the only scene that has maps.

    std::optional<std::string> GetMapFileName(std::string_view scene, int floor, int idx) const;
    /// Picks the map for a floor that is entered afresh: at random the first time, then in turn. `lastMapIdx` is the
    /// previous pick, or -1. Returns nothing if the floor has no maps.
    std::optional<Pick> GetRandomMapName(std::string_view scene, int floor, int lastMapIdx) const;

private:
    const std::vector<std::string>* FindNames(std::string_view scene, int floor) const;
};

} // namespace game
