#pragma once

#include "engine/scene/Object.h"
#include "game/core/scene/StartUp.h"

// The application: starts the game, moves it from state to state, takes roles from floor to floor, and keeps
// what they have done. The main scene has one.

namespace game {

class BattleControl;

class GlobalInstance final : public Component {
public:
    /// Returns null until the main scene has had its first frame.
    static GlobalInstance* Instance();

    /// The rules of the running or the last battle. Null until a role enters play.
    BattleControl* battleField = nullptr;

    /// Saves, and has the other floor built in the next frame.
    void ChangeLevel(int oldLevel, int newLevel);

    /// Takes the floor and the role as they are into the saved game, and writes its file. If that fails, shows a tip
    /// and returns false.
    bool Save();
    /// Takes only the role's strength into the saved game.
    void SaveStatus();
    /// Sends the save file as it was last written. The outcome is shown as a tip or only logged.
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
    /// From the end of a level entry to the next change of floor.
    bool canSave_ = false;
    /// The first floor is to be built as it was saved.
    bool useSavedMonsters_ = false;
    bool firstInitLevel_ = true;
};

} // namespace game
