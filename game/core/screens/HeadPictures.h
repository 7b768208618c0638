#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"

#include <glm/vec4.hpp>

#include <memory>
#include <optional>
#include <string>
#include <string_view>

// The pictures of the player's roles that the game keeps among its own files, one for each role slot:
// "/PlayerHead/Ann/PlayerHead_0.png".

namespace engine {
class Camera;
class Texture;
struct Sprite;
} // namespace engine

namespace game {

class HeadPictures {
public:
    /// Where the pictures of a player lie. A name can neither leave that folder nor open another one in it.
    static std::string PlayerHeadFolder(std::string_view playerName);

    /// In the folder of the game's files, whose path the name follows directly: it begins with "/".
    static std::string PathForFile(std::string_view filename);
    /// None if the file is missing or unreadable.
    static std::optional<std::string> ReadFile(const std::string& filePath);
    /// None if there is no picture.
    static std::shared_ptr<engine::Texture> GetNativeFile(const std::string& path);
    /// The head of the signed-in player's role in that slot; none if there is no picture of it.
    static std::shared_ptr<const engine::Sprite> GetPlayerHeadSprite(int index);
    /// Lets a shown camera draw 85 x 85 pixels for one frame, and keeps a box of them (left, bottom, right, top) as
    /// the head in that slot. Without a display or a signed-in player it writes nothing.
    static engine::Routine CaptureHead(engine::Ref<engine::Camera> camera, glm::vec4 box, int index);
};

} // namespace game
