/*
 * Loads floors and moves the player between rooms, battles and the hall. `LoadLevel` builds the
 * floor, then the player and its other objects, and last the battlefield and camera, which the
 * later methods rely on. `SwitchBattle` changes places behind a fade, and its callbacks do the
 * work while the screen is black. The current and last room IDs are shared by the room, camera and
 * wall code. The remaining methods keep the saved role, the live `playerInfo` and the panels in
 * step when equipment or level changes.
 */
#include "game/exploration/scene/BattleManager.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/graphics/TextConversion.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "game/battle/scene/BattleScene.h"
#include "game/battle/screens/UIBattle.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/core/resources/ResManager.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/exploration/scene/Dress.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/camera/CameraFadeOut.h"
#include "game/exploration/scene/camera/CameraManager.h"
#include "game/exploration/scene/floor/MapChoice.h"
#include "game/exploration/scene/floor/RoomAgent.h"
#include "game/exploration/scene/objects/RoomObject.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/exploration/screens/UIMapPanel.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/net/StatAndAnalysisMgr.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Utils.h"
#include "game/social/scene/FloorHaters.h"
#include "game/social/scene/HaterControl.h"
#include "game/social/screens/UIQuickTaskPanel.h"
#include "game/social/screens/UITalent2Panel.h"

#include <algorithm>

