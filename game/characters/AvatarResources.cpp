/*
 * Reads the catalogues of avatar parts from JSON and looks parts up by ID.
 * AvatarResourceConfigs::Load fills one catalogue per folder through LoadFromFile, and must run
 * before HidesHair can find a hat.
 */
#include "game/characters/AvatarResources.h"

#include "engine/base/Log.h"
#include "engine/resources/TextResource.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

namespace game {

const AvatarResourceAttribute* AvatarResourceAttributes::Find(std::string_view id) const {
    // Searches in order, since Dict keeps the order of the file's members as they are read. The
    // returned pointer is into Dict and holds only until that changes.
    const auto found = std::ranges::find(Dict, id, &AvatarResourceAttribute::ID);
    return found == Dict.end() ? nullptr : &*found;
}

std::optional<AvatarResourceAttributes> AvatarResourceAttributes::LoadFromFile(std::string_view folder) {
    const std::string path = std::string(folder) + Path_Rigs_Resource_Config;
    const auto text = Resources::Load<std::string>(path);
    if (!text) return std::nullopt;
    try {
        // A syntax error, a missing "Dict" and a JsonError from a part all end in the same
        // handler, which drops the parts read so far.
        const auto json = ParseJson(*text);
        const Json* parts = JsonMember(*json, "Dict");
        if (!parts) throw JsonError("there is no \"Dict\"");
        AvatarResourceAttributes catalogue;
        for (std::size_t i = 0; i < JsonMemberCount(*parts); ++i) {
            AvatarResourceAttribute& part = catalogue.Dict.emplace_back();
            ValueOps<AvatarResourceAttribute>::Read(part, JsonMemberValue(*parts, i));
            // Set after Read, so the member's name wins over an "ID" inside the value.
            part.ID = JsonMemberName(*parts, i);
        }
        return catalogue;
    } catch (const JsonError& error) {
        Log::Error("The catalogue {0} is broken: {1}", path, error.what());
        return std::nullopt;
    }
}

bool AvatarResourceConfigs::Load() {
    // A catalogue that fails keeps its former content, and the remaining ones are still loaded.
    bool complete = true;
    const auto load = [&](AvatarResourceAttributes& catalogue, std::string_view folder) {
        auto loaded = AvatarResourceAttributes::LoadFromFile(folder);
        if (loaded)
            catalogue = std::move(*loaded);
        else
            complete = false;
    };
    load(Hairstyles, Path_Rigs_Players_Hairstyles);
    load(Hats, Path_Rigs_Players_Hats);
    load(Faces, Path_Rigs_Players_Faces);
    load(Clothes, Path_Rigs_Players_Clothes);
    load(Trousers, Path_Rigs_Players_Trousers);
    load(Weapons, Path_Rigs_Players_Weapons);
    return complete;
}

bool AvatarResourceConfigs::HidesHair(std::string_view hatPath) const {
    // A path without an ID and a hat that isn't in the catalogue both count as not hiding the
    // hair.
    const std::optional<std::string> id = GetDictPathFromAvatarPath(hatPath);
    const AvatarResourceAttribute* hat = id ? Hats.Find(*id) : nullptr;
    return hat && hat->HatHidesHair;
}

} // namespace game
