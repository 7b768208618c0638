/*
 * Runs a door as a small state machine driven by two trigger areas and a timer. Entering or
 * standing in the front area tries to open it, using up a key if the type needs one, and keeps
 * resetting the timer that closes it. A puzzle door offers the jigsaw instead and is opened from
 * outside through PlayeDoorAnim. Opening turns the type to Unlocked for good, so code that depends
 * on the old type has to read it first.
 */
#include "game/exploration/scene/floor/DoorAgent.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/objects/RoomObject.h"
#include "game/exploration/screens/JigsawPanelUI.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/items/Inventory.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(DoorAgent)

using GlobalEnums::StoryPropType;

static constexpr float kSecondsUntilClosed = 0.5f;

void DoorAgent::OnCreated() {
    // The result is used without a check, so the template must contain every object named here.
    const auto renderer = [this](std::string_view name) { return Owner()->Find(name)->Get<MeshRenderer>(); };
    lock_ = renderer("door_nomal_lock");
    leftLeaf_ = renderer("door_normal_left");
    rightLeaf_ = renderer("door_normal_right");
    for (const auto& piece : Owner()->Find("little_wall_0")->Children())
        walls_.push_back(piece->GetAllBelow<MeshRenderer>(true));
    animation_ = Owner()->Get<ClipPlayer>();

    Trigger& front = *Owner()->Find("Trigger")->Get<Trigger>();
    front.enterCallback = [this](Collider&) { OnPlayerApproaches(); };
    front.stayCallback = [this](Collider&) { OnPlayerStays(); };
    front.exitCallback = [this](Collider&) {
        // Only a puzzle door hands out the button, so other doors leave it alone.
        if (param.type == unsigned(DoorType::Puzzle)) InteractButton::TakeAway();
    };
    Owner()->Find("Trigger2")->Get<Trigger>()->exitCallback = [this](Collider&) { OnPlayerLeavesDoorway(); };
}

// Look

DoorAgent::Look DoorAgent::LoadLook(const std::string& folder, const std::string& prefix) const {
    const auto load = [&](const char* name) { return Resources::Load<Material>(folder + prefix + name); };
    Look look{load("door_normal_lock"), load("door_normal_left"), load("door_normal_right"), {load("door_around")}};
    // The order matters, as Show matches these materials to the wall pieces by index.
    if (param.isOpposite)
        look.walls.insert(look.walls.end(), {load("littleWall_1"), load("littleWall_2")});
    else
        look.walls.push_back(load("sideWall"));
    return look;
}

void DoorAgent::LoadMateral(unsigned theme) {
    const std::string folder = "Models/Door" + std::to_string(theme) + "/Materials/";
    open_ = LoadLook(folder, "");
    // The closed set has the same names with an "n" in front, such as "ndoor_normal_left".
    closed_ = LoadLook(folder, "n");
    Show(closed_);
}

void DoorAgent::UpdateMaterial() {
    // Tests the look from the map, not `param.type`, which changes once the door opens. Call this
    // after LoadMateral, which sets the same leaves.
    if (doorType != DoorType::Gold) return;
    const std::string folder = "Texture/TreasureDoor/Materials/";
    leftLeaf_->material = Resources::Load<Material>(folder + "door_normal_left");
    rightLeaf_->material = Resources::Load<Material>(folder + "door_normal_right");
}

void DoorAgent::UpdateLock() {
    constexpr std::pair<DoorType, const char*> kLocks[] = {
        {DoorType::Elevator, "Locks/Elevator"}, {DoorType::Gold, "Locks/Gold"}, {DoorType::Puzzle, "Locks/Puzzle"}};
    for (const auto& [type, path] : kLocks) Owner()->Find(path)->SetActive(param.type == unsigned(type));
}

void DoorAgent::Show(const Look& look) {
    lock_->material = look.lock;
    leftLeaf_->material = look.left;
    rightLeaf_->material = look.right;
    // With two wall materials, piece 0 takes the first and pieces 1, 2 and beyond share the
    // second.
    for (std::size_t i = 0; i < walls_.size(); ++i)
        for (MeshRenderer* renderer : walls_[i]) renderer->material = look.walls[std::min(i, look.walls.size() - 1)];
}

