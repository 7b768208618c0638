#pragma once

#include "engine/scene/Object.h"

namespace engine {

/// A deep copy outside every world. References inside the tree point into the copy.
std::unique_ptr<Object> CopyTree(const Object& source);

} // namespace engine
