#pragma once

#include "engine/base/EnumNames.h"

#include <glm/vec2.hpp>

#include <stdexcept>
#include <string>
#include <string_view>

// The arguments of a tour step, and the exception that fails a tour.

namespace engine {

/// Ends a tour. The message says what went wrong.
class TourFailure : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Throws a TourFailure unless the condition holds.
void Require(bool condition, const std::string& problem);

/// Reads a line word by word. Each read throws a TourFailure if the word is missing or of another kind.
class Arguments {
public:
    explicit Arguments(std::string_view line);

    bool Empty() const { return rest_.empty(); }
    /// Returns the next word without taking it; empty at the end.
    std::string Peek() const;

    std::string Word();
    int Int();
    double Number();
    /// Reads two numbers written as "x,y".
    glm::vec2 Point();
    /// Reads a value of an enum by its name.
    template <class E> E Enum() {
        const std::string name = Word();
        const auto value = EnumValue<E>(name);
        Require(value.has_value(), "\"" + name + "\" is no known name");
        return *value;
    }
    /// Returns the rest of the line, spaces included.
    std::string Rest();
    /// Throws if any word is left.
    void RequireEnd() const;

private:
    std::string rest_;
};

} // namespace engine
