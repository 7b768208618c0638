#pragma once

#include "engine/compiler/Package.h"
#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

#include <filesystem>
#include <string>

// Compiles the hand-edited text tables into the table file that the game loads. There is one "<Sheet>.tsv" for each of
// the 73 sheets, and Growth.tsv. content/tables/README.md describes their format.

namespace game {

/// Returns all sheets with the defaults of their empty cells, after reporting what can't be read.
SourceSheets ReadSheets(const std::filesystem::path& tables, engine::Problems& problems);

/// Returns the bytes of the table file, or none after reporting mistakes with file, line and column. `texts` is
/// Localization.csv, against which the text keys in the tables are checked.
std::string CompileTables(const std::filesystem::path& tables, const std::filesystem::path& texts,
                          engine::Problems& problems);

/// Adds the content folder's tables and texts to the package. Throws std::runtime_error with all mistakes.
void MakeTables(const std::filesystem::path& content, engine::Package& package);

} // namespace game