// Opening and closing

void DoorAgent::PlayClip(float fromShare, float speed) {
    ClipState* clip = animation_->State("Open");
    clip->time = clip->Length() * fromShare;
    clip->speed = speed;
    animation_->Play("Open");
}

void DoorAgent::PlayeDoorAnim(std::string_view name) {
    if (name == "Close") {
        // There is no closing clip: "Open" runs backwards from its end, at double speed.
        PlayClip(1, -2);
        Show(closed_);
        status = Closed;
        return;
    }
    Show(open_);
    PlayClip(0, 2);
    // Has to be read before the type becomes Unlocked below, or a door opened by its puzzle would
    // close by itself.
    closesByItself_ = param.type != unsigned(DoorType::Puzzle);
    secondsFree_ = 0;
    status = Open;
    // From now on the door opens without a key or puzzle, even after it has closed.
    param.type = unsigned(DoorType::Unlocked);
    UpdateLock();
}

void DoorAgent::OnFrame(float seconds) {
    if (status != Open || !closesByItself_) return;
    secondsFree_ += seconds;
    // Standing in front resets the count, so this is reached only after more than half a second
    // without anyone there.
    if (secondsFree_ > kSecondsUntilClosed) PlayeDoorAnim("Close");
}

// Puzzle and unlocked doors have no key and give nullopt.
static std::optional<StoryPropType> KeyFor(unsigned doorType) {
    if (doorType == unsigned(DoorType::Elevator)) return StoryPropType::ElevatorKeyStoryProp;
    if (doorType == unsigned(DoorType::Gold)) return StoryPropType::BoxKeyStoryProp;
    return std::nullopt;
}

void DoorAgent::OnPlayerApproaches() {
    // The first stay comes a step later, and an open door would close in between and open again.
    secondsFree_ = 0;
    OpenIfAllowed();
    if (status == Open) return;
    // Reached only if the door stayed shut, so the type is still the locked one. The tip belongs
    // to entering, as a stay would repeat it all the time.
    if (KeyFor(param.type)) UIManager::Inst().ShowTipPanel(true, Localization::TEXT_DOORISLOCKED());
    if (param.type == unsigned(DoorType::Puzzle)) OfferJigsaw();
}

/// The player can win the key in a fight in front of the door, which opens when he is back and no window covers it. The
/// floor behind the role screen must not use up another role's key either.
void DoorAgent::OnPlayerStays() {
    secondsFree_ = 0;
    if (status == Open || BattleManager::Instance().player->status == CharacterStatus::Battle) return;
    if (!UIManager::Inst().josystickPanel->IsBehindWindow()) OpenIfAllowed();
}

void DoorAgent::OpenIfAllowed() {
    if (status == Open) return;
    const auto key = KeyFor(param.type);
    Inventory items;
    // A door with a key type needs that key; without one, only Unlocked passes. A puzzle door
    // therefore never opens here.
    if (key ? !items.HasKey(*key) : param.type != unsigned(DoorType::Unlocked)) return;
    if (key) items.DeleteAllKeys(*key);
    PlayeDoorAnim("Open");
    BattleManager& scene = BattleManager::Instance();
    scene.PlayMonsterSFX(scene.aduionOpenDoor, false);
}

void DoorAgent::OfferJigsaw() {
    InteractButton::Give([this] { OpenJigsawPanel(); });
}

void DoorAgent::OpenJigsawPanel() {
    // Taken away now, because solving the puzzle unlocks the door and the exit callback then no
    // longer does it.
    InteractButton::TakeAway();
    UIManager::Inst().jigsawPanelUI->ShowJigsawPanel(*this);
}

void DoorAgent::OnPlayerLeavesDoorway() {
    BattleManager& scene = BattleManager::Instance();
    // Goes from the room the scene holds as current to the one the player reports on leaving the
    // doorway.
    scene.SwitchRoom(scene.CurrRoomId, scene.player->CurrRoomId());
}

} // namespace game
