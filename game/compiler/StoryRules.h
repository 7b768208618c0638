#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/TextTable.h"

#include <filesystem>

// The checks of the story that need finished sprites and templates, and therefore run after the package is built. The
// scripts themselves are checked with the tables, in FloorRules.cpp.

namespace game {

/// Reports every cell of the column that is neither "None" nor the path of a sprite in the package.
void CheckSpritePaths(const TextTable& table, std::string_view column, const std::filesystem::path& package,
                      engine::Problems& problems);

/// Reports every hologram whose row of Dialog_HoloGraphicDialog is missing or has a speaker without a figure.
void CheckHolograms(const TextTable& conversations, const std::filesystem::path& package, engine::Problems& problems);

} // namespace game
