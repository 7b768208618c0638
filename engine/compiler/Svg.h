#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The metadata of an SVG drawing: its size, and the named sub-drawings inside it.
struct Svg {
    struct Part {
        std::string name;
        glm::vec2 corner;
        glm::vec2 size;
    };

    glm::vec2 size{0};
    /// Left, top, right and bottom.
    glm::vec4 border{0};
    float density = 1.5f;
    std::vector<Part> parts;

    /// Throws std::runtime_error, which says what is missing.
    static Svg Read(std::string_view text);
};

} // namespace engine
