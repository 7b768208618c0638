// Builds the package of all that the game loads: compile_content CONTENT BUILD
// The target "content" runs it whenever something in the content folder has changed.

#include "engine/app/Components.h"
#include "engine/compiler/Content.h"
#include "game/compiler/GuideRules.h"
#include "game/compiler/PictureRules.h"
#include "game/compiler/StoryRules.h"
#include "game/compiler/TableCompiler.h"
#include "game/compiler/TemplateWords.h"
#include "game/compiler/TourRules.h"
#include "game/compiler/figures/FigureCompiler.h"
#include "game/compiler/maps/MapCompiler.h"

#include <iostream>

namespace fs = std::filesystem;

/// Tours and their prepared saves go into the package as they are.
static void CopyTours(const fs::path& content, engine::Package& package) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(content / "tours"))
        if (entry.is_regular_file() && entry.path().extension() != ".md")
            package.Copy(entry.path().lexically_relative(content).generic_string(), entry.path());
}

/// Checks that what tables, maps and tours name is in the package, and prints the problems.
static bool CheckReferences(const fs::path& content, const fs::path& package) {
    const fs::path tables = content / "tables";
    if (!fs::exists(tables)) return true;
    const auto read = [&](const std::string& name) { return game::ReadTextTable(tables / (name + ".tsv")); };
    engine::Problems problems;
    game::CheckGuideTargets(read("Tutorial_BattleGuide"), package, problems);
    game::CheckHolograms(read("Dialog_HoloGraphicDialog"), package, problems);
    game::CheckPictures(game::ReadSheets(tables, problems), content, package, problems);
    game::CheckThings(content, package, problems);
    game::CheckTourPaths(content / "tours", package, problems);
    for (const std::string& problem : problems.All()) std::cerr << problem << '\n';
    return problems.All().empty();
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: compile_content CONTENT BUILD, as in: compile_content content build/play\n";
        return 2;
    }
    const fs::path folder = arguments[1], build = arguments[2];
    engine::AddEngineComponents();
    engine::Content content(folder, build);
    if (fs::exists(folder / "tables"))
        content.AddMaker([&](engine::Package& package) { game::MakeTables(folder, package); });
    content.AddMaker([&](engine::Package& package) { game::MakeFigures(folder, build, package); });
    content.AddMaker([&](engine::Package& package) { game::MakeMaps(folder, package); });
    content.AddMaker([&](engine::Package& package) { CopyTours(folder, package); });
    content.AddTemplateCheck(game::CheckTemplateWords);
    if (!content.Build() || !CheckReferences(folder, build / "package")) return 1;
    content.WriteDependencies(build / "package.d", "package.built");
    engine::WriteWhole(build / "package.built", "");
}
