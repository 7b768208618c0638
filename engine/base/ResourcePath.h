#pragma once

#include <string_view>

namespace engine {

/// Returns whether a path stays inside the folder that it is looked up in. Paths come from the server too, so one with
/// a folder "..", a backslash or a leading "/" is refused. Names such as "well..." are allowed.
bool IsResourcePath(std::string_view path);

} // namespace engine
