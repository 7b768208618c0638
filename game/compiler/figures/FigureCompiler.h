#pragma once

#include "engine/compiler/Package.h"

#include <filesystem>

namespace game {

/// Adds all figures to the package that is being built of this content folder: their rigs, their
/// pictures, and what people wear. How they are written stands in content/figures/README.md.
/// Throws std::runtime_error with all mistakes.
void MakeFigures(const std::filesystem::path& content, const std::filesystem::path& build, engine::Package& package);

} // namespace game
