#pragma once

#include <filesystem>
#include <set>
#include <string>

namespace game {

using ObjectNames = std::set<std::string, std::less<>>;

/// Returns the names of all objects in the built templates below a folder of the package.
ObjectNames ReadObjectNames(const std::filesystem::path& folder);

} // namespace game
