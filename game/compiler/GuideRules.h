#pragma once

#include "engine/compiler/Problems.h"
#include "game/compiler/TextTable.h"

#include <filesystem>

// The guide finds its targets by name, so renaming a widget can break a step that only new players ever see. This check
// needs the finished templates and therefore runs after the package is built.

namespace game {

/// Reports every row of Tutorial_BattleGuide whose target is in none of the package's interface templates.
void CheckGuideTargets(const TextTable& steps, const std::filesystem::path& package, engine::Problems& problems);

} // namespace game
