#pragma once

#include "engine/graphics/Atlas.h"
#include "engine/resources/Resources.h"

namespace game {

/// Finds the pictures of a figure's parts. Resources caches each atlas, so all figures share it.
struct AvatarAtlasUtils {
    /// Returns the atlas of a path such as "Rigs/Players/Hats/Cap/hat", or null if there is none.
    static std::shared_ptr<const engine::Atlas> GetLoader(const std::string& path) {
        return engine::Resources::Load<engine::Atlas>(path + "_Atlas");
    }
};

} // namespace game
