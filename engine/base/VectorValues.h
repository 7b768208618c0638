#pragma once

#include "engine/base/ValueTypes.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace engine {

/// Vectors as fields of records: [16, 8]. A single number stands for all components.
template <glm::length_t N> struct ValueOps<glm::vec<N, float, glm::defaultp>> {
    using Vector = glm::vec<N, float, glm::defaultp>;

    static void Write(const Vector& value, JsonWriter& to) {
        to.BeginArray();
        for (glm::length_t i = 0; i < N; ++i) to.Float(value[i]);
        to.EndArray();
    }

    static void Read(Vector& value, const Json& from) {
        if (IsJsonNumber(from)) {
            value = Vector(static_cast<float>(JsonDouble(from)));
            return;
        }
        if (JsonListSize(from) != N) throw JsonError("expected " + std::to_string(N) + " numbers");
        for (glm::length_t i = 0; i < N; ++i) ReadElement(value[i], from, i);
    }
};

} // namespace engine
