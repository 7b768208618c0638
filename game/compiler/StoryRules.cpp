/*
 * Looks through the built hologram templates for triggers whose conversation doesn't suit the
 * figures they bring. CheckHolograms walks the template files and their components, and
 * CheckHologram compares one trigger with its row in the conversations table. Both add to the
 * caller's problems and go on, so one run can report mistakes in several templates.
 */
#include "game/compiler/StoryRules.h"

#include "engine/base/Text.h"
#include "engine/compiler/Package.h"
#include "game/exploration/StoryScript.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace fs = std::filesystem;
using engine::Format;

namespace game {

static void CheckHologram(const std::string& name, const nlohmann::json& fields, const TextTable& conversations,
                          engine::Problems& problems) {
    // A trigger without this field looks for row 0. IDs are compared as text, so a cell with "07"
    // doesn't match the ID 7.
    const std::string ID = std::to_string(fields.value("holographicDialogID", 0));
    const auto line = std::ranges::find(conversations.lines, ID,
                                        [&](const TextTable::Line& line) { return conversations.Cell(line, 0); });
    if (line == conversations.lines.end())
        return problems.Add(Format("{0}: the row {1} is missing; {2} plays it", conversations.file, ID, name));

    const int column = conversations.ColumnAt("Dialog");
    const int figures = int(fields.value("holoGraphics", nlohmann::json::array()).size());
    // A conversation that ReadConversation gives nothing for is passed over here. The speakers
    // count from 0: with two figures, 0 and 1 pass and 2 is reported.
    const auto bubbles = ReadConversation(conversations.Cell(*line, column));
    if (bubbles && std::ranges::any_of(*bubbles, [&](const DialogInfo& bubble) { return bubble.idx >= figures; }))
        problems.Add(conversations.Place(*line, column) +
                     Format("{0} has figures only for the speakers 0 to {1}", name, figures - 1));
}

void CheckHolograms(const TextTable& conversations, const fs::path& package, engine::Problems& problems) {
    for (const auto& entry : fs::directory_iterator(package / "Blueprints/HoloGraphic")) {
        if (entry.path().extension() != ".template") continue;
        const auto root = nlohmann::json::parse(engine::ReadWhole(entry.path()));
        for (const nlohmann::json& component : root.value("components", nlohmann::json::array()))
            if (component.at("class") == "HoloGraphicTrigger")
                CheckHologram(entry.path().stem().string(), component.at("fields"), conversations, problems);
    }
}

} // namespace game
