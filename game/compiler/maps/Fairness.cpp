#include "game/compiler/maps/Fairness.h"

#include "engine/base/Text.h"
#include "game/records/MapThings.h"

#include <algorithm>

// A map is walked as the player would, on its half units. The player is two of them wide, and goes around furniture,
// boxes, events and hazards, so no floor makes anybody step into a hazard. There are three walks:
//
// 1. Without keys, to all monsters, since any of them may carry one.
// 2. With keys, to the elevator. Puzzle doors stay shut, since jigsaw pieces can run out.
// 3. Through all doors, to everything.

namespace game {

namespace {

using GlobalEnums::BuildingType;

constexpr int kCell = 17; // a wall, then 16 half units of room
constexpr int kRoomInGrid = kCell - 1;
constexpr int kPlayer = 2;
/// Where the opening of a door lies on its side of a cell.
constexpr int kOpeningFrom = 5, kOpeningTo = 11;

struct Area {
    int x, y, width, height;

    bool Meets(const Area& other) const {
        return x < other.x + other.width && other.x < x + width && y < other.y + other.height && other.y < y + height;
    }
    Area Wider(int by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
};

Area AreaOf(const PlaceholderParam& thing, const LevelData& map) {
    const RoomParam& room = map.roomParams[thing.roomId];
    const int size = int(thing.borderLength);
    return {int(room.cellX) * kCell + 1 + int(thing.x), int(room.cellY) * kCell + 1 + int(thing.y), size, size};
}

/// Where the thing changes the interact button.
Area InteractAreaOf(const PlaceholderParam& thing, const LevelData& map) {
    return AreaOf(thing, map).Wider(int(InteractMargin(thing)));
}

/// The opening in the wall, and `depth` of the rooms on both sides.
Area AreaOf(const DoorParam& door, int depth) {
    const int x = int(std::max(door.room1CellX, door.room2CellX)) * kCell;
    const int y = int(std::max(door.room1CellY, door.room2CellY)) * kCell;
    const int width = kOpeningTo - kOpeningFrom;
    if (door.isOpposite) return {x + 1 + kOpeningFrom, y - depth, width, 2 * depth + 1};
    return {x - depth, y + 1 + kOpeningFrom, 2 * depth + 1, width};
}

/// What the player can open doors with. Each value includes the ones before it.
enum class DoorAccess { Nothing, Keys, Jigsaw };

DoorAccess AccessNeededFor(const DoorParam& door) {
    if (door.type == unsigned(DoorType::Unlocked)) return DoorAccess::Nothing;
    return door.type == unsigned(DoorType::Puzzle) ? DoorAccess::Jigsaw : DoorAccess::Keys;
}

bool IsInTheWay(const PlaceholderParam& thing) {
    const auto type = EnumType(thing.type);
    return type == EnumType::Building || type == EnumType::Box || type == EnumType::NPC ||
           type == EnumType::LeadBuilding || type == EnumType::Obstacle || type == EnumType::RadomEventBuilding ||
           IsTombstone(thing);
}

/// A flood fill of the places that the player can reach from the start.
class ReachableArea {
public:
    ReachableArea(const LevelData& map, const Area& start, DoorAccess access)
        : width_(int(map.cellSizeX) * kCell + 1), height_(int(map.cellSizeY) * kCell + 1), isFree_(width_ * height_),
          isReached_(width_ * height_) {
        for (const RoomParam& room : map.roomParams)
            Set({int(room.cellX) * kCell + 1, int(room.cellY) * kCell + 1, int(room.size) * kCell - 1, kRoomInGrid},
                true);
        for (const DoorParam& door : map.doorParams)
            if (AccessNeededFor(door) <= access) Set(AreaOf(door, 0), true);
        for (const PlaceholderParam& thing : map.placeholderParams)
            if (IsInTheWay(thing)) Set(AreaOf(thing, map), false);
        FloodFillFrom(start.x, start.y);
    }

    /// Returns whether the player can enter or touch the area.
    bool Reaches(const Area& area) const {
        const Area near = area.Wider(1);
        for (int y = std::max(0, near.y - 1); y < std::min(height_, near.y + near.height); ++y)
            for (int x = std::max(0, near.x - 1); x < std::min(width_, near.x + near.width); ++x)
                if (isReached_[y * width_ + x]) return true;
        return false;
    }

private:
    void Set(const Area& area, bool isFree) {
        for (int y = area.y; y < area.y + area.height; ++y)
            for (int x = area.x; x < area.x + area.width; ++x) isFree_[y * width_ + x] = isFree;
    }

    bool HasRoomAt(int x, int y) const {
        if (x < 0 || y < 0 || x + kPlayer > width_ || y + kPlayer > height_) return false;
        for (int dy = 0; dy < kPlayer; ++dy)
            for (int dx = 0; dx < kPlayer; ++dx)
                if (!isFree_[(y + dy) * width_ + x + dx]) return false;
        return true;
    }

