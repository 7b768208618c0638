#pragma once

#include "engine/base/Color.h"
#include "engine/base/VectorValues.h"
#include "engine/resources/Resources.h"

// How templates write colours.

namespace engine {

/// "ink", "#e2703a" or "#e2703a80".
template <> struct ValueOps<Color> {
    static void Write(const Color& value, JsonWriter& to);
    static void Read(Color& value, const Json& from);
};

} // namespace engine
