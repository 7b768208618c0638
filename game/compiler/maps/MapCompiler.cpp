#include "game/compiler/maps/MapCompiler.h"

#include "engine/base/Text.h"
#include "engine/compiler/Problems.h"
#include "game/records/MapFaults.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <set>

// A cell takes 17 letters by 9 lines of the drawing: its left wall and its front wall, then the room. The
// drawing is read cell by cell; whatever stands in it is found by its letter.

namespace game {

namespace {

constexpr int kLettersPerCell = 17;
constexpr int kLinesPerCell = 9;
constexpr int kRoomInGrid = 16;
constexpr char kWall = '#';

class Drawing {
public:
    Drawing(const Source& drawing, const Source& common) : common_(common) {
        drawing.ExpectMap("a map");
        const Source* floor = drawing.Find("floor");
        if (!floor) drawing.Fail("a map needs a drawing: \"floor: |\"");
        floor_ = floor;
        own_ = drawing.Find("things");
        for (const std::string& line : Split(floor->text, '\n'))
            if (!line.empty()) lines_.push_back(line);
        width_ = lines_.empty() ? 0 : int(lines_[0].size());
        for (std::size_t i = 0; i < lines_.size(); ++i)
            if (int(lines_[i].size()) != width_) FailAt(i, "this line is not as long as the first");
        if (width_ % kLettersPerCell != 1 || lines_.size() % kLinesPerCell != 1 || width_ == 1)
            floor->Fail("a map is 17 letters wide and 9 lines high for each cell, and one more for the last wall");
        for (std::size_t i = 0; i < lines_.size(); ++i)
            if (lines_[i].back() != kWall || (i == 0 && lines_[i].find_first_not_of(kWall) != std::string::npos))
                FailAt(i, "there must be wall around the map");
        const Source* theme = drawing.Find("theme");
        map_.theme = theme ? ParseNumber<unsigned>(theme->text).value_or(0) : 1;
    }

    LevelData Read() {
        map_.cellSizeX = unsigned(width_ / kLettersPerCell);
        map_.cellSizeY = unsigned(lines_.size() / kLinesPerCell);
        roomAt_.assign(map_.cellSizeX * map_.cellSizeY, kNoRoom);
        ReadRooms();
        ReadDoors();
        ReadThings();
        return map_;
    }

private:
    static constexpr int kNoRoom = -1;

    [[noreturn]] void FailAt(std::size_t line, const std::string& problem) const {
        SourcePlace place = floor_->place;
        place.line += int(line) + 1;
        throw ContentError(place, problem);
    }

    // The drawing has its first line on top, the map its first row in front.

    std::size_t LineOf(int row, int lineInCell) const {
        return lines_.size() - 1 - std::size_t(row * kLinesPerCell + lineInCell);
    }
    /// Line 0 of a cell is its front wall, letter 0 its left wall.
    char At(int cellX, int cellY, int letter, int line) const {
        return lines_[LineOf(cellY, line)][std::size_t(cellX * kLettersPerCell + letter)];
    }
    int& RoomAt(int cellX, int cellY) { return roomAt_[std::size_t(cellY) * map_.cellSizeX + cellX]; }

    bool IsRoom(int cellX, int cellY) const {
        for (int line = 1; line < kLinesPerCell; ++line)
            for (int letter = 1; letter < kLettersPerCell; ++letter)
                if (At(cellX, cellY, letter, line) != kWall) return true;
        return false;
    }
    bool IsOpenOnTheLeft(int cellX, int cellY) const {
        for (int line = 1; line < kLinesPerCell; ++line)
            if (At(cellX, cellY, 0, line) == kWall) return false;
        return true;
    }

    void ReadRooms() {
        for (int y = 0; y < int(map_.cellSizeY); ++y)
            for (int x = 0; x < int(map_.cellSizeX); ++x) {
                if (!IsRoom(x, y)) continue;
                const bool goesOn = x > 0 && RoomAt(x - 1, y) != kNoRoom && IsOpenOnTheLeft(x, y);
                if (goesOn)
                    ++map_.roomParams.back().size;
                else
                    map_.roomParams.push_back({unsigned(map_.roomParams.size()), 1, unsigned(x), unsigned(y)});
                RoomAt(x, y) = int(map_.roomParams.back().id);
            }
    }

    void ReadDoors() {
        for (int y = 0; y < int(map_.cellSizeY); ++y)
            for (int x = 0; x < int(map_.cellSizeX); ++x) {
                for (int letter = 1; letter < kLettersPerCell; ++letter)
                    if (AddDoor(x, y, At(x, y, letter, 0), true, LineOf(y, 0))) break;
                if (x > 0 && RoomAt(x, y) != kNoRoom && RoomAt(x, y) == RoomAt(x - 1, y)) continue;
                for (int line = 1; line < kLinesPerCell; ++line)
                    if (AddDoor(x, y, At(x, y, 0, line), false, LineOf(y, line))) break;
            }
    }

