/*
 * Puts the battle rules on a visible stage and carries out what they ask for. Init dresses the
 * stage for a map theme, and InitCharacters hands the touched character to the rules, which
 * Battle() makes on first use. From then on OnFrame drives the rules, and they call back through
 * the two private interfaces for figures, sounds, windows, the floor and the server. The figures
 * made for a fight are kept by side until DestroyFighters, so that hit effects can find the one
 * that was struck.
 */
#include "game/battle/scene/BattleScene.h"

#include "engine/base/Clock.h"
#include "engine/graphics/Atlas.h"
#include "engine/graphics/Lamp.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/WorldRenderer.h"
#include "engine/scene/World.h"
#include "game/battle/scene/FighterFigure.h"
#include "game/battle/scene/Shake.h"
#include "game/battle/screens/BattleLessons.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/resources/ResManager.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/camera/CameraManager.h"
#include "game/exploration/scene/floor/RoomAgent.h"
#include "game/exploration/scene/player/Death.h"
#include "game/exploration/screens/UIDialogManager.h"
#include "game/net/WWWMgr.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/scene/HaterControl.h"

namespace game {

REGISTER_COMPONENTS(BattleScene)

static constexpr float kFloatTipHeight = 250;
static constexpr const char* kEffectRigs[] = {"Rigs/BattleEffects/Effects", "Rigs/SkillEffects/EffectsA",
                                              "Rigs/SkillEffects/EffectsB", "Rigs/SkillEffects/EffectsC"};

static PlayerControl& ExploringPlayer() {
    return *BattleManager::Instance().player;
}

BattleControl& BattleScene::Battle() {
    if (battle_) return *battle_;
    // The scene is passed twice, once for each private base. Only code inside this class may
    // convert to those bases, so std::make_unique, which would convert within its own body, can't
    // replace the plain new.
    battle_.reset(new BattleControl(BattleManager::Instance().playerInfo, *this, *UIManager::Inst().BattleUI, *this));
    lessons_ = std::make_unique<BattleLessons>(*battle_);
    // The lessons need the finished battle, so the guide can only be set afterwards. It points
    // into lessons_, which therefore has to stay as long as the rules may use it.
    battle_->guide = lessons_.get();
    return *battle_;
}

void BattleScene::OnFrame(float seconds) {
    // Until the first call of Battle() there are no rules to advance.
    if (battle_) battle_->Advance(seconds);
}

// Setting up

void BattleScene::Init(unsigned themeID) {
    // The theme comes first, because Preload loads the textures of whatever materials the meshes
    // hold at that moment.
    ApplyTheme(themeID);
    Preload();
}

void BattleScene::ApplyTheme(unsigned themeID) {
    const auto cover = [this](std::string_view name, const std::string& material) {
        Owner()->Find(name)->Get<MeshRenderer>()->material = Resources::Load<Material>(material);
    };
    // Themes 1 and 2 use a floor picture made for battles, the others their ordinary floor. Theme
    // 2 ends in "2/floor_battle", theme 3 in "3/floor".
    const bool hasBattleFloor = themeID == 1 || themeID == 2;
    const std::string floor =
        Format("{0}{1}/{2}", Path_Material_Floor, themeID, hasBattleFloor ? "floor_battle" : "floor");
    cover("Floor1", floor);
    cover("Floor2", floor);
    cover("Wall1", Format("{0}{1}/BattleWall", Path_Material_Wall, themeID));

    const auto lamp = Resources::Load<Template>(Format("{0}{1}/WallLamp", Path_Blueprint_Ornaments, themeID));
    // If no lamp template loads for the theme, the stage lamps keep the look they had.
    if (!lamp) return;
    for (const char* name : {"LampLeft", "LampRight"}) {
        const Object& own = *Owner()->Find(name);
        // Just the material and the light's colour are taken over, so each stage lamp keeps its
        // own place and its other settings.
        own.GetBelow<MeshRenderer>()->material = lamp->Root().GetBelow<MeshRenderer>()->material;
        own.GetBelow<Lamp>()->color = lamp->Root().GetBelow<Lamp>()->color;
    }
}

/// The large pictures load with the floor. At their first use they would stall a fight in which timing counts.
void BattleScene::Preload() const {
    WorldRenderer& renderer = GetWorld()->Get<WorldRenderer>();
    renderer.MakeRoomForPictures();
    for (const MeshRenderer* mesh : Owner()->GetAllBelow<MeshRenderer>(true))
        if (mesh->material) renderer.Preload(mesh->material->texture);
    // A rig that doesn't load is skipped. For the others the texture of the atlas's first sprite
    // is loaded, which needs an atlas with at least one sprite and covers the rig only as far as
    // its sprites share that picture.
    for (const char* path : kEffectRigs)
        if (const auto rig = Resources::Load<Rig>(path))
            renderer.Preload(Resources::Load<Atlas>(rig->atlas)->sprites.begin()->second->texture);
}

void BattleScene::InitCharacters(const CharacterControl& opponent) {
    // A hater is recognised by its type. Whatever else arrives is cast to MonsterControl without a
    // check, so callers must pass one of these two.
    if (const auto* hater = dynamic_cast<const HaterControl*>(&opponent))
        Battle().InitCharacters(HaterOpponent{hater->haterTaskInfo, hater->haterType, hater->BattlePower});
    else
        Battle().InitCharacters(static_cast<const MonsterControl&>(opponent));
}

// Monsters have a blueprint for each ID. Haters and players each share one common body, which
// FighterFigure dresses when it is bound.
static TemplatePointer TemplateOf(const CharacterBattleControl& fighter) {
    if (const auto* monster = dynamic_cast<const MonsterBattleControl*>(&fighter))
        return ResManager::GetBlueprint(monster->ID, true);
    if (fighter.characterType == CharacterType::Hater)
        return Resources::Load<Template>(Path_Blueprint_Character_Rigs_Haters_Battle + std::string("Hater"));
    return Resources::Load<Template>(Path_Blueprint_Character_Rigs_Players_Battle + std::string("Player"));
}

FighterView& BattleScene::CreateFighter(CharacterBattleControl& fighter) {
    // Anyone who isn't the player takes the monster's side, haters included.
    const auto side = fighter.characterType == CharacterType::Player ? BattleRoleType::Player : BattleRoleType::Monster;
    FighterFigure& figure = *GetWorld()->Instance(TemplateOf(fighter)->Root(), &Anchor(side)).Get<FighterFigure>();
    // The figure keeps a pointer to the fighter and sends it animation events, so the fighter must
    // not go away before its figure does.
    figure.Bind(fighter);
    figures_[int(side)] = &figure;
    return figure;
}

void BattleScene::DestroyFighters() {
    for (Ref<FighterFigure>& figure : figures_)
        if (figure) figure->Owner()->Destroy();
    // Emptied so that a later ShowBlow finds no figure and leaves out the effect.
    figures_ = {};
}

Object& BattleScene::Anchor(BattleRoleType side) const {
    return *Owner()->Find(side == BattleRoleType::Player ? "PlayerPos" : "MonsterPos");
}

float BattleScene::AnchorDistance() const {
    // Measured along x from the player to the monster, the direction in which the player's figure
    // walks forward.
    return Anchor(BattleRoleType::Monster).Place().Position().x - Anchor(BattleRoleType::Player).Place().Position().x;
}

float BattleScene::Now() const {
    return float(Clock::RealTime());
}

float BattleScene::PlayerBattlePower() const {
    return ExploringPlayer().BattlePower;
}

// Sounds and hit feedback

static void PlayOnChannel(BattleRoleType side, const SoundPointer& sound) {
    BattleManager& sounds = BattleManager::Instance();
    side == BattleRoleType::Player ? sounds.PlayPlayerSFX(sound, false) : sounds.PlayMonsterSFX(sound, false);
}

void BattleScene::PlaySFX(BattleRoleType side, BattleSound sound) {
    // In the order of BattleSound.
    static constexpr SoundPointer Sounds::*kClips[] = {&Sounds::audioClipWarnSFX,   &Sounds::audioStepback,
                                                       &Sounds::audioAddHp,         &Sounds::audioClipBomb,
                                                       &Sounds::audioClipIceCombo,  &Sounds::audioClipFireCombo,
                                                       &Sounds::audioClipWindCombo, &Sounds::audioClipEletricCombo};
    // The enum value is the index into the table, so a new BattleSound needs its clip at the same
    // position.
    PlayOnChannel(side, BattleManager::Instance().*kClips[int(sound)]);
}

void BattleScene::PlayHitSFX(BattleRoleType side, int audioID) {
    // An audioID of -1 selects the common hit sound instead of a clip from the resources.
    PlayOnChannel(side, audioID == -1 ? BattleManager::Instance().audioClipHitSFX : ResManager::GetAudio(audioID));
}

/// A shield or beat-back effect takes precedence over the critical one, since the player learns the timing from it.
void BattleScene::ShowBlow(BattleRoleType struck, HurtType type, bool critical) {
    // Without a figure only the effect is dropped; the sound and the shake still come.
    const auto show = [&](const std::string& effect, const SoundPointer& sound, float shake) {
        if (FighterFigure* figure = figures_[int(struck)]) figure->PlayEffect(EffectSlot::Hit3, effect);
        // The NPC channel is unused during a fight.
        BattleManager::Instance().PlayNPCSFX(sound);
        ShakeCamera(shake);
    };
    if (type == HurtType::HT_RIGHTSHIELD) return show("shield", shieldSound, 0.02f);
    if (type == HurtType::HT_WRONGSHIELD) return show("wrong_shield", wrongShieldSound, 0.08f);
    if (type == HurtType::HT_BEATBACK) return show("beatback", beatbackSound, 0.1f);
    // Tested before the skill case, so a critical skill hit shows "critical" with a shake of 0.14
    // and not "skill" with 0.07.
    if (critical) return show("critical", criticalSound, 0.14f);
    if (type == HurtType::HT_SKILL) return show("skill", skillSound, 0.07f);
    // A plain blow has no extra effect or sound here, just the lightest shake.
    ShakeCamera(0.03f);
}

static Shake* CameraShake() {
    // The shake component is added to the camera when it is first asked for. Without a camera
    // manager the result is null.
    const CameraManager* camera = BattleManager::Instance().cameraManager;
    return camera ? &camera->Owner()->GetOrAdd<Shake>() : nullptr;
}

void BattleScene::ShakeCamera(float strength) {
    // The shake is centred on the fixed battle position and not on where the camera is now, so a
    // blow during a running shake can't shift the centre. The vertical part is half the horizontal
    // one: a strength of 0.1 gives 0.1 and 0.05.
    CameraShake()->DoShake(BattleCameraPos().Place().Position(), 0.15f, 6, {strength, strength / 2, 0}, false);
}

/// Stops the camera shake, which would otherwise pull the camera back to the battle stage.
void BattleScene::OnHidden() {
    if (Shake* shake = CameraShake()) shake->IsShaking = false;
}

// Windows

void BattleScene::StartDialog(int dialogID, BattleCallback started, BattleCallback done) {
    UIDialogManager& dialogs = UIDialogManager::Instance();
    dialogs.OnStartDialogCallback = std::move(started);
    dialogs.OnEndDialogCallback = std::move(done);
    // Started last, so that both callbacks are in place by then. They replace those of any earlier
    // dialog.
    dialogs.StartDialog(dialogID);
}

void BattleScene::ShowTipPanel(const std::string& tip) {
    UIManager::Inst().ShowTipPanel(true, tip);
}

void BattleScene::ShowFloatTip(const std::string& tip) {
    UIManager::Inst().ShowFloatTip(tip, kFloatTipHeight);
}

void BattleScene::ShowDialogRevivePanel() {
    AskHowToGoOn([this] { Battle().Revive(); }, [this] { Battle().StayDead(); });
}

void BattleScene::ShowBattleSettlementPanel(const BattleRewards& rewards) {
    UIManager::Inst().ShowBattleSettlementPanel(true, rewards.exp, rewards.coin, rewards.data, rewards.haterCoin);
}

// The floor and the server

std::vector<int> BattleScene::ContactKeyTypes() const {
    std::vector<int> keyTypes;
    // References to monsters that are gone are skipped. Equal types are kept, so two monsters with
    // key type 1 give two entries.
    for (const Ref<MonsterControl>& monster : ExploringPlayer().monsters)
        if (monster) keyTypes.push_back(monster->keyType);
    return keyTypes;
}

/// Searches every room, because a character that was touched through a doorway is listed in the next one.
template <class Character>
static void RemoveFromFloor(const std::vector<Ref<Character>>& defeated, std::vector<Ref<Character>> RoomAgent::*list) {
    for (Character* character : defeated) {
        if (!character) continue;
        for (RoomAgent* room : BattleManager::Instance().levelAgent->roomList)
            if (room) std::erase_if(room->*list, [&](const Ref<Character>& listed) { return listed == character; });
        // Destroyed only after it has been taken out of the rooms' lists, so that no room still
        // lists it.
        character->Owner()->Destroy();
    }
}

void BattleScene::ReleaseContacts(bool defeated) {
    PlayerControl& player = ExploringPlayer();
    // After a defeat the characters leave the floor for good; otherwise they stay there and just
    // the contact is forgotten. The removal reads the player's contact lists, so these may be
    // cleared only afterwards.
    if (defeated) {
        RemoveFromFloor(player.monsters, &RoomAgent::monsterList);
        RemoveFromFloor(player.haters, &RoomAgent::haterList);
    }
    player.monsters.clear();
    player.haters.clear();
}

void BattleScene::FadeToFloor() {
    BattleManager::Instance().SwitchBattle(false);
}

void BattleScene::CutToFloor() {
    BattleManager::Instance().CutToFloor();
}

void BattleScene::Save() {
    GlobalInstance::Instance()->Save();
}

bool BattleScene::SendRequest(const MessageWithType& request) {
    WWWMgr::SendRequest(request);
    // Success means that WWWMgr holds no error message after the call. It has to be read at once,
    // since another request in between could change it.
    return !WWWMgr::ErrMsg();
}

} // namespace game
