/*
 * Stores vector components as a span of floats, so vectors of every size share this code.
 */
#include "engine/base/VectorValues.h"

#include <nlohmann/json.hpp>

namespace engine {

void WriteNumbers(std::span<const float> numbers, JsonWriter& to) {
    to.BeginArray();
    for (float number : numbers) to.Float(number);
    to.EndArray();
}

void ReadNumbers(std::span<float> numbers, const Json& from) {
    if (from.is_number()) {
        std::fill(numbers.begin(), numbers.end(), from.get<float>());
        return;
    }
    const std::size_t size = JsonListSize(from);
    // A shorter list is refused as well, unlike for std::array fields, where the remaining
    // elements keep their values.
    if (size != numbers.size())
        throw JsonError("expected " + std::to_string(numbers.size()) + " numbers, found " + std::to_string(size));
    for (std::size_t i = 0; i < size; ++i) ReadElement(numbers[i], from, i);
}

} // namespace engine
