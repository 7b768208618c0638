#pragma once

#include "engine/scene/Component.h"
#include "game/records/Floor.h"

#include <string_view>

namespace engine {
class ClipPlayer;
class Collider;
} // namespace engine

namespace game {

class RoomAgent;

/// A door between two rooms. It opens for the player, or for a key or a solved puzzle that he brings, and
/// closes behind him. Who walks through comes to another room.
class DoorAgent : public Component {
public:
    enum DoorStatus { Closed, Open };

    /// `type` is how the door behaves: once opened it stays unlocked.
    DoorParam param;
    /// How it looks, as the map says.
    DoorType doorType = DoorType::Unlocked;
    DoorStatus status = Closed;
    RoomAgent* ra1 = nullptr;
    RoomAgent* ra2 = nullptr;

    FIELDS(DoorAgent)

    /// Takes the look of an art set.
    void LoadMateral(unsigned theme);
    /// "Open" or "Close".
    void PlayeDoorAnim(std::string_view name);
    void OpenJigsawPanel();
};

} // namespace game
