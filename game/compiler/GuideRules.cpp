#include "game/compiler/GuideRules.h"

#include "engine/base/Text.h"
#include "game/compiler/ObjectNames.h"

namespace game {

void CheckGuideTargets(const TextTable& steps, const std::filesystem::path& package, engine::Problems& problems) {
    const ObjectNames names = ReadObjectNames(package / "Blueprints/UI");
    const int column = steps.ColumnAt("GuideTarget");
    for (const TextTable::Line& line : steps.lines) {
        // An object that a window copies at run time is named after its original: "BagCell(Clone)7".
        const std::string_view target = steps.Cell(line, column), original = target.substr(0, target.find("(Clone)"));
        if (!names.contains(original))
            problems.Add(steps.Place(line, column) +
                         engine::Format("no template in Blueprints/UI has an object named \"{0}\"", original));
    }
}

} // namespace game
