#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/scene/Routine.h"
#include "game/records/Engine.h"

#include <map>
#include <vector>

// Pictures from the web, kept on the device so that they are downloaded once.

namespace game {

class WebImageManager {
public:
    static WebImageManager& Instance();

    /// The file of the picture at a web address, below the game's folder.
    static std::string GetWebImageLocalPath(std::string_view address);
    void DeleteAllWebImages();

    /// None, and a warning, where there is no such file or it is no picture.
    static std::shared_ptr<const Sprite> CreateSpriteFromLocalFile(const std::string& path);
    /// The same for a downloaded picture; the file is read only once.
    std::shared_ptr<const Sprite> GetLocalSprite(const std::string& address);

    // To be run as routines. A download that fails leaves the earlier file.

    static Routine DownloadWebImage(std::string address);
    static Routine DownloadWebImages(std::vector<std::string> addresses);

private:
    std::map<std::string, std::shared_ptr<const Sprite>> imageURL2SpriteDict;
};

} // namespace game
