#pragma once

#include "engine/graphics/MeshRenderer.h"
#include "game/records/Floor.h"

#include <string>
#include <string_view>

namespace engine {
class ClipPlayer;
} // namespace engine

namespace game {

class RoomAgent;

// A door between two rooms. It opens when the player approaches, or needs a key or the jigsaw first, and
// closes again by itself. Leaving the doorway switches the current room.
//
// Its template holds two areas, "Trigger" in front of the door on both sides, and "Trigger2" in the
// doorway; the leaves "door_normal_left" and "door_normal_right"; the pane "door_nomal_lock" over them; the
// frame and the pieces of wall around them, below "little_wall_0"; the clip "Open", which moves the leaves; and
// below "Locks" an object for each DoorType but Unlocked, named like it, which shows what the door needs.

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

    /// Loads the open and closed materials of an art set.
    void LoadMateral(unsigned theme);
    /// Gives a gold door its leaves.
    void UpdateMaterial();
    /// Shows the lock that `param.type` stands for, or none on an unlocked door.
    void UpdateLock();
    /// "Open" or "Close".
    void PlayeDoorAnim(std::string_view name);
    /// Gives the player the interact button, which opens the jigsaw.
    void OfferJigsaw();

    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    using MaterialPointer = std::shared_ptr<const Material>;
    struct Look {
        MaterialPointer lock, left, right;
        /// For the children of "little_wall_0"; the last one is also for all that follow.
        std::vector<MaterialPointer> walls;
    };

    Look LoadLook(const std::string& folder, const std::string& prefix) const;
    void Show(const Look& look);
    void PlayClip(float fromShare, float speed);

    void OnPlayerApproaches();
    void OnPlayerStays();
    /// Opens the door if it needs no key or the player holds it, which uses it up.
    void OpenIfAllowed();
    void OpenJigsawPanel();
    void OnPlayerLeavesDoorway();

    Look open_, closed_;
    MeshRenderer *lock_ = nullptr, *leftLeaf_ = nullptr, *rightLeaf_ = nullptr;
    std::vector<std::vector<MeshRenderer*>> walls_;
    ClipPlayer* animation_ = nullptr;
    /// The door closes once nobody has stood in front of it for a while. One that a puzzle opened stays open.
    bool closesByItself_ = false;
    float secondsFree_ = 0;
};

} // namespace game
