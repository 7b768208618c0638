#pragma once

namespace engine {

/// Registers the interface's component classes, so that templates can name them.
void AddInterfaceComponents();

} // namespace engine
