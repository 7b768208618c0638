#pragma once

#include "engine/compiler/Problems.h"
#include "engine/compiler/Source.h"

#include <string>

namespace game {

/// Refuses Chinese words in a Text or an InputField's placeholder whose object has no LocalizationText. `path` is the
/// one by which the template is loaded; the developers' samples of the Yard may hold any words.
void CheckTemplateWords(const std::string& path, const engine::Source& object, engine::Problems& problems);

} // namespace game
