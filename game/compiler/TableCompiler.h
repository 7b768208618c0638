#pragma once

#include "engine/compiler/Package.h"
#include "engine/compiler/Problems.h"

#include <filesystem>
#include <string>

// Makes the table file that the game loads of the text tables that people edit: one "<Sheet>.tsv" for
// each of the 73 sheets, beside Growth.tsv. How they are written stands in content/tables/README.md.

namespace game {

/// The bytes of the table file. Mistakes are told with file, line and column; then there are no bytes.
/// The texts (Localization.csv) are needed for the keys that tables name.
std::string CompileTables(const std::filesystem::path& tables, const std::filesystem::path& texts,
                          engine::Problems& problems);

/// Adds the tables and the texts to the package that is being built of this content folder.
/// Throws std::runtime_error with all mistakes.
void MakeTables(const std::filesystem::path& content, engine::Package& package);

} // namespace game
