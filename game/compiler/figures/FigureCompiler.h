#pragma once

#include "engine/compiler/Package.h"

#include <filesystem>

namespace game {

/// Adds the content folder's figures to the package: their rigs, their pictures and the avatar parts.
/// content/figures/README.md describes their format. Throws std::runtime_error with all mistakes.
void MakeFigures(const std::filesystem::path& content, const std::filesystem::path& build, engine::Package& package);

} // namespace game
