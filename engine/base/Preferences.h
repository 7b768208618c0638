#pragma once

#include "engine/base/Event.h"

#include <string>
#include <string_view>

// Settings of this device by key: volumes, switches, daily counters. They belong to no account, and are written to the
// disk as soon as they are set.

namespace engine {

class Preferences {
public:
    static bool Has(std::string_view key);

    /// The getters return the fallback if the key is missing or holds another type.
    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetText(std::string_view key, std::string_view fallback = "");

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    /// Raised when a value could not be written. The value stays in memory, and the next change writes it too.
    static Event<>& WriteFailed();
};

} // namespace engine
