#pragma once

#include "engine/base/Fields.h"

// Game code uses the engine's names without their namespace.

namespace game {
using namespace engine;
}
