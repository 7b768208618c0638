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

    /// The numbers of the role in play, as they are now.
    PlayerInfo playerInfo;
    /// None before the first floor. The same one walks over all floors.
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
    /// None before the first floor.
    RoomAgent* CurrRoom() const;
    RoomAgent* LastRoom() const;

    /// Sets `battleField`. The first call must come before the first floor hides the stage.
    BattleScene& FindBattleField();

    /// Chooses a map for the floor, builds it and puts the player there. `useSaved` resumes the floor of the
    /// save. A map that can't be used is logged, and the role finds itself in the hall: look at its
    /// `curFloor` afterwards.
    void LoadLevel(const std::string& scene, int floor, bool useSaved);
    /// Haters, tombstones and last words of the saved game.
    void CreateHaterRelatedStuffs();

    void SwitchRoom(int lastRoomId, int currRoomId);
    /// To a battle with whom the player touches, or back. The screen is black in between.
    void SwitchBattle(bool toBattle);
    /// Leaves a battle without a fade, after a death. The hunger timer stays off.
    void CutToFloor();

    /// Dresses a role in what it wears. -1 is the one in play.
    void UpdateEquipment(int roleIdx = -1);
    /// Equipment that is gone can lower the HP.
    void UpdatePlayerAttributes();
    bool CanLevelUp() const;
    void LevelUp();

private:
    bool BuildFloor(const std::string& scene, int floor, bool useSaved);
    void CreatePlayer();
    void LoadBattleField();
    void InitCamera();
    void UpdateCamera(bool glide);
    void RefreshInHall();

    void OnSwitchToBattleEnd(bool turnBlack);
    void OnSwitchToRoomEnd(bool turnBlack);
    void ShowFloor();

    /// The one on the floor and the one that windows show.
    void DressPlayer();
};

} // namespace game
