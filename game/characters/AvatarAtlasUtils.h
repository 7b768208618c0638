#pragma once

#include "engine/base/Log.h"
#include "engine/graphics/Atlas.h"
#include "engine/resources/Resources.h"

namespace game {

/// Finds the pictures of a figure's parts. Resources caches each atlas, so all figures share it.
struct AvatarAtlasUtils {
    /// Returns the atlas of a path such as "Rigs/Players/Hats/Cap/hat", or null if there is none.
    static std::shared_ptr<const engine::Atlas> GetLoader(const std::string& path) {
        const std::string name = path + "_Atlas";
        engine::Log::Once(name, engine::LogLevel::Log, name);
        return engine::Resources::Load<engine::Atlas>(name);
    }
};

} // namespace game
