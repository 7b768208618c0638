/*
 * Loads the placement files of all avatar parts and finds a transform by part ID and slot name.
 * AvatarAttachmentTransformsConfigs::Load takes the part IDs from the catalogues, so these must be
 * loaded first. For each kind it reads one file per part, then adds the skeletons, whose genders
 * and skins are listed here. Files become maps of slots, and ReadTransform turns each slot into
 * optional values.
 */
#include "game/characters/AvatarTransforms.h"

#include "engine/base/Log.h"
#include "engine/resources/TextResource.h"
#include "game/records/GlobalDefinition.h"

#include <nlohmann/json.hpp>

namespace game {

namespace {

// Returns a pointer into the map, or null. The maps compare with std::less<>, so a string_view can
// be looked up without making a string.
template <class Map> auto FindIn(const Map& map, std::string_view key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

AvatarAttachmentTransform ReadTransform(const Json& slot) {
    AvatarAttachmentTransform transform;
    // A slot whose value is null or another plain value is still filled, but keeps the rig's
    // default in everything.
    if (slot.is_primitive()) return transform;
    // Each entry refers to a member of `transform`, so writing to `value` below fills the result.
    // Both spellings of a name are accepted.
    const struct {
        std::string_view names[2];
        std::optional<float>& value;
    } fields[] = {{{"X", "x"}, transform.X},
                  {{"Y", "y"}, transform.Y},
                  {{"ScaleX", "scaleX"}, transform.ScaleX},
                  {{"ScaleY", "scaleY"}, transform.ScaleY},
                  {{"Rotation", "rotation"}, transform.Rotation}};
    // Members with other names are ignored. For {"x": 5, "ScaleY": 2}, X becomes 5 and ScaleY 2,
    // while the other three stay unset.
    for (std::size_t i = 0; i < JsonMemberCount(slot); ++i)
        for (const auto& [names, value] : fields)
            if (JsonMemberName(slot, i) == names[0] || JsonMemberName(slot, i) == names[1])
                value = JsonFloat(JsonMemberValue(slot, i));
    return transform;
}

} // namespace

const AvatarAttachmentTransform* AvatarAttachmentTransforms::Find(std::string_view slot) const {
    return FindIn(Dict, slot);
}

std::optional<AvatarAttachmentTransforms> AvatarAttachmentTransforms::LoadFromFile(const std::string& path) {
    const auto text = Resources::Load<std::string>(path);
    if (!text) return std::nullopt;
    try {
        const auto json = ParseJson(*text);
        AvatarAttachmentTransforms transforms;
        // A slot gets an entry even if it overrides nothing, because Find tells a filled slot from
        // an empty one by its presence.
        for (std::size_t i = 0; i < JsonMemberCount(*json); ++i)
            transforms.Dict[JsonMemberName(*json, i)] = ReadTransform(JsonMemberValue(*json, i));
        return transforms;
    } catch (const JsonError& error) {
        Log::Error("{0} is broken: {1}", path, error.what());
        return std::nullopt;
    }
}

const AvatarAttachmentTransforms* AvatarAttachmentTransformsConfig::Find(std::string_view id) const {
    return FindIn(Dict, id);
}

std::optional<AvatarAttachmentTransformsConfig>
AvatarAttachmentTransformsConfig::LoadFromFile(const std::string& folder, const std::vector<std::string>& ids) {
    AvatarAttachmentTransformsConfig config;
    for (const std::string& id : ids) {
        // The folder must end with a slash: "Rigs/Players/Hats/" and "Cap" give
        // "Rigs/Players/Hats/Cap/config".
        auto transforms = AvatarAttachmentTransforms::LoadFromFile(folder + id + "/config");
        if (!transforms) return std::nullopt;
        config.Dict[id] = std::move(*transforms);
    }
    return config;
}

bool AvatarAttachmentTransformsConfigs::Load(const AvatarResourceConfigs& catalogues) {
    // `config` refers to the member itself, so the assignment in the loop fills it. Kinds that
    // were loaded before a failure keep their new content.
    const struct {
        AvatarAttachmentTransformsConfig& config;
        const AvatarResourceAttributes& parts;
        const char* folder;
    } kinds[] = {{Hairstyles, catalogues.Hairstyles, Path_Rigs_Players_Hairstyles},
                 {Faces, catalogues.Faces, Path_Rigs_Players_Faces},
                 {Clothes, catalogues.Clothes, Path_Rigs_Players_Clothes},
                 {Trousers, catalogues.Trousers, Path_Rigs_Players_Trousers},
                 {Weapons, catalogues.Weapons, Path_Rigs_Players_Weapons},
                 {Hat, catalogues.Hats, Path_Rigs_Players_Hats}};
    for (const auto& [config, parts, folder] : kinds) {
        std::vector<std::string> ids;
        for (const AvatarResourceAttribute& part : parts.Dict) ids.push_back(part.ID);
        auto loaded = AvatarAttachmentTransformsConfig::LoadFromFile(folder, ids);
        if (!loaded) return false;
        config = std::move(*loaded);
    }
    // Unlike the parts, skeletons may be missing without making Load fail. If one skin of a gender
    // can't be loaded, that whole gender is skipped.
    for (const std::string gender : {Path_Male, Path_Female}) {
        auto skins = AvatarAttachmentTransformsConfig::LoadFromFile(Path_Rigs_Players_Skeletons + gender + "/",
                                                                    {Path_White, Path_Yellow, Path_Black});
        if (!skins) continue;
        // Both genders share one map, so the gender goes into the key: the skin "White" in the
        // folder of "Female" becomes "Female_White".
        for (auto& [skin, transforms] : skins->Dict) Skeletons.Dict[gender + "_" + skin] = std::move(transforms);
    }
    return true;
}

} // namespace game
