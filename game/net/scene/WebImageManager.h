#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/scene/Routine.h"
#include "game/records/Engine.h"

#include <map>
#include <vector>

// Downloads pictures from the web and caches them on the device.

namespace game {

class WebImageManager {
public:
    static WebImageManager& Instance();

    /// Returns the cache file of a web address, relative to the game's folder.
    static std::string GetWebImageLocalPath(std::string_view address);
    void DeleteAllWebImages();

    /// Returns null, and logs a warning, if the file is missing or is no picture.
    static std::shared_ptr<const Sprite> CreateSpriteFromLocalFile(const std::string& path);
    /// Returns the sprite of a downloaded picture. Its file is read only once.
    std::shared_ptr<const Sprite> GetLocalSprite(const std::string& address);

    // Run these as routines. A failed download keeps the earlier file.

    static Routine DownloadWebImage(std::string address);
    static Routine DownloadWebImages(std::vector<std::string> addresses);

private:
    std::map<std::string, std::shared_ptr<const Sprite>> imageURL2SpriteDict;
};

} // namespace game
