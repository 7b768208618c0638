#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/TextTable.h"

#include <filesystem>

// The check of the story that needs finished templates, and therefore runs after the package is built. The scripts
// themselves are checked with the tables, in FloorRules.cpp.

namespace game {

/// Reports every hologram whose row of Dialog_HoloGraphicDialog is missing or has a speaker without a figure.
void CheckHolograms(const TextTable& conversations, const std::filesystem::path& package, engine::Problems& problems);

} // namespace game
