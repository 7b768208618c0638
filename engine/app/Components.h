#pragma once

namespace engine {

/// Registers the engine's component classes, so that templates can name them.
void AddEngineComponents();

} // namespace engine
