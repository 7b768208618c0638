/*
 * Fills a default material from JSON bytes; the path plays no part in it.
 */
#include "engine/graphics/Material.h"

namespace engine {

std::shared_ptr<const Material> ResourceKind<Material>::Read(std::string_view, std::string_view bytes) {
    const auto material = std::make_shared<Material>();
    FromJson(bytes, *material);
    return material;
}

} // namespace engine
