/*
 * Turns a press on a figure into a popup: a statue opens its role card, a fighter its buffs at
 * once, and a monster its element details after a long press. OnFrame first decides whether a new
 * press may hit figures, then finds the target and notes its kind in `type`. BeginPress stores the
 * start, which the long-press timer and the check for release or movement then use. EndPress
 * closes the popup and resets both flags for the next press.
 */
#include "game/exploration/scene/RacastManager.h"

#include "engine/base/Clock.h"
#include "engine/contacts/Contacts.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/ComponentType.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/battle/BattleControl.h"
#include "game/battle/scene/FighterFigure.h"
#include "game/battle/screens/UIBattle.h"
#include "game/battle/screens/UIBuffIconsPanel.h"
#include "game/battle/screens/UIDetail.h"
#include "game/characters/screens/UIExhibitionRole.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/scene/ExhibitionRoleBehavior.h"

#include <limits>

// Every target has a box collider. A ray goes from the camera through the pointer and picks the nearest of these
// boxes; walls and furniture don't block it.

namespace game {

REGISTER_COMPONENTS(RacastManager)

static constexpr double kLongPress = 1;

namespace {

/// `direction` is scaled so that it advances by one unit of camera depth.
struct Ray {
    glm::vec3 from;
    glm::vec3 direction;
};

} // namespace

static bool CanBePressed(const BoxCollider* box) {
    if (!box || !box->Running()) return false;
    const std::string& tag = box->Owner()->tag;
    // OnFrame must know these tags as well: whatever is neither "ExhibitionRole" nor "Monster" is
    // treated there as a fighter.
    return tag == "Monster" || tag == "FightRole" || tag == "ExhibitionRole";
}

/// Returns the depth at which the ray enters the box, or infinity if it misses.
static float DepthOf(const BoxCollider& box, const Ray& ray) {
    // In the box's own space its sides lie along the axes, however the object is turned or scaled.
    // The direction is deliberately not normalized there, so depths of different boxes stay
    // comparable.
    const glm::mat4 toBox = glm::inverse(box.Owner()->Place().ToWorld());
    const glm::vec3 from = glm::vec3(toBox * glm::vec4(ray.from, 1)) - box.center;
    const glm::vec3 direction = glm::vec3(toBox * glm::vec4(ray.direction, 0));
    // Distances to the two planes of each axis. For a box of size 2 and a ray from (0, 0, -5)
    // along (0, 0, 1), z gives 4 and 6, while x and y divide by zero and give minus and plus
    // infinity, which set no limit.
    const glm::vec3 one = (-box.size / 2.0f - from) / direction, other = (box.size / 2.0f - from) / direction;
    const glm::vec3 in = glm::min(one, other), out = glm::max(one, other);
    // The ray is inside the box once it has entered on all three axes and until it leaves on the
    // first: from 4 to 6 in that example, so the result is 4.
    const float begin = std::max({in.x, in.y, in.z}), end = std::min({out.x, out.y, out.z});
    // A box that is behind the camera or surrounds it counts as missed.
    return begin <= end && begin > 0 ? begin : std::numeric_limits<float>::infinity();
}

static const Object* FindPressed(World& world, glm::vec2 pointer) {
    const Object* eye = world.FindWithTag(Tag_MainCamera);
    const Camera* camera = eye ? eye->Get<Camera>() : nullptr;
    if (!camera) return nullptr;
    const Ray ray{camera->Position(), camera->ScreenToWorld({pointer, 1}) - camera->Position()};
    const Object* nearest = nullptr;
    float nearestDepth = std::numeric_limits<float>::infinity();
    for (const Ref<BoxCollider>& box : world.Get<Contacts>().Boxes()) {
        if (!CanBePressed(box)) continue;
        const float depth = DepthOf(*box, ray);
        // A miss is infinite and so never passes this test. At equal depth the box found first
        // stays.
        if (depth < nearestDepth) nearest = box->Owner(), nearestDepth = depth;
    }
    return nearest;
}

static void ShowStatue(const Object& statue) {
    ExhibitionRoleInfo& card = *UIManager::Inst().exhibitionRoleUI->exhibitionRoleInfo;
    const auto* role = statue.Get<ExhibitionRoleBehavior>();
    // OnFrame comes here on each frame of a held press, so a card that is already open must not be
    // filled again.
    if (role && !card.Running()) card.InitWithData(role->Data);
}

void RacastManager::OnFrame(float) {
    const std::optional<PolledPress> press = GetWorld()->Get<Interface>().FirstPress();
    // While input is blocked no widget is hit, not even the guide's mask.
    if (press && press->isNew) IsCanRayCast = UIManager::Inst().canvasGroup->takesInput && !press->beganOnInterface;

    const Object* pressed = press && IsCanRayCast ? FindPressed(*GetWorld(), press->position) : nullptr;
    if (pressed && pressed->tag == "ExhibitionRole") {
        // These stages of the guide explain something else in the hall.
        const int guide = UIManager::Inst().CurrentGuideID;
        if (guide == 7 || guide == 11) return;
        ShowStatue(*pressed);
    } else if (pressed) {
        // Must come before BeginPress, which reads `type` and the fighter's buffs to open the
        // popup.
        pressed->tag == "Monster" ? PressMonster(*pressed) : PressFighter(*pressed);
        if (press->isNew && !StartCount) BeginPress(press->position);
    }

    // A press begun at 10.0 is due on the first frame at 11.0 or later. Clearing `StartCount`
    // makes this happen once per press; for a fighter nothing more opens, since its buffs are
    // shown from the start.
    if (StartCount && Clock::GameTime() - touchTime >= kLongPress) {
        StartCount = false;
        if (type == CurrentType::ElementDetail && monstorControl)
            UIManager::Inst().DetailUI->LoadElementDetail(monstorControl->elementCounter);
    }
    // Any change of position ends the press, even from (300, 200) to (301, 200). Coming after the
    // timer, this also closes details that were opened in the same frame.
    if (needNoFingerdetection && (!press || press->position != pos)) EndPress();
}

void RacastManager::PressMonster(const Object& monster) {
    type = CurrentType::ElementDetail;
    monstorControl = monster.GetBelow<MonsterControl>();
}

void RacastManager::PressFighter(const Object& fighter) {
    type = CurrentType::BuffDetail;
    RoleBattleControl = fighter.GetBelow<FighterFigure>();
    // ShowBuffs checks for the missing figure too, so the old buff list isn't shown.
    if (!RoleBattleControl) return;
    const UIBattle& battle = *UIManager::Inst().BattleUI;
    const bool isPlayer = RoleBattleControl->Fighter().characterType == CharacterType::Player;
    const UIBuffIconsPanel* buffs = isPlayer ? battle.PlayerBuff : battle.MonsterBuff;
    // Holds a copy of the list as it is now, or an empty one if the panel is missing.
    BuffNameList = buffs ? buffs->CurrentBuffInfoList : std::vector<BuffInfoName>();
}

void RacastManager::BeginPress(glm::vec2 position) {
    pos = position;
    touchTime = Clock::GameTime();
    StartCount = needNoFingerdetection = true;
    if (type == CurrentType::BuffDetail) ShowBuffs();
}

/// Buff details are shown only after the battle tutorials.
static bool MayShowBuffs() {
    using enum TutorialFlag;
    for (TutorialFlag lesson : {TF_GUIDE_DEFINE, TF_GUIDE_NORMALATTACK, TF_GUIDE_COMBOATTACK})
        if (!GameProgressData::TutorialFinished(lesson)) return false;
    const BattleControl* battle = GlobalInstance::Instance()->battleField;
    // The three lessons above are required in any case. After them, either the item lesson or the
    // current battle's own flag is enough.
    return GameProgressData::TutorialFinished(TF_GUIDE_USEITEM) || (battle && battle->IsCanShowDetail);
}

void RacastManager::ShowBuffs() const {
    if (!RoleBattleControl || !MayShowBuffs()) return;
    UIDetail& detail = *UIManager::Inst().DetailUI;
    // Element reactions are passed along for monsters only; the player's popup lists just the
    // buffs.
    if (const auto* monster = dynamic_cast<const MonsterBattleControl*>(&RoleBattleControl->Fighter()))
        detail.LoadBuffDetail(BuffNameList, monster->elementCounter);
    else
        detail.LoadBuffDetail(BuffNameList);
}

void RacastManager::EndPress() {
    // A fight may have begun during the press, so the popup can be open whatever lies under the pointer now.
    UIManager::Inst().DetailUI->InitElementDetail();
    // Also cancels a long press that isn't due yet. The finger must be lifted and pressed anew to
    // start another.
    StartCount = needNoFingerdetection = false;
}

} // namespace game
