#pragma once

#include "engine/resources/Resources.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <memory>

// A sprite is a picture as the interface and the scenes use it: a region of a texture, with its size
// in units and the borders that keep their width when it is stretched. Several sprites share one
// texture (an atlas), so that they are drawn together.

namespace engine {

class Texture;

struct Sprite {
    std::shared_ptr<const Texture> texture;
    /// Left, top, right, bottom in the texture, from 0 to 1.
    glm::vec4 region{0, 0, 1, 1};
    glm::vec2 size{0};
    /// Left, top, right and bottom borders in units; 0 for a picture that is stretched whole.
    glm::vec4 border{0};
};

template <> struct ResourceKind<Sprite> {
    static constexpr std::string_view extension = ".sprite";
    static std::shared_ptr<const Sprite> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
