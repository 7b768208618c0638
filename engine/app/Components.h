#pragma once

namespace engine {

/// Lets templates name every component class of the engine.
void AddEngineComponents();

} // namespace engine
