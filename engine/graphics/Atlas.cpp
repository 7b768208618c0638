/*
 * Finds sprites by name and builds an atlas from its JSON form, making each sprite over the one
 * shared texture.
 */
#include "engine/graphics/Atlas.h"

#include "engine/graphics/Texture.h"

namespace engine {

std::shared_ptr<const Sprite> Atlas::Find(std::string_view name) const {
    const auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
}

std::shared_ptr<const Atlas> ResourceKind<Atlas>::Read(std::string_view, std::string_view bytes) {
    AtlasData data;
    FromJson(bytes, data);
    const auto texture = Resources::Load<Texture>(data.texture);
    // Every sprite needs the texture, so without it the whole atlas is null.
    if (!texture) return nullptr;
    const auto atlas = std::make_shared<Atlas>();
    for (const auto& [name, sprite] : data.sprites) atlas->sprites.emplace(name, sprite.MakeSprite(texture));
    return atlas;
}

} // namespace engine
