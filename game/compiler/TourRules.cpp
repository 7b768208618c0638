#include "game/compiler/TourRules.h"

#include "engine/base/Text.h"
#include "engine/compiler/Package.h"
#include "game/compiler/ObjectNames.h"

namespace game {

namespace fs = std::filesystem;
using engine::Split;

/// Returns the names in a path without their suffixes: "Row" for "Row:3", "BagCell" for "BagCell(Clone)7".
static std::vector<std::string> NamesIn(const std::string& path) {
    std::vector<std::string> names = Split(path, '/');
    for (std::string& name : names) name = name.substr(0, name.find_first_of(":("));
    return names;
}

static void CheckTour(const fs::path& file, ObjectNames known, engine::Problems& problems) {
    std::vector<std::pair<int, std::string>> goneByLine;
    int number = 0;
    for (const std::string& line : Split(engine::ReadWhole(file), '\n')) {
        ++number;
        std::string previous;
        for (const std::string& word : Split(line.substr(0, line.find('#')), ' ')) {
            // Code names some objects itself. Any other step fails at a wrong name, so it vouches for its names.
            for (const std::string& name : NamesIn(word)) {
                if (previous == "gone")
                    goneByLine.emplace_back(number, name);
                else
                    known.insert(name);
            }
            if (!word.empty()) previous = word;
        }
    }
    for (const auto& [line, name] : goneByLine)
        if (!known.contains(name))
            problems.Add(engine::Format("tours/{0}:{1}: no template has an object named \"{2}\". If code creates it, "
                                        "first `expect shown` it",
                                        file.filename().string(), line, name));
}

void CheckTourPaths(const fs::path& tours, const fs::path& package, engine::Problems& problems) {
    const ObjectNames names = ReadObjectNames(package);
    for (const fs::directory_entry& entry : fs::directory_iterator(tours))
        if (entry.path().extension() == ".tour") CheckTour(entry.path(), names, problems);
}

} // namespace game
