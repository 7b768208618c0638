/*
 * Gathers the name of every object in the .template files below a folder, walking each tree of
 * children by recursion. A name that occurs more than once is kept once.
 */
#include "game/compiler/ObjectNames.h"

#include "engine/compiler/Package.h"

#include <nlohmann/json.hpp>

namespace game {

static void CollectNames(const nlohmann::json& object, ObjectNames& names) {
    // at() throws if an object has no name.
    names.insert(object.at("name").get<std::string>());
    if (!object.contains("children")) return;
    for (const nlohmann::json& child : object["children"]) CollectNames(child, names);
}

ObjectNames ReadObjectNames(const std::filesystem::path& folder) {
    ObjectNames names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".template")
            CollectNames(nlohmann::json::parse(engine::ReadWhole(entry.path())), names);
    return names;
}

} // namespace game
