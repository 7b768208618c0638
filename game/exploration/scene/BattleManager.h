#pragma once

#include "game/exploration/scene/Sounds.h"
#include "game/records/Roles.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

// The manager of the play scene. Everybody reaches the exploring player, the floor, the battle stage, the
// camera and the sounds through it. It loads floors, and switches between rooms, and between exploring
// and fighting.

namespace game {

class BattleScene;
class CameraFadeOut;
class CameraManager;
class LevelAgent;
class PlayerControl;
class RoomAgent;

class BattleManager : public Sounds {
public:
    static BattleManager& Instance();

    /// The current role's stats, changed in place during play.
    PlayerInfo playerInfo;
    /// Null before the first floor. The same object is reused on every floor.
    Ref<PlayerControl> player;
    Ref<LevelAgent> levelAgent;
    Ref<BattleScene> battleField;
    Ref<CameraFadeOut> cameraFadeOut;
    Ref<CameraManager> cameraManager;
    /// Where the camera was when the battle began.
    glm::vec3 cameraPos{0};
    glm::quat cameraRot{1, 0, 0, 0};

    int CurrRoomId = 0;
    int LastRoomId = 0;
    /// Both return null before the first floor.
    RoomAgent* CurrRoom() const;
    RoomAgent* LastRoom() const;

    /// Sets `battleField`. The first call must come before the first floor hides the stage.
    BattleScene& FindBattleField();

    /// Chooses a map for the floor, builds it and puts the player there. `useSaved` resumes the floor of the
    /// save. A map that can't be used is logged and the hall is loaded instead, so check the role's
    /// `curFloor` afterwards.
    void LoadLevel(const std::string& scene, int floor, bool useSaved);
    /// Creates the haters, tombstones and last words that the saved game lists.
    void CreateHaterRelatedStuffs();

    void SwitchRoom(int lastRoomId, int currRoomId);
    /// Fades to black, and then enters the battle against the touched opponent or returns to the floor.
    void SwitchBattle(bool toBattle);
    /// Leaves a battle without a fade, after a death. The hunger timer stays off.
    void CutToFloor();

    /// Updates a role's look from its equipment. -1 means the current role.
    void UpdateEquipment(int roleIdx = -1);
    /// Brings the maximum HP up to date with the equipment, and lowers the HP to it.
    void UpdatePlayerAttributes();
    bool CanLevelUp() const;
    void LevelUp();

private:
    bool LoadLevelAgent(const std::string& scene, int floor, bool useSaved);
    void CreatePlayer();
    void LoadBattleField();
    void InitCamera();
    void UpdateCamera(bool glide);
    void RefreshInHall();

    void OnSwitchToBattleEnd(bool turnBlack);
    void OnSwitchToRoomEnd(bool turnBlack);
    void ShowFloor();

    /// Dresses both the exploring figure and the portrait that windows show.
    void DressPlayer();
};

} // namespace game
