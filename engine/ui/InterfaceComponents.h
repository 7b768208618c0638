#pragma once

namespace engine {

/// Lets templates name the components of the interface.
void AddInterfaceComponents();

} // namespace engine
