#pragma once

#include "engine/scene/Object.h"
#include "game/core/scene/StartUp.h"
#include "game/records/Utils.h"

// The application object of the main scene: it runs the state machine, changes floors, and saves the game.

namespace game {

class BattleControl;

class GlobalInstance final : public Component {
public:
    /// Returns null until the main scene has had its first frame.
    static GlobalInstance* Instance();

    /// The rules of the running or the last battle. Null until a role enters play.
    BattleControl* battleField = nullptr;

    /// Saves, and schedules the new floor to be built in the next frame.
    void ChangeLevel(int oldLevel, int newLevel);

    /// Snapshots the floor and the role, and writes the save file. If that fails, shows a tip and returns false. Before
    /// the first floor is built it writes nothing and returns true. The save is stamped with `time`, or with one second
    /// more than the previous stamp if that is later.
    bool Save(int time = GetTimestamp());
    /// Copies the role's level, experience and HP into the saved game, and clears its battle in progress. Writes no
    /// file.
    void SaveStatus();
    /// Sends the save file as it was last written or, if the last save failed, the game in memory. The outcome is shown
    /// as a tip or only logged.
    void UploadSaveToServer(bool showErrorTips);

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame(float seconds) override;
    void OnFocusLost() override;
    void OnQuit() override { OnFocusLost(); }

    FIELDS(GlobalInstance, cameraBackground)

private:
    void Init();
    void InitRole();
    void InitLevel();
    void EnterFirstLevel();
    void EnterLevel();
    void InitVisitedRoomIDsAndMapPanel(bool useSavedMonsters);

    Ref<Object> cameraBackground;

    StartUp startUp_;
    /// True from the end of a level entry until the next change of floor.
    bool canSave_ = false;
    /// The day of the month on which the daily counters were last looked at.
    int countersDay_ = 0;
    /// True after a failed save. The file may then be older than the server's copy, and must not replace it.
    bool isFileOutdated_ = false;
    /// Whether the first floor is restored from the saved game.
    bool useSavedMonsters_ = false;
    bool firstInitLevel_ = true;
};

} // namespace game
