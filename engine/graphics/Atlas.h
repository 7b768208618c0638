#pragma once

#include "engine/graphics/Sprite.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// The pictures of one texture by their names: what a figure is made of, or what it wears.
class Atlas {
public:
    /// None if there is no such picture.
    std::shared_ptr<const Sprite> Find(std::string_view name) const;

    std::map<std::string, std::shared_ptr<const Sprite>, std::less<>> sprites;
};

/// An atlas as it is stored.
struct AtlasData {
    std::string texture;
    std::map<std::string, SpriteData> sprites;
    FIELDS(AtlasData, texture, sprites)
};

template <> struct ResourceKind<Atlas> {
    static constexpr std::string_view extension = ".atlas";
    static std::shared_ptr<const Atlas> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
