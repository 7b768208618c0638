// Builds the package of all that the game loads: compile_content CONTENT BUILD
// The target "content" runs it whenever something in the content folder has changed.

#include "engine/compiler/Content.h"
#include "game/Components.h"
#include "game/compiler/TableCompiler.h"
#include "game/compiler/figures/FigureCompiler.h"

#include <iostream>

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: compile_content CONTENT BUILD, as in: compile_content content build/play\n";
        return 2;
    }
    const std::filesystem::path folder = arguments[1], build = arguments[2];
    game::AddComponents();
    engine::Content content(folder, build);
    if (std::filesystem::exists(folder / "tables"))
        content.AddMaker([&](engine::Package& package) { game::MakeTables(folder, package); });
    content.AddMaker([&](engine::Package& package) { game::MakeFigures(folder, build, package); });
    if (!content.Build()) return 1;
    content.WriteDependencies(build / "package.d", "package.built");
    engine::WriteWhole(build / "package.built", "");
}
