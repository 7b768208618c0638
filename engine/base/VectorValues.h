#pragma once

#include "engine/base/ValueTypes.h"

#include <glm/gtc/type_ptr.hpp>

#include <span>

namespace engine {

void WriteNumbers(std::span<const float> numbers, JsonWriter& to);
/// Reads one number for each element, or a single number for all of them.
void ReadNumbers(std::span<float> numbers, const Json& from);

/// Vectors as fields of records: [16, 8]. A single number stands for all components.
template <glm::length_t N> struct ValueOps<glm::vec<N, float, glm::defaultp>> {
    using Vector = glm::vec<N, float, glm::defaultp>;

    static void Write(const Vector& value, JsonWriter& to) { WriteNumbers({glm::value_ptr(value), N}, to); }
    static void Read(Vector& value, const Json& from) { ReadNumbers({glm::value_ptr(value), N}, from); }
};

} // namespace engine
