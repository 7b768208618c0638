#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/Sheet.h"

#include <filesystem>

// A window leaves the place of a missing picture empty, and a character without a template never appears. This check
// needs the finished pictures and templates, and therefore runs after the package is built. CheckThings (MapCompiler.h)
// does the same for what the maps name.

namespace game {

/// Reports every row that names a picture, a template or a sound which the package lacks, and every achievement whose
/// deed has no picture on the content's badge.
void CheckPictures(const SourceSheets& sheets, const std::filesystem::path& content,
                   const std::filesystem::path& package, engine::Problems& problems);

} // namespace game