    /// A letter in the front wall of a cell, or in its left one. False if it is no door.
    bool AddDoor(int x, int y, char letter, bool isOpposite, std::size_t line) {
        if (letter == kWall) return false;
        constexpr std::string_view kinds = "DEGP";
        const std::size_t type = kinds.find(letter);
        if (type == kinds.npos)
            FailAt(line, Format("\"{0}\" is no door; doors are D, E, G and P", std::string(1, letter)));
        const int otherX = isOpposite ? x : x - 1, otherY = isOpposite ? y - 1 : y;
        if (otherX < 0 || otherY < 0 || RoomAt(x, y) == kNoRoom || RoomAt(otherX, otherY) == kNoRoom)
            FailAt(line, "this door leads out of the rooms");
        map_.doorParams.push_back({unsigned(map_.doorParams.size()), isOpposite, unsigned(RoomAt(otherX, otherY)),
                                   unsigned(RoomAt(x, y)), unsigned(otherX), unsigned(otherY), unsigned(x), unsigned(y),
                                   unsigned(type)});
        return true;
    }

    /// Things are taken in order of the drawing's lines, from the front. Each is found at its front left corner.
    void ReadThings() {
        for (const RoomParam& room : map_.roomParams) {
            std::set<std::pair<int, int>> taken;
            for (int line = 1; line < kLinesPerCell; ++line)
                for (int letter = 1; letter < int(room.size) * kLettersPerCell; ++letter) {
                    const char symbol = At(int(room.cellX), int(room.cellY), letter, line);
                    if (symbol == ' ' || taken.contains({letter, line})) continue;
                    AddThing(room, symbol, letter, line, taken);
                }
        }
    }

    void AddThing(const RoomParam& room, char symbol, int letter, int line, std::set<std::pair<int, int>>& taken) {
        const std::size_t place = LineOf(int(room.cellY), line);
        const auto isHere = [&](int x, int y) {
            return x < int(room.size) * kLettersPerCell && y < kLinesPerCell &&
                   At(int(room.cellX), int(room.cellY), x, y) == symbol;
        };
        int size = 0;
        while (isHere(letter + size, line)) ++size;
        const int lines = (size + 1) / 2;
        for (int y = line; y < line + lines; ++y)
            for (int x = letter; x < letter + size; ++x) {
                if (!isHere(x, y))
                    FailAt(place, Format("\"{0}\" is drawn {1} letters wide, so it must be {2} lines high",
                                         std::string(1, symbol), size, lines));
                taken.insert({x, y});
            }
        const DesignKind kind = KindOf(symbol, place);
        map_.placeholderParams.push_back({unsigned(map_.placeholderParams.size()), room.id, unsigned(letter - 1),
                                          std::min(unsigned(line - 1) * 2, unsigned(kRoomInGrid - size)),
                                          unsigned(size), unsigned(kind.category), unsigned(kind.kind)});
    }

    DesignKind KindOf(char symbol, std::size_t line) const {
        const std::string name(1, symbol);
        const Source* meaning = own_ ? own_->Find(name) : nullptr;
        if (!meaning) meaning = common_.Find(name);
        if (!meaning) FailAt(line, Format("nothing says what \"{0}\" is; name it under \"things\"", name));
        const std::vector<std::string> words = Split(meaning->text, ' ');
        const auto kind = words.size() == 2 ? FindDesignKind(words[0] + "_" + words[1] + "_ID") : std::nullopt;
        if (!kind) meaning->Fail("expected a category and a kind of the vocabulary, as \"Building Elevator\"");
        return *kind;
    }

