/*
 * Turns the stored JSON form of a sprite into the shared one used for drawing, with its region as
 * fractions of the texture instead of pixels.
 */
#include "engine/graphics/Sprite.h"

#include "engine/graphics/Texture.h"

namespace engine {

std::shared_ptr<const Sprite> SpriteData::MakeSprite() const {
    return MakeSprite(Resources::Load<Texture>(texture));
}

std::shared_ptr<const Sprite> SpriteData::MakeSprite(std::shared_ptr<const Texture> from) const {
    if (!from) return nullptr;
    const glm::vec2 whole(from->Size());
    const glm::vec4 pixels = region == glm::vec4(0) ? glm::vec4(0, 0, whole) : region;
    const auto sprite = std::make_shared<Sprite>();
    sprite->texture = std::move(from);
    // In a 256 x 128 texture, the pixels 64, 0, 128, 32 become 0.25, 0, 0.5, 0.25; a size of 0
    // then becomes 64 x 32.
    sprite->region = pixels / glm::vec4(whole, whole);
    sprite->size = size == glm::vec2(0) ? glm::vec2(pixels.z - pixels.x, pixels.w - pixels.y) : size;
    sprite->border = border;
    return sprite;
}

std::shared_ptr<const Sprite> ResourceKind<Sprite>::Read(std::string_view, std::string_view bytes) {
    SpriteData data;
    FromJson(bytes, data);
    return data.MakeSprite();
}

} // namespace engine
