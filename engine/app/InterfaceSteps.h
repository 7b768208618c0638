#pragma once

namespace engine {

class Tour;

/// Adds the steps that use fingers and keys, and the values that read widgets.
void AddInterfaceSteps(Tour& tour);

} // namespace engine
