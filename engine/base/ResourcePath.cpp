/*
 * Judges a path by its text alone, without touching the disk.
 */
#include "engine/base/ResourcePath.h"

#include <string>

namespace engine {

bool IsResourcePath(std::string_view path) {
    constexpr std::string_view forbidden("\\\0", 2);
    // The added slashes let one search find ".." at either end too: "a/.." becomes "/a/../".
    return !path.empty() && path.front() != '/' && path.find_first_of(forbidden) == std::string_view::npos &&
           ('/' + std::string(path) + '/').find("/../") == std::string::npos;
}

} // namespace engine
