#include "server/Package.h"

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "game/designdata/rows/FloorRows.h"
#include "game/net/Cipher.h"
#include "game/records/Floor.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/MapFaults.h"

#include <cmath>
#include <fstream>

// The server runs on its own threads, so it reads the package's files itself. The game's resource cache belongs to the
// main thread.
//
// A place is free if no thing of the map is near it. The room where players arrive has no free places, so that nobody
// is attacked on arrival.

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

struct Place {
    float x;
    float z;
};

Place CornerOf(const RoomParam& room) {
    return {room.cellX * CellWidth + WallThick, room.cellY * CellWidth + WallThick};
}

bool IsFree(Place place, const RoomParam& room, const LevelData& map) {
    constexpr float roomToStand = 1;
    const Place corner = CornerOf(room);
    for (const PlaceholderParam& thing : map.placeholderParams) {
        if (thing.roomId != room.id) continue;
        if (thing.type == unsigned(EnumType::Player)) return false;
        const float half = thing.borderLength * UnitPerGrid / 2;
        const float x = corner.x + thing.x * UnitPerGrid + half, z = corner.z + thing.y * UnitPerGrid + half;
        if (std::abs(place.x - x) < half + roomToStand && std::abs(place.z - z) < half + roomToStand) return false;
    }
    return true;
}

std::vector<Place> FreePlaces(const LevelData& map) {
    constexpr float offsets[] = {2, 6};
    std::vector<Place> places;
    for (const RoomParam& room : map.roomParams)
        for (unsigned cell = 0; cell < room.size; ++cell)
            for (const float x : offsets)
                for (const float z : offsets) {
                    const Place corner = CornerOf(room);
                    const Place place = {corner.x + cell * CellWidth + x, corner.z + z};
                    if (IsFree(place, room, map)) places.push_back(place);
                }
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
    const std::vector<Place> places = map ? FreePlaces(*map) : std::vector<Place>();
    if (places.empty()) return std::nullopt;
    constexpr unsigned stride = 7; // keeps consecutive numbers from standing side by side
    const Place place = places[unsigned(number) * stride % places.size()];
    Position position;
    position.X = place.x;
    position.Z = place.z;
    return position;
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
