#include "game/compiler/GuideRules.h"

#include "engine/base/Text.h"
#include "engine/compiler/Package.h"

#include <nlohmann/json.hpp>

#include <set>

namespace game {

using Names = std::set<std::string, std::less<>>;

static void CollectNames(const nlohmann::json& object, Names& names) {
    names.insert(object.at("name").get<std::string>());
    if (!object.contains("children")) return;
    for (const nlohmann::json& child : object["children"]) CollectNames(child, names);
}

void CheckGuideTargets(const TextTable& steps, const std::filesystem::path& package, engine::Problems& problems) {
    Names names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(package / "Blueprints/UI"))
        if (entry.path().extension() == ".template")
            CollectNames(nlohmann::json::parse(engine::ReadWhole(entry.path())), names);

    const int column = steps.ColumnAt("GuideTarget");
    for (const TextTable::Line& line : steps.lines) {
        // A copy that a window makes is named after its original: "BagCell(Clone)7".
        const std::string_view target = steps.Cell(line, column), original = target.substr(0, target.find("(Clone)"));
        if (!names.contains(original))
            problems.Add(steps.Place(line, column) +
                         engine::Format("no template in Blueprints/UI has an object named \"{0}\"", original));
    }
}

} // namespace game
