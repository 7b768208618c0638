#pragma once

#include "engine/compiler/Package.h"
#include "engine/compiler/Problems.h"

#include <filesystem>
#include <string>

// Makes the table file that the game loads of the text tables that people edit: one "<Sheet>.tsv" for
// each of the 73 sheets, beside Growth.tsv.
//
// In a text table
//   - the header names the columns; one that starts with # is a note and is left out;
//   - a list is written [1,2,3], and an empty cell is no list;
//   - the ID 1..31 makes a row of each number;
//   - in the columns that grow, 120% means a fifth more than Growth.tsv intends for the row's level;
//   - the columns that say again what the design ID says, and those that nothing reads, may be missing.

namespace game {

/// The bytes of the table file. Mistakes are told with file, line and column; then there are no bytes.
/// The texts (Localization.csv) are needed for the keys that tables name.
std::string CompileTables(const std::filesystem::path& tables, const std::filesystem::path& texts,
                          engine::Problems& problems);

/// Adds the tables and the texts to the package that is being built of this content folder.
/// Throws std::runtime_error with all mistakes.
void MakeTables(const std::filesystem::path& content, engine::Package& package);

} // namespace game
