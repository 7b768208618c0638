#pragma once

#include "engine/compiler/Problems.h"

#include <string>
#include <string_view>

namespace game {

/// Checks the texts that players read, in all languages. `file` is the name to use in error messages.
void CheckTexts(const std::string& file, std::string_view texts, engine::Problems& problems);

} // namespace game
