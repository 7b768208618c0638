#pragma once

#include <functional>

namespace game {

/// What a button or a dialog does when it is pressed.
using Callback = std::function<void()>;

} // namespace game
