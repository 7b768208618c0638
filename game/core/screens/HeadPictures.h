#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"

#include <glm/vec4.hpp>

#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Reads and writes the head pictures of the player's roles in the data folder, one for each role slot:
// "/PlayerHead/Ann/PlayerHead_0.png".

namespace engine {
class Camera;
class Texture;
struct Sprite;
} // namespace engine

namespace game {

class HeadPictures {
public:
    /// Returns the folder of a player's pictures. The name is sanitised so that it is always a single path component.
    static std::string PlayerHeadFolder(std::string_view playerName);

    /// Returns the data folder's path followed by the file name, which must begin with "/".
    static std::string PathForFile(std::string_view filename);
    /// Returns nothing if the file is missing or unreadable.
    static std::optional<std::string> ReadFile(const std::string& filePath);
    /// Returns null if the file is missing or is no picture.
    static std::shared_ptr<engine::Texture> GetNativeFile(const std::string& path);
    /// Returns the head of the signed-in player's role in that slot, or null if it has no picture.
    static std::shared_ptr<const engine::Sprite> GetPlayerHeadSprite(int index);
    /// Lets a shown camera draw 85 x 85 pixels for one frame, and writes a box of them (left, bottom, right, top) to
    /// the file of that slot's head. Without a display or a signed-in player it writes nothing.
    static engine::Routine CaptureHead(engine::Ref<engine::Camera> camera, glm::vec4 box, int index);
};

} // namespace game