namespace game {

static constexpr float kFadeInto = 0.5f;

BattleManager& BattleManager::Instance() {
    static BattleManager instance;
    return instance;
}

// Room IDs are indices into `roomList`. Without a floor, or with an ID outside the list, there is
// no room.
static RoomAgent* RoomOf(const LevelAgent* floor, int id) {
    return floor && id >= 0 && id < int(floor->roomList.size()) ? floor->roomList[id] : nullptr;
}
RoomAgent* BattleManager::CurrRoom() const {
    return RoomOf(levelAgent, CurrRoomId);
}
RoomAgent* BattleManager::LastRoom() const {
    return RoomOf(levelAgent, LastRoomId);
}

// Needs a saved game with a current role; neither is checked here.
static RoleData& CurrentRole() {
    return *GameProgressData::Instance()->CurrentRole();
}

// Loading a floor

/// Resets the controls that refer to the old floor. Its objects are destroyed without their contacts ending.
static void LeaveFloor() {
    InteractButton::TakeAway();
    UIManager::Inst().josystickPanel->CancelGuidedWalk();
    UIManager::Inst().bagPanel->waiting = {};
    // The player object is kept from floor to floor, so its lists would go on naming monsters and
    // haters of the old floor.
    if (PlayerControl* player = BattleManager::Instance().player) {
        player->SetIsInStory(false);
        player->monsters.clear();
        player->haters.clear();
    }
}

bool BattleManager::LoadLevelAgent(const std::string& scene, int floor, bool useSaved) {
    Object* level = World::Current().FindWithTag(Tag_Level);
    levelAgent = level ? level->Get<LevelAgent>() : nullptr;
    std::optional<LevelData> map = ReadMap(ChooseMap(scene, floor, useSaved));
    // Checked before `LeaveFloor`, so a map that can't be read leaves the controls as they were.
    if (!levelAgent || !map) return false;
    LeaveFloor();
    // Copied for the error message, since the map is moved away in the next statement.
    const unsigned theme = map->theme;
    if (!levelAgent->ConstructLevel(std::move(*map), useSaved)) {
        Log::Error("The art set {0} is missing in the package", theme);
        return false;
    }
    // Both IDs start equal, which stands for a player who hasn't come from another room.
    CurrRoomId = LastRoomId = levelAgent->CurRoomId;
    levelAgent->TurnLights(CurrRoomId, true);
    return true;
}

void BattleManager::LoadLevel(const std::string& scene, int floor, bool useSaved) {
    Log::Info("LoadLevel:{0} {1}, with saved document:{2}", scene, floor, useSaved);
    if (!LoadLevelAgent(scene, floor, useSaved)) {
        // The hall is the fallback for every other floor, so its own failure ends here instead of
        // recursing forever.
        if (floor == 0) return;
        // The role is moved to the hall as well. If floor 7 can't be loaded, `curFloor` becomes 0
        // and the hall is built without saved objects.
        CurrentRole().curFloor = 0;
        return LoadLevel(scene, 0, false);
    }
    levelAgent->CreateStaticObjects(useSaved);
    levelAgent->CreateObstacles();
    levelAgent->CreateLeadObjects();
    levelAgent->CreateRadomEventObjects(useSaved);
    // Needs `levelAgent`, whose born point gives the player's position.
    CreatePlayer();
    levelAgent->CreateMonsters(useSaved);
    levelAgent->CreateHaters(useSaved);
    levelAgent->CreateBoxes(useSaved);
    levelAgent->CreateProps(useSaved);
    levelAgent->CreateHoloGraphics(useSaved);
    if (floor == 0) levelAgent->CreateExhibitionRole_Rank();
    if (useSaved) CreateHaterRelatedStuffs();
    LoadBattleField();
    InitCamera();
    // Must follow `InitCamera`, which finds the `cameraManager` whose limits are set here. The
    // first room is shown without a glide.
    UpdateCamera(false);
    UIManager::Inst().Show();
    levelAgent->FadeRoomWall(LastRoomId, CurrRoomId);
    // Hunger stands still in the hall, where `RefreshInHall` refills it.
    player->EnableHungerTimer(floor != 0);
    if (floor == 0) RefreshInHall();
}

void BattleManager::CreatePlayer() {
    // Built on the first load only; later floors reuse the object and just move it.
    if (!player) {
        const auto blueprint =
            Resources::Load<Template>(Path_Blueprint_Character_Rigs_Players_Explore + std::string("Player"));
        player = World::Current().Instance(blueprint->Root()).GetBelow<PlayerControl>(true);
    }
    const GameProgressData& savedGame = *GameProgressData::Instance();
    Object& object = *player->Owner();
    // Without a born point the player stays where it is.
    if (const Object* start = levelAgent->playerBornPoint) object.Place().SetPosition(start->Place().Position());
    object.SetActive(true);
    object.tag = Tag_Player;
    DressPlayer();
    player->borderWidth = 2;
    if (Label* name = player->haterNameText ? player->haterNameText->Get<Label>() : nullptr)
        name->text = TextConversion::Verbatim(savedGame.Name.value_or(""));
    player->ShowHaterNameText(false);
    player->UpdateBattlePower();
    player->BecomeInvincible();
}

BattleScene& BattleManager::FindBattleField() {
    // Looked up once and then kept. The scene must have an object with this tag, as the result is
    // dereferenced unchecked.
    if (!battleField) battleField = World::Current().FindWithTag(Tag_BattleField)->Get<BattleScene>();
    return *battleField;
}

void BattleManager::LoadBattleField() {
    // The battlefield takes the floor's art set now and stays hidden until a battle starts.
    FindBattleField().Init(levelAgent->levelData->theme);
    battleField->Owner()->SetActive(false);
}

void BattleManager::InitCamera() {
    Object& camera = *World::Current().FindWithTag(Tag_MainCamera);
    // Runs on each load, so components added by an earlier one are reused instead of doubled.
    cameraManager = &camera.GetOrAdd<CameraManager>();
    cameraFadeOut = &camera.GetOrAdd<CameraFadeOut>();
    cameraFadeOut->InitFade(1, false);
    InitAudioSources();
    PlayExploreBGM();
}

void BattleManager::UpdateCamera(bool glide) {
    const RoomAgent& room = *CurrRoom();
    const glm::vec3 middle = room.Owner()->Place().Position();
    // The camera's range grows by 4 to each side per further cell. A room of size 1 gives 0 and
    // pins the camera to the middle; size 3 allows 8 either way.
    const float half = 4 * (float(room.param.size) - 1);
    cameraManager->minX = middle.x - half;
    cameraManager->maxX = middle.x + half;
    cameraManager->minZ = middle.z - 2;
    cameraManager->maxZ = middle.z + 2;
    if (glide) cameraManager->GlideToRoom();
}

/// Refills hunger and HP. A role that was saved dead is asked how to go on, as on a floor.
void BattleManager::RefreshInHall() {
    RoleData& role = CurrentRole();
    role.hunger = TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY);
    // HP of 0 is left alone, because refilling it would revive a dead role. For others the saved
    // and the live value are set together.
    if (const auto base = GetPlayerInfo(role.ID, role.curLevel); base && playerInfo.curHP > 0)
        role.curHP = playerInfo.curHP =
            Truncate(float(base->HP) + GetDeltaHP(GameProgressData::Instance()->CurrentRoleIdx));
    UIManager::Inst().playerBattleStatusPanel->UpdateHP();
}

void BattleManager::CreateHaterRelatedStuffs() {
    // The qualifier is needed: without it the name would find this member instead of the free
    // function.
    game::CreateHaterRelatedStuffs(*levelAgent);
}

// From room to room

