#include "engine/base/ResourcePath.h"

namespace engine {

bool IsResourcePath(std::string_view path) {
    constexpr std::string_view forbidden("\\\0", 2);
    return !path.empty() && path.front() != '/' && path.find("..") == std::string_view::npos &&
           path.find_first_of(forbidden) == std::string_view::npos;
}

} // namespace engine
