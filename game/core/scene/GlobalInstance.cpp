#include "game/core/scene/GlobalInstance.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/scene/ComponentType.h"
#include "game/battle/scene/BattleScene.h"
#include "game/battle/screens/UIBattleSettlementPanel.h"
#include "game/battle/screens/UIDialogRevivePanel.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/characters/NewRoles.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/ChineseScript.h"
#include "game/core/save/PlayerSet.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/FloorSnapshot.h"
#include "game/core/scene/LevelNews.h"
#include "game/core/scene/SaveUpload.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/exploration/screens/UIMapPanel.h"
#include "game/items/Inventory.h"
#include "game/items/QuickUseBar.h"
#include "game/items/RoleStats.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "game/net/NotificationMgr.h"
#include "game/net/StatAndAnalysisMgr.h"
#include "game/net/WWWMgr.h"
#include "game/records/GameNews.h"
#include "game/records/Utils.h"
#include "game/social/screens/UIBarrageTextPanel.h"
#include "game/social/screens/UIIntegrated.h"
#include "game/social/screens/UIQuickTaskPanel.h"
#include "game/stores/screens/ActivityUI.h"
#include "game/stores/screens/LuckyWheel.h"

namespace game {

REGISTER_COMPONENTS(GlobalInstance)

static Ref<GlobalInstance> instance;

GlobalInstance* GlobalInstance::Instance() {
    return instance;
}

static GameStatus& Status() {
    return GlobalVariables::Instance().status;
}

static GameProgressData& SavedGame() {
    return *GameProgressData::Instance();
}

// The life of the application

void GlobalInstance::OnCreated() {
    StatAndAnalysisMgr::Init();
    StartRoutine(GlobalGameData::Instance().Init());
    Log::Info("Load Global Data in Excel");
    if (!LocalizationMgr::Load()) return Log::Warning("Failed to load localization CSV file!");
    Log::Info("Load localization CSV file succeeded!");
    LocalizationMgr::GetSystemLanguage();
    ShowTextsInCurrentScript();
}

/// Connects the events that the rules raise to the windows that show them.
static void ListenToNews(GlobalInstance& owner) {
    UIManager& ui = UIManager::Inst();
    News().Tip.Add(owner, [&](const std::string& tip) { ui.ShowTipPanel(true, tip); });
    Preferences::WriteFailed().Add(owner, TellSaveFailed);
    News().BalanceChanged.Add(owner, [&] {
        ui.playerBattleStatusPanel->UpdatePlayerInfo();
        ui.rightTabPanel->UpdateCoin();
        ui.dialogRevivePanel->UpdateCoin();
    });
    News().EquipmentChanged.Add(owner, [](int roleIdx) { BattleManager::Instance().UpdateEquipment(roleIdx); });
    News().DeedCounted.Add(owner, [&] {
        ui.IntegratedUI->UpdataData();
        ui.IntegratedUI->DetectionIsHasFinsihAchievement();
        ui.quickTaskPanelUI->ShowQuickTaskPanel();
    });
}

void GlobalInstance::OnStarted() {
    Random::Seed(static_cast<std::uint32_t>(GetTimestamp()));
    instance = this;
    Status() = GameStatus::GS_START;
    if (cameraBackground) cameraBackground->SetActive(false);
    ListenToNews(*this);
    WWWMgr::SetWaitCallback([busy = Ref<UIBusyPanel>(UIManager::Inst().busyPanel)] {
        if (busy) busy->AnimateAndRedraw(0.1f);
    });
}

/// Shows the oldest waiting notification, which stays in the queue until the player confirms it.
static void ShowNextNotification() {
    std::vector<std::string>& waiting = NotificationMgr::Instance().Notifications;
    if (waiting.empty() || UIManager::Inst().IsDialogOKShown()) return;
    // A dead player has a choice to make first.
    if (UIManager::Inst().dialogRevivePanel->Owner()->ActiveInHierarchy()) return;
    UIManager::Inst().ShowDialogOKPanel(true, waiting.front(), [&waiting] {
        waiting.erase(waiting.begin());
        UIManager::Inst().ShowDialogOKPanel(false);
    });
}

static void ResetDailyCounters() {
    if (!PlayerSet::GetIsNewDay()) return;
    PlayerSet::SetLuckyWheelCoinNum(5);
    PlayerSet::SetLuckyWheelAdsNum(5);
    PlayerSet::SetWatchAdsCount(15);
    UIManager::Inst().LuckyWheelPanel->luckyWheelControl->ShowTurns();
}

void GlobalInstance::OnFrame(float) {
    // The game may stay open over midnight.
    const int today = Clock::LocalTime().day;
    if (canSave_ && std::exchange(countersDay_, today) != today) ResetDailyCounters();
    ShowNextNotification();
    switch (Status()) {
    case GameStatus::GS_INIT:
        return Init();
    case GameStatus::GS_INITROLE:
        return InitRole();
    case GameStatus::GS_INITLEVEL:
        return InitLevel();
    default:
        return startUp_.Do(Status());
    }
}

void GlobalInstance::OnFocusLost() {
    // The device may only have waited since the last save. Stamped with the present time, its copy would replace what
    // was played on another one meanwhile.
    if (canSave_) Save(0);
    // Between two floors, the game in memory has the new floor's number and the old floor's doors.
    if (canSave_ || !isFileOutdated_) UploadSaveToServer(false);
}

// Into play

/// Restarts an interrupted battle: the role has at most 100 HP, and a monster its full HP.
static void RestoreBattle(GameProgressData& savedGame) {
    if (!savedGame.BattleDatas || !savedGame.BattleDatas->isInBattle) return;
    if (RoleData* role = savedGame.CurrentRole()) role->curHP = std::min(100, role->curHP);
    const std::size_t idx = savedGame.BattleDatas->monsterIdx;
    if (!savedGame.BattleDatas->isMonster || idx >= savedGame.MonsterDatas.size()) return;
    MonsterData& monster = savedGame.MonsterDatas[idx];
    if (const auto* row = Monster_Monster::GetData(monster.ID)) monster.curHP = float(row->HP);
}

void GlobalInstance::Init() {
    Log::Info("GS_INIT");
    if (GlobalVariables::Instance().shoulLoadSave)
        RestoreBattle(SavedGame());
    else
        Inventory().AddNewbieSuit();
    Status() = GameStatus::GS_INITROLE;
}

/// Returns to the role screen. The role stays as it is saved, so that it can enter once the tables have its level.
static void RefuseRole(const RoleData& role) {
    Log::Error("The tables know no strength for profession {0} at level {1}", role.ID, role.curLevel);
    // In this mode the role that is chosen instead doesn't inherit the refused role's saved floor.
    UIManager::Inst().RegisterUI->ShowRoleManagementPanel(true, RoleManagementStatus::RMS_BACK);
    UIManager::Inst().ShowTipPanel(true, LocalizationMgr::Get("TEXT_ROLECANNOTENTER"));
    Status() = GameStatus::GS_ROLEMANAGEMENT;
}

static void TakeStrength(const PlayerInfo& strength, const RoleData& role, int roleIdx) {
    PlayerInfo& player = BattleManager::Instance().playerInfo;
    player = strength;
    player.curExp = role.curExp;
    player.deltaHP = Truncate(GetDeltaHP(roleIdx));
    SetHP(player, float(role.curHP), float(player.deltaHP));
    player.maxEnergyCnt = role.maxEnergyCnt;
    UIManager::Inst().expPanel->SetValue(player.curExp, player.exp);
}

void GlobalInstance::InitRole() {
    Log::Info("GS_INITROLE");
    const RoleData& role = *SavedGame().CurrentRole();
    const auto strength = GetPlayerInfo(role.ID, role.curLevel);
    if (!strength) return RefuseRole(role);
    Inventory().AddNewbieSuit();
    MakeUpForTutorial(SavedGame(), SavedGame().CurrentRoleIdx);
    useSavedMonsters_ = GlobalVariables::Instance().shoulLoadSave;
    TakeStrength(*strength, role, SavedGame().CurrentRoleIdx);
    SavedGame().UpdateItemCountDict();
    // All roles share the bar. What only the last one carried would leave no room for what this one finds.
    QuickUseBar().ForgetMissingItems();
    GlobalVariables::Instance().LoadBuffIcons();
    Status() = GameStatus::GS_INITLEVEL;

    UIManager::Inst().bagPanel->seenItems.MarkAllSeen();
    UIManager::Inst().IntegratedUI->LoadAchievementData();
    UIManager::Inst().IntegratedUI->taskScrollRect->InitAllData();
    UIManager::Inst().activityUIPanel->LoadSignData();
    UIManager::Inst().LuckyWheelPanel->luckyWheelControl->GetLuckyWheelData();
    ReqSysMessage();
    if (!battleField) battleField = &BattleManager::Instance().FindBattleField().Battle();
}

// From floor to floor

void GlobalInstance::ChangeLevel(int oldLevel, int newLevel) {
    Log::Info("ChangeLevel({0}, {1}), CurrentRoleIdx:{2}", oldLevel, newLevel, SavedGame().CurrentRoleIdx);
    if (PlayerControl* player = BattleManager::Instance().player) player->ClearWalls();
    if (oldLevel == newLevel) return Log::Error("ChangeLevel oldLevel == newLevel");

    RoleData& role = *SavedGame().CurrentRole();
    StatAndAnalysisMgr::LevelComplete(oldLevel, role.curScene);
    StatAndAnalysisMgr::LevelStart(newLevel, role.curScene);
    SaveStatus();
    Save();
    canSave_ = false;
    // The next floor sets the stage up while it is shown, and hides it again.
    if (BattleScene* stage = BattleManager::Instance().battleField) stage->Owner()->SetActive(true);
    role.curFloor = newLevel;
    if (role.maxFloor < newLevel) {
        role.maxFloor = newLevel;
        StatAndAnalysisMgr::IncMaxFloor(newLevel);
    }
    SavedGame().VisitedRoomIDs.clear();
    Status() = GameStatus::GS_INITLEVEL;
}

/// The player object is created with the first floor.
static bool IsInBuilding() {
    return BattleManager::Instance().player;
}

/// A broken map sends the role to the hall, so the state is taken from its floor after loading.
static void LoadLevel(bool useSavedMonsters) {
    GameProgressData& savedGame = SavedGame();
    if (!useSavedMonsters) {
        // The keys of the last floor open nothing on this one.
        Inventory().DeleteAllKeys();
        // Without a reply from the server, the last floor's would be placed here at the next login.
        savedGame.TombstoneDatas.clear();
        savedGame.DeadMessageDatas.clear();
    }
    const RoleData& role = *savedGame.CurrentRole();
    BattleManager::Instance().LoadLevel(role.curScene, role.curFloor, useSavedMonsters);
    Status() = role.curFloor == 0 ? GameStatus::GS_WAITINGROOM : GameStatus::GS_MAZE;
}

/// These lessons are given only on the training floors, and buttons depend on their flags. A role can miss some: it may
/// take the elevator instead of the return card, or die there and be redeemed into the hall.
static void FinishTrainingLessons() {
    using enum TutorialFlag;
    for (const TutorialFlag flag :
         {TF_GUIDE_NORMALATTACK, TF_GUIDE_DEFINE, TF_GUIDE_COMBOATTACK, TF_GUIDE_USEITEM, TF_BATTLE_TUTORIAL_FINISHED,
          TF_GUIDE_OPENBAG, TF_GUIDE_ACHIEVEMNT, TF_GUIDE_TALENT, TF_GUIDE_BackToRoom})
        SavedGame().TutorialFlagData[flag] = true;
}

void GlobalInstance::InitLevel() {
    Log::Info("GS_INITLEVEL");
    if (cameraBackground) cameraBackground->SetActive(false);
    if (SavedGame().CurrentRole()->curFloor >= 0) FinishTrainingLessons();
    UIManager::Inst().keysPanel->UpdateKeysStatus();
    if (std::exchange(firstInitLevel_, false))
        EnterFirstLevel();
    else
        EnterLevel();
    // The destroyed walls of the last floor raise no contact-end event.
    if (PlayerControl* player = BattleManager::Instance().player) player->ClearWalls();
    canSave_ = true;
}

/// Restores the floor from the save file if the game was saved on one.
void GlobalInstance::EnterFirstLevel() {
    const GameProgressData& savedGame = SavedGame();
    const bool hasSavedFloor = !savedGame.DoorDatas.empty() || !savedGame.VisitedRoomIDs.empty();
    const bool resumes = useSavedMonsters_ && hasSavedFloor && SavedGame().CurrentRole()->curFloor != 0;
    LoadLevel(resumes);
    InitVisitedRoomIDsAndMapPanel(resumes && Status() == GameStatus::GS_MAZE);
    // A new role has just received its starting kit. Entering alone makes no copy newer than one that is being played.
    if (!resumes) Save(0);
}

void GlobalInstance::EnterLevel() {
    GameProgressData& savedGame = SavedGame();
    LoadLevel(false);
    const bool knowsHaters = savedGame.CurrentRole()->curFloor != 0 && FetchHaters(savedGame);
    InitVisitedRoomIDsAndMapPanel(false);
    if (knowsHaters) {
        BattleManager::Instance().CreateHaterRelatedStuffs();
        TakeBackRoles(savedGame);
    } else {
        UIManager::Inst().BarrageTextPanelUI->ShowBarrages(false);
    }
    // The server sends its notices only once, so they are saved before the next request can keep the game waiting.
    Save();
    ReqSysMessage();
    UploadLevelEntry(savedGame, knowsHaters);
}

void GlobalInstance::InitVisitedRoomIDsAndMapPanel(bool useSavedMonsters) {
    if (!IsInBuilding()) return;
    std::vector<int>& visited = SavedGame().VisitedRoomIDs;
    if (!useSavedMonsters) visited.clear();
    // A role that was saved in a doorway may resume in a room that it hadn't visited before.
    const int room = BattleManager::Instance().levelAgent->CurRoomId;
    if (std::ranges::count(visited, room) == 0) visited.push_back(room);
    UIManager& ui = UIManager::Inst();
    ui.ShowMapPanel(true);
    ui.mapPanel->Init();
    ui.mapPanel->UpdateMapTexture();
    ui.mapPanel->UpdateSmallMapPosition();
}

// Saving

/// Returns the items of victories, events and boxes that wait for room in the bag.
static std::vector<ItemPointer> WaitingItems() {
    const UIManager& ui = UIManager::Inst();
    std::vector items{ui.battleSettlementPanel->WaitingItem(), ui.bagPanel->waiting.item};
    std::erase_if(items, [](const ItemPointer& item) { return !item || item->enumType == EnumType::StoryProp; });
    return items;
}

/// Returns the result of `write`. A save has no field for an item that waits, so it holds it in the storage. In the
/// running game it goes on waiting.
template <class Write> static auto WithWaitingItems(GameProgressData& savedGame, Write write) {
    const ItemPlace storage = Inventory(savedGame).Storage();
    std::vector<GridIndex> borrowed;
    for (const ItemPointer& item : WaitingItems())
        if (const auto cell = storage.FindFirstEmptyGrid()) storage.At(borrowed.emplace_back(*cell)) = item;
    const auto result = write();
    for (const GridIndex cell : borrowed) storage.At(cell) = nullptr;
    return result;
}

/// Outside of play, as on the role screen, the saved floor is dropped.
static void TakeSnapshot(GameProgressData& savedGame) {
    const bool onFloor = Status() == GameStatus::GS_MAZE;
    const bool inPlay = onFloor || Status() == GameStatus::GS_WAITINGROOM;
    if (onFloor)
        SnapshotFloor(savedGame);
    else
        SnapshotHall(savedGame);
    if (inPlay) {
        SnapshotRole(savedGame);
    } else {
        ForgetFloor(savedGame);
    }
}

bool GlobalInstance::Save(int time) {
    if (!IsInBuilding()) return true;
    Log::Info("Save");
    UIManager::Inst().battleSettlementPanel->CreditRewards();
    GameProgressData& savedGame = SavedGame();
    isFileOutdated_ = !WithWaitingItems(savedGame, [&] {
        // The snapshot comes second, since it saves a box as closed whose item found no room in the storage.
        TakeSnapshot(savedGame);
        return SaveToUserSaveFile(savedGame.UserID, time);
    });
    return !isFileOutdated_;
}

void GlobalInstance::SaveStatus() {
    Log::Info("SaveStatus");
    SavedGame().BattleDatas = BattleData();
    RoleData* role = SavedGame().CurrentRole();
    if (!role) return;
    const PlayerInfo& player = BattleManager::Instance().playerInfo;
    role->ID = player.ID;
    role->curLevel = player.level;
    role->curExp = player.curExp;
    role->curHP = player.curHP;
}

void GlobalInstance::UploadSaveToServer(bool showErrorTips) {
    GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return;
    const auto record = isFileOutdated_
                            ? WithWaitingItems(*savedGame, [&] { return ToRegisterOrLoginResMessage(*savedGame); })
                            : LoadRegisterOrLoginResMessageFromUserSaveFile(savedGame->UserID);
    const std::string text =
        record ? UploadSave(UploadSaveReqMessage(*record)).text : Localization::TEXT_UPLOADSAVEFAILED();
    if (showErrorTips)
        UIManager::Inst().ShowTipPanel(true, text);
    else
        Log::Info("{0}", text);
}

} // namespace game