    void FloodFillFrom(int startX, int startY) {
        std::vector<std::pair<int, int>> next{{startX, startY}};
        while (!next.empty()) {
            const auto [x, y] = next.back();
            next.pop_back();
            if (!HasRoomAt(x, y) || isReached_[y * width_ + x]) continue;
            isReached_[y * width_ + x] = true;
            next.insert(next.end(), {{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}});
        }
    }

    int width_, height_;
    std::vector<bool> isFree_, isReached_;
};

std::vector<PlaceholderParam> ThingsOf(const LevelData& map, EnumType type, int kind = -1) {
    std::vector<PlaceholderParam> things;
    std::ranges::copy_if(map.placeholderParams, std::back_inserter(things), [&](const PlaceholderParam& thing) {
        return thing.type == unsigned(type) && (kind < 0 || thing.subType == unsigned(kind));
    });
    return things;
}

/// Each kind of key is carried by one monster, and is used up by one door.
std::string FindKeyFault(const LevelData& map, const Area& start) {
    const auto monsters = ThingsOf(map, EnumType::Monster);
    std::size_t keys = 0;
    for (const DoorType type : {DoorType::Elevator, DoorType::Gold}) {
        const auto doors = std::ranges::count(map.doorParams, unsigned(type), &DoorParam::type);
        if (doors > 1) return "there is one key for all doors of a kind, and it opens only one of them";
        keys += std::size_t(doors);
    }
    if (keys == 0) return "";
    if (monsters.size() < keys) return "there are fewer monsters than keys to carry";
    const ReachableArea walk(map, start, DoorAccess::Nothing);
    for (const PlaceholderParam& monster : monsters)
        if (!walk.Reaches(AreaOf(monster, map)))
            return Format("the monster in room {0} may carry the key to its own room", monster.roomId);
    return "";
}

std::string FindBlockedWay(const LevelData& map, const Area& start) {
    constexpr int depth = 4;
    for (const DoorParam& door : map.doorParams)
        for (const PlaceholderParam& thing : map.placeholderParams)
            if (thing.type != unsigned(EnumType::Player) && AreaOf(door, depth).Meets(AreaOf(thing, map)))
                return Format("something stands in the way of door {0}", door.id);

    const ReachableArea walk(map, start, DoorAccess::Jigsaw);
    for (const RoomParam& room : map.roomParams)
        if (!walk.Reaches({int(room.cellX) * kCell + 2, int(room.cellY) * kCell + 2, int(room.size) * kCell - 3, 14}))
            return Format("room {0} can't be reached", room.id);
    for (const PlaceholderParam& thing : map.placeholderParams)
        if (!walk.Reaches(AreaOf(thing, map)))
            return Format("placeholder {0} in room {1} can't be reached", thing.id, thing.roomId);
    return "";
}

std::string FindPuzzleFault(const LevelData& map, const Area& start, const Area& elevator) {
    if (!ReachableArea(map, start, DoorAccess::Keys).Reaches(elevator)) return "the elevator lies behind a puzzle door";
    // A puzzle door offers the interact button 3 half units into the room, and the player is 2 wide.
    for (const DoorParam& door : map.doorParams)
        for (const PlaceholderParam& thing : map.placeholderParams)
            if (AccessNeededFor(door) == DoorAccess::Jigsaw && HasInteractArea(thing) &&
                AreaOf(door, 3).Wider(kPlayer).Meets(InteractAreaOf(thing, map)))
                return Format("placeholder {0} and door {1} are so near that one can't choose", thing.id, door.id);
    return "";
}

/// There is one interact button, so two interact areas must be at least the player's width apart.
std::string FindCrowdedInteractAreas(const LevelData& map) {
    for (const PlaceholderParam& one : map.placeholderParams)
        for (const PlaceholderParam& other : map.placeholderParams)
            if (one.id < other.id && HasInteractArea(one) && HasInteractArea(other) &&
                InteractAreaOf(one, map).Wider(kPlayer).Meets(InteractAreaOf(other, map)))
                return Format("placeholders {0} and {1} are so near that one can't choose", one.id, other.id);
    return "";
}

} // namespace

std::string FindUnfairness(const LevelData& map) {
    const auto starts = ThingsOf(map, EnumType::Player);
    if (starts.size() != 1) return "a map needs one place to start from";
    const auto elevators = ThingsOf(map, EnumType::Building, int(BuildingType::Elevator));
    if (elevators.size() != 1) return "a map needs one elevator";
    const Area start = AreaOf(starts[0], map);
    for (const std::string& fault :
         {FindKeyFault(map, start), FindBlockedWay(map, start), FindPuzzleFault(map, start, AreaOf(elevators[0], map)),
          FindCrowdedInteractAreas(map)})
        if (!fault.empty()) return fault;
    return "";
}

} // namespace game