void BattleManager::SwitchRoom(int lastRoomId, int currRoomId) {
    // Set before anything else, since `LastRoom`, `CurrRoom` and `UpdateCamera` below look the
    // rooms up by these IDs.
    CurrRoomId = currRoomId;
    LastRoomId = lastRoomId;
    if (lastRoomId == currRoomId) return;
    levelAgent->CurRoomId = currRoomId;
    LastRoom()->ExitRoom();
    CurrRoom()->EnterRoom();
    UpdateCamera(true);
    levelAgent->FadeRoomWall(lastRoomId, currRoomId);
    std::vector<int>& visited = GameProgressData::Instance()->VisitedRoomIDs;
    // Each room is recorded once, however often it is entered.
    if (std::ranges::find(visited, currRoomId) == visited.end()) visited.push_back(currRoomId);
    UIManager::Inst().mapPanel->UpdateMapTexture();
    UIManager::Inst().mapPanel->UpdateSmallMapPosition();
}

// To a battle and back. The fade calls back twice: when the screen is black, and when it is clear again.

void BattleManager::SwitchBattle(bool toBattle) {
    Log::Info("SwitchBattle:{0}", toBattle);
    if (player) player->EnableHungerTimer(!toBattle);
    // Set before the fade starts, since the fade reports through it. `toBattle` is captured by
    // value because the call comes long after this method has returned.
    cameraFadeOut->OnFadeEnd = [this, toBattle](bool turnBlack) {
        toBattle ? OnSwitchToBattleEnd(turnBlack) : OnSwitchToRoomEnd(turnBlack);
    };
    cameraFadeOut->InitFade(kFadeInto, true);
}

static void ShowExplorationScreen(bool isShow) {
    UIManager& ui = UIManager::Inst();
    ui.ShowJoystick(isShow);
    ui.ShowKeysPanel(isShow);
    ui.ShowMapPanel(isShow);
    // The status panel stays in both modes; its second argument tells it whether a battle is on.
    ui.ShowPlayerBattleStatusPanel(true, !isShow);
    ui.BattleUI->HideAllPanels();
    ui.BattleUI->ShowMonsterHPBarPanel(!isShow);
    isShow ? ui.quickTaskPanelUI->ShowQuickTaskPanel() : ui.quickTaskPanelUI->HideQuickTaskPanel();
}

void BattleManager::OnSwitchToBattleEnd(bool turnBlack) {
    // The second call, with the screen clear again. It drops the callback, so that a later fade
    // doesn't repeat the switch.
    if (!turnBlack) {
        cameraFadeOut->OnFadeEnd = nullptr;
        UIManager::Inst().newGuideuUI->ControlCanvasRayCast(true);
        return;
    }
    ShowExplorationScreen(false);
    player->FirstMonster();
    player->FirstHater();
    // A monster takes precedence; a hater is fought only when there is no current monster.
    CharacterControl* opponent = player->CurrMonster();
    if (!opponent) opponent = player->CurrHater();
    if (opponent) battleField->InitCharacters(*opponent);
    battleField->Owner()->SetActive(true);
    // Starts the way back to a clear screen, whose end calls this method again with `turnBlack`
    // false.
    cameraFadeOut->InitFade(kFadeInto, false);

    Transform& camera = cameraManager->Owner()->Place();
    // The exploration pose must be stored before the camera moves to the battlefield, as
    // `ShowFloor` puts it back.
    cameraPos = camera.Position();
    cameraRot = camera.Rotation();
    camera.SetPosition(battleField->BattleCameraPos().Place().Position());
    camera.SetLocalAngles({BattleCameraXRotation, 0, 0});
    // Off until `ShowFloor`, as the battle camera has a fixed place outside the room's limits.
    cameraManager->SetEnabled(false);

    StopPlayerSFX();
    StopMonsterSFX();
    // Floors 10, 20 and so on get the boss music; the others get one of two tracks at random.
    const bool isBossFloor = CurrentRole().curFloor % 10 == 0;
    PlayBGM(isBossFloor ? audioClipBossBGM : Random::Float() >= 0.5f ? audioClipNormalFight1 : audioClipNormalFight2);
    cameraFadeOut->SwitchCameraMask(false);
}

void BattleManager::OnSwitchToRoomEnd(bool turnBlack) {
    if (!turnBlack) {
        cameraFadeOut->OnFadeEnd = nullptr;
        return;
    }
    ShowFloor();
    cameraFadeOut->InitFade(kFadeInto, false);
}

void BattleManager::CutToFloor() {
    // The same return as after a fade, but at once; any fade still running is ended.
    ShowFloor();
    cameraFadeOut->EndFade();
}

// Undoes what `OnSwitchToBattleEnd` did on black. The camera pose restored here is the one stored
// there, so a battle must have been shown before.
void BattleManager::ShowFloor() {
    battleField->Owner()->SetActive(false);
    ShowExplorationScreen(true);
    cameraManager->Owner()->Place().SetPosition(cameraPos);
    cameraManager->Owner()->Place().SetRotation(cameraRot);
    cameraManager->SetEnabled(true);
    player->Idle();
    StopPlayerSFX();
    StopMonsterSFX();
    PlayExploreBGM();
    cameraFadeOut->SwitchCameraMask(true);
}

