#pragma once

#include "engine/compiler/Problems.h"

#include <filesystem>

// A tour's `expect gone Panel_Bag` also holds if the name is mistyped or the object has been renamed, and then checks
// nothing. So the build checks these names. It needs the finished templates and runs after the package is built.

namespace game {

/// Reports every name after `gone` that is in no template of the package and in no other step of the same tour.
void CheckTourPaths(const std::filesystem::path& tours, const std::filesystem::path& package,
                    engine::Problems& problems);

} // namespace game
