#pragma once

#include "engine/scene/Object.h"

namespace engine {

/// Returns a deep copy that belongs to no world. References inside the tree point into the copy.
std::unique_ptr<Object> CopyTree(const Object& source);

} // namespace engine
