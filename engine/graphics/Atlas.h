#pragma once

#include "engine/graphics/Sprite.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// Named sprites that share one texture, such as the pieces of a figure or of its clothes.
class Atlas {
public:
    /// Returns null if there is no such picture.
    std::shared_ptr<const Sprite> Find(std::string_view name) const;

    std::map<std::string, std::shared_ptr<const Sprite>, std::less<>> sprites;
};

/// The stored form of an atlas.
struct AtlasData {
    std::string texture;
    std::map<std::string, SpriteData> sprites;
    FIELDS(AtlasData, texture, sprites)
};

template <> struct ResourceKind<Atlas> {
    static constexpr std::string_view kExtension = ".atlas";
    static std::shared_ptr<const Atlas> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
