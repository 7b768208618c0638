#pragma once

#include "engine/base/Log.h"
#include "game/records/Engine.h"

#include <source_location>

namespace game {

/// Logs once that the calling operation is only declared so far.
inline void NotBuiltYet(std::source_location operation = std::source_location::current()) {
    Log::Once(operation.function_name(), LogLevel::Log, std::string("Not built yet: ") + operation.function_name());
}

} // namespace game
