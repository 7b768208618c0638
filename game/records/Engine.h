#pragma once

#include "engine/base/Fields.h"

// The game speaks of the engine's things by their bare names.

namespace game {
using namespace engine;
}