// The player's look and strength

void BattleManager::DressPlayer() {
    const BagData* bag = GameProgressData::Instance()->CurrentBag();
    // Null without a bag or a hat; `Dress` gets it either way.
    const HatData* hat = bag ? bag->hat.get() : nullptr;
    for (AvatarControl* figure :
         {player ? player->avatarControl : nullptr, GlobalVariables::Instance().projectionAvatarControl.Get()})
        if (figure) Dress(*figure, CurrentRole().avatarData, hat);
}

void BattleManager::UpdateEquipment(int roleIdx) {
    GameProgressData& savedGame = *GameProgressData::Instance();
    // -1 stands for the current role.
    if (roleIdx == -1) roleIdx = savedGame.CurrentRoleIdx;
    RoleData* role = savedGame.FindRole(roleIdx);
    const BagData* bag = savedGame.FindBag(roleIdx);
    if (!role || !bag) return;
    // An empty slot gives an empty path, so taking an item off also clears its old look.
    const auto pathOf = [](const auto& item) { return item ? item->AvatarPath : std::string(); };
    role->avatarData.Hat.Path = pathOf(bag->hat);
    role->avatarData.Clothes.Path = pathOf(bag->clothes);
    role->avatarData.Trousers.Path = pathOf(bag->legGuard);
    role->avatarData.Weapon.Path = pathOf(bag->weapon);
    // For any other role only the saved look changes; the figures and `playerInfo` belong to the
    // current one.
    if (roleIdx != savedGame.CurrentRoleIdx) return;
    DressPlayer();
    if (player) UpdatePlayerAttributes();
}

void BattleManager::UpdatePlayerAttributes() {
    // Recomputed from all that the role wears, so call this after the bag has changed.
    ApplyEquipment(playerInfo, GetEquipAttributes(GameProgressData::Instance()->CurrentRoleIdx));
    UIManager::Inst().playerBattleStatusPanel->UpdateHP();
}

bool BattleManager::CanLevelUp() const {
    const auto level = GetPlayerInfo(CurrentRole().ID, playerInfo.level);
    // The last level has no row after it, so experience beyond that point never leads to a level
    // up.
    return level && GetPlayerInfo(CurrentRole().ID, playerInfo.level + 1) && playerInfo.curExp >= level->exp;
}

void BattleManager::LevelUp() {
    GameProgressData& savedGame = *GameProgressData::Instance();
    const auto level = GetPlayerInfo(CurrentRole().ID, playerInfo.level);
    const auto next = GetPlayerInfo(CurrentRole().ID, playerInfo.level + 1);
    // Only the rows are checked here, not the experience. Ask `CanLevelUp` first, or `curExp` can
    // drop below zero.
    if (!level || !next) return;
    player->PlayLevelUpEffect();
    // The surplus is carried over: with 130 points and a cost of 100, the next level starts at 30.
    // The cost is the old level's, so this precedes the new `exp`.
    playerInfo.curExp -= level->exp;
    playerInfo.level += 1;
    playerInfo.exp = next->exp;
    playerInfo.HP = next->HP;
    // A level up also heals fully, to the new base HP plus the role's bonus.
    playerInfo.curHP = Truncate(float(next->HP) + GetDeltaHP(savedGame.CurrentRoleIdx));
    playerInfo.antiCritical = next->antiCritical;
    playerInfo.armor = next->armor;
    playerInfo.armorPenetration = next->armorPenetration;
    playerInfo.attack = next->attack;
    playerInfo.critical = next->critical;
    playerInfo.criticalTime = next->criticalTime;

    UIManager& ui = UIManager::Inst();
    ui.expPanel->SetValue(playerInfo.curExp, playerInfo.exp);
    ui.playerBattleStatusPanel->UpdateHP();
    ui.playerBattleStatusPanel->UpdatePlayerInfo();
    GlobalInstance::Instance()->SaveStatus();
    ui.bagPanel->UpdatePlayerInfo();
    // Row 0 holds the reward for every level up, whatever the level.
    const Talent_TalentPoint* reward = Talent_TalentPoint::GetData(0);
    // A role without talent data gets no points. The saturating sum stops at the type's limit
    // instead of wrapping round.
    if (TalentProgressData* talents = savedGame.FindTalents(savedGame.CurrentRoleIdx); talents && reward)
        talents->TalentPoints = AddSaturated(talents->TalentPoints, reward->TalentPointNum);
    ui.talent2Panel->UpdateRedPoints();
    StatAndAnalysisMgr::LevelUp(playerInfo.level);
}

} // namespace game
