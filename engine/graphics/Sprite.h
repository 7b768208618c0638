#pragma once

#include "engine/base/VectorValues.h"
#include "engine/resources/Resources.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <memory>
#include <string>

// A sprite is a picture as the interface and the scenes use it: a region of a texture, with its size
// in units and the borders that keep their width when it is stretched. The sprites of an atlas
// share one texture.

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

/// The stored form of a sprite.
struct SpriteData {
    /// Path of the texture; left out where an atlas names it for all.
    std::string texture;
    /// Left, top, right, bottom in pixels; all 0 for the whole texture.
    glm::vec4 region{0};
    /// The size in units. 0 means the region's size in pixels.
    glm::vec2 size{0};
    glm::vec4 border{0};
    FIELDS(SpriteData, texture, region, size, border)

    /// Returns null if the texture is missing.
    std::shared_ptr<const Sprite> MakeSprite() const;
    std::shared_ptr<const Sprite> MakeSprite(std::shared_ptr<const Texture> from) const;
};

template <> struct ResourceKind<Sprite> {
    static constexpr std::string_view kExtension = ".sprite";
    static std::shared_ptr<const Sprite> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