    const Source& common_;
    const Source* own_ = nullptr;
    const Source* floor_ = nullptr;
    std::vector<std::string> lines_;
    int width_ = 0;
    LevelData map_;
    /// By cell, row by row.
    std::vector<int> roomAt_;
};

// Fairness

bool IsKeyDoor(const DoorParam& door) {
    return door.type == unsigned(DoorType::Elevator) || door.type == unsigned(DoorType::Gold);
}

/// All rooms that one can get to from a room.
std::set<unsigned> Reachable(const LevelData& map, unsigned start, bool withKeys) {
    std::set<unsigned> reached{start};
    for (bool grows = true; grows;) {
        grows = false;
        for (const DoorParam& door : map.doorParams) {
            if (IsKeyDoor(door) && !withKeys) continue;
            if (reached.contains(door.roomId1) == reached.contains(door.roomId2)) continue;
            reached.insert({door.roomId1, door.roomId2});
            grows = true;
        }
    }
    return reached;
}

std::vector<PlaceholderParam> ThingsOf(const LevelData& map, EnumType type, int kind = -1) {
    std::vector<PlaceholderParam> things;
    std::ranges::copy_if(map.placeholderParams, std::back_inserter(things), [&](const PlaceholderParam& thing) {
        return thing.type == unsigned(type) && (kind < 0 || thing.subType == unsigned(kind));
    });
    return things;
}

/// Whether something stands where one comes through the door: a square as wide as the doorway, on each side.
bool IsBlocked(const DoorParam& door, const LevelData& map) {
    constexpr int from = 5, to = 11, depth = 4;
    const auto overlaps = [](int a, int aEnd, int b, int bEnd) { return a < bEnd && b < aEnd; };
    const auto blocks = [&](const PlaceholderParam& thing, unsigned cellX, unsigned cellY, bool isNearSide) {
        if (thing.type == unsigned(EnumType::Player)) return false;
        const RoomParam& room = map.roomParams[thing.roomId];
        const int left = int(cellX - room.cellX) * kLettersPerCell;
        const int x = int(thing.x) - left, y = int(thing.y), size = int(thing.borderLength);
        const int near = isNearSide ? kRoomInGrid - depth : 0;
        const int across = door.isOpposite ? x : y, along = door.isOpposite ? y : x;
        return room.cellY == cellY && overlaps(across, across + size, from, to) &&
               overlaps(along, along + size, near, near + depth);
    };
    const bool isFirstNear = door.room1CellX + door.room1CellY < door.room2CellX + door.room2CellY;
    return std::ranges::any_of(map.placeholderParams, [&](const PlaceholderParam& thing) {
        return (thing.roomId == door.roomId1 && blocks(thing, door.room1CellX, door.room1CellY, isFirstNear)) ||
               (thing.roomId == door.roomId2 && blocks(thing, door.room2CellX, door.room2CellY, !isFirstNear));
    });
}

} // namespace

LevelData ReadMapDrawing(const Source& drawing, const Source& common) {
    return Drawing(drawing, common).Read();
}

std::string FindUnfairness(const LevelData& map) {
    const auto starts = ThingsOf(map, EnumType::Player);
    const auto elevators = ThingsOf(map, EnumType::Building, int(GlobalEnums::BuildingType::Elevator));
    const auto monsters = ThingsOf(map, EnumType::Monster);
    if (starts.size() != 1) return "a map needs one place to start from";
    if (elevators.size() != 1) return "a map needs one elevator";

    // Each kind of key is carried by one monster, opens one door and is gone then.
    std::size_t keys = 0;
    for (const DoorType type : {DoorType::Elevator, DoorType::Gold}) {
        const auto doors = std::ranges::count(map.doorParams, unsigned(type), &DoorParam::type);
        if (doors > 1) return "there is one key for all doors of a kind, and it opens only one of them";
        keys += std::size_t(doors);
    }
    if (monsters.size() < keys) return "there are fewer monsters than keys to carry";
    const std::set<unsigned> withoutKeys = Reachable(map, starts[0].roomId, false);
    for (const PlaceholderParam& monster : monsters)
        if (keys > 0 && !withoutKeys.contains(monster.roomId))
            return Format("the monster in room {0} may carry the key to its own room", monster.roomId);
    if (Reachable(map, starts[0].roomId, true).size() < map.roomParams.size()) return "some room can't be reached";

    for (const DoorParam& door : map.doorParams)
        if (IsBlocked(door, map)) return Format("something stands in the way of door {0}", door.id);
    return "";
}

void MakeMaps(const std::filesystem::path& content, engine::Package& package) {
    const std::filesystem::path folder = content / "maps";
    const auto read = [&](const std::string& file) {
        return Source::Read(folder / file, (content.filename() / "maps" / file).string());
    };
    engine::Problems problems;
    const Source common = read("things.yaml");
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const std::string file = entry.path().filename().string();
        if (file == "things.yaml" || file == "floors.yaml" || entry.path().extension() != ".yaml") continue;
        problems.Guard([&] {
            const Source drawing = read(file);
            const LevelData map = ReadMapDrawing(drawing, common);
            for (const auto& find : {FindMapFault, FindUnfairness})
                if (const std::string fault = find(map); !fault.empty()) drawing.Fail(fault);
            package.Write("Map/" + entry.path().stem().string() + ".txt", ToJson(map));
        });
    }
    problems.Guard([&] { package.Write("AvailableFloors.txt", JsonText(engine::ToJson(read("floors.yaml")))); });
    if (problems.All().empty()) return;
    std::string all;
    for (const std::string& problem : problems.All()) all += (all.empty() ? "" : "\n") + problem;
    throw std::runtime_error(all);
}

} // namespace game
