#include "server/Package.h"

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/net/Cipher.h"
#include "game/records/Floor.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/MapFaults.h"
#include "game/records/MapThings.h"

#include <cmath>
#include <fstream>

// The server runs on its own threads, so it reads the package's files itself. The game's resource cache belongs to the
// main thread.
//
// A place is free if a role there is near no thing of the map and blocks no door. The room where players arrive has no
// free places, so that nobody is attacked on arrival. Rooms behind puzzle doors have none either, because jigsaw pieces
// can run out.

namespace server {
namespace {

/// A part of a figure, as its catalogue describes it.
struct Part {
    AvatarGender Gender{};

    FIELDS(Part, Gender)
};

struct Catalogue {
    std::map<std::string, Part> Dict;

    FIELDS(Catalogue, Dict)
};

template <class T> std::optional<T> ReadPackaged(const std::string& path) {
    std::ifstream file(Resources::Package() / (path + ".txt"), std::ios::binary);
    if (!file) return std::nullopt;
    const std::string text(std::istreambuf_iterator<char>(file), {});
    try {
        T value;
        FromJson(Encryptor::Decrypt(text).value_or(""), value);
        return value;
    } catch (const JsonError& error) {
        Log::Error("The server can't use {0}: {1}", path, std::string_view(error.what()));
        return std::nullopt;
    }
}

std::optional<LevelData> ReadMap(int floor, int mapIdx) {
    const Map_main* row = Map_main::GetData(floor);
    const std::vector<std::string> names = row ? Split(row->FileNameList, '|') : std::vector<std::string>();
    if (mapIdx < 0 || mapIdx >= int(names.size())) return std::nullopt;
    auto map = ReadPackaged<LevelData>(Path_Map + names[mapIdx]);
    return map && FindMapFault(*map).empty() ? map : std::nullopt;
}

/// A dead role takes up as much of the map's grid as its tombstone with the area in which it can be read.
constexpr unsigned kRoleSize = 3;

/// Returns the IDs of the rooms that the player can enter without jigsaw pieces, except the one to arrive in.
std::set<unsigned> RoomsForRoles(const LevelData& map) {
    const unsigned arrival =
        std::ranges::find(map.placeholderParams, unsigned(EnumType::Player), &PlaceholderParam::type)->roomId;
    std::set<unsigned> rooms{arrival};
    for (std::size_t before = 0; before < rooms.size();) {
        before = rooms.size();
        for (const DoorParam& door : map.doorParams)
            if (door.type != unsigned(DoorType::Puzzle) &&
                (rooms.contains(door.roomId1) || rooms.contains(door.roomId2)))
                rooms.insert({door.roomId1, door.roomId2});
    }
    rooms.erase(arrival);
    return rooms;
}

/// Returns whether a role at that place in a map cell is in the way of a door. Doors open in the middle of a side.
bool BlocksDoor(unsigned x, unsigned y) {
    constexpr unsigned openingFrom = 5, openingTo = 11, depth = 4;
    const auto isInMiddle = [](unsigned at) { return at < openingTo && at + kRoleSize > openingFrom; };
    const auto isAtWall = [](unsigned at) { return at < depth || at + kRoleSize > RoomWidthInGrid - depth; };
    return (isInMiddle(x) && isAtWall(y)) || (isInMiddle(y) && isAtWall(x));
}

/// Things in the next room count too: an interact area reaches through the wall.
bool IsTooNear(const PlaceholderParam& role, const PlaceholderParam& thing, const LevelData& map) {
    // The player has to fit between two things that use the interact button.
    const unsigned gap = HasInteractArea(thing) ? 2 + InteractMargin(thing) : 1;
    const auto meets = [&](unsigned at, unsigned thingAt) {
        return at < thingAt + thing.borderLength + gap && thingAt < at + kRoleSize + gap;
    };
    const RoomParam &room = map.roomParams[role.roomId], &otherRoom = map.roomParams[thing.roomId];
    return meets(room.cellX * CellWidthInGrid + role.x, otherRoom.cellX * CellWidthInGrid + thing.x) &&
           meets(room.cellY * CellWidthInGrid + role.y, otherRoom.cellY * CellWidthInGrid + thing.y);
}

std::vector<Position> FreePlaces(const LevelData& map) {
    constexpr unsigned last = RoomWidthInGrid - kRoleSize;
    std::vector<Position> places;
    const auto addIfFree = [&](const RoomParam& room, unsigned cell, unsigned x, unsigned y) {
        const PlaceholderParam role{.roomId = room.id, .x = cell * CellWidthInGrid + x, .y = y};
        if (BlocksDoor(x, y) ||
            std::ranges::any_of(map.placeholderParams, [&](const auto& thing) { return IsTooNear(role, thing, map); }))
            return;
        constexpr float half = kRoleSize * UnitPerGrid / 2;
        places.push_back({.X = room.cellX * CellWidth + WallThick + role.x * UnitPerGrid + half,
                          .Z = room.cellY * CellWidth + WallThick + role.y * UnitPerGrid + half});
    };
    for (const unsigned id : RoomsForRoles(map))
        for (unsigned cell = 0; cell < map.roomParams[id].size; ++cell)
            for (unsigned x = 1; x < last; ++x)
                for (unsigned y = 1; y < last; ++y) addIfFree(map.roomParams[id], cell, x, y);
    return places;
}

std::string PartFor(const std::string& kind, AvatarGender gender, int number) {
    const std::string folder = Path_Rigs_Players + kind + "/";
    std::vector<std::string> fitting;
    for (const auto& [id, part] :
         ReadPackaged<Catalogue>(folder + Path_Rigs_Resource_Config).value_or(Catalogue()).Dict)
        if (part.Gender == gender || part.Gender == AvatarGender::ALL) fitting.push_back(id);
    return fitting.empty() ? "" : folder + fitting[number % fitting.size()] + "/";
}

} // namespace

std::optional<Position> PlaceOnFloor(int floor, int mapIdx, int number) {
    const auto map = ReadMap(floor, mapIdx);
    const std::vector<Position> places = map ? FreePlaces(*map) : std::vector<Position>();
    if (places.empty()) return std::nullopt;
    const Position& first = places[places.size() / 2];
    if (number % 2 == 0) return first;
    return *std::ranges::max_element(
        places, {}, [&](const Position& place) { return std::hypot(place.X - first.X, place.Z - first.Z); });
}

AvatarAttachmentAttributes LookOf(AvatarGender gender, int number) {
    constexpr const char* skins[] = {Path_Yellow, Path_White, Path_Black};
    AvatarAttachmentAttributes look;
    look.Skeleton.Path =
        Format("{0}{1}/{2}/skeleton", Path_Rigs_Players_Skeletons,
               gender == AvatarGender::MALE ? Path_Male : Path_Female, skins[number % std::size(skins)]);
    look.Hairstyle.Path = PartFor("Hairstyles", gender, number);
    look.Face.Path = PartFor("Faces", gender, number);
    return look;
}

} // namespace server
