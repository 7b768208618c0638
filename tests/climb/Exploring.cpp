// Where the climber goes.
//
// It clears a floor, nearest thing first, and returns to the hall to turn its experience into levels. It comes back to
// the same floor until its experience is enough for the next one. Then it rides the elevator up, which opens that floor
// in the hall's elevator, and returns from there.

#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/MonsterControl.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/Elevator.h"
#include "game/exploration/scene/objects/Boxes.h"
#include "game/exploration/scene/objects/Pickups.h"
#include "game/exploration/scene/objects/RadomEventBox.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/items/RoleStats.h"
#include "game/social/scene/HaterControl.h"
#include "tests/climb/Behaviours.h"
#include "tests/climb/Routes.h"

#include <set>

namespace game::climb {
namespace {

constexpr int kLevelsPerFloor = 3;
constexpr const char* kInteractButton = "Panel_Keys/ButtonInteract";

/// What the climber remembers of the running visit. A restart makes it forget.
struct Memory {
    int visit = -1;
    std::set<const Object*> seen;
    std::set<std::string> errandsDone;
};

Memory& MemoryOf(const Climber& climber) {
    static Memory memory;
    if (memory.visit != climber.record.visits.Count()) memory = {climber.record.visits.Count()};
    return memory;
}

LevelAgent& Floor() {
    return *BattleManager::Instance().levelAgent;
}

/// Returns the level of a floor's monsters.
int LevelOfFloor(int floor) {
    return 1 + (floor - 1) * kLevelsPerFloor;
}

/// Returns the level that the rapper would give for the experience gathered so far.
int EarnedLevel() {
    int level = Strength().level;
    for (int exp = Strength().curExp; GetPlayerInfo(Role().ID, level + 1); ++level)
        if ((exp -= GetPlayerInfo(Role().ID, level)->exp) < 0) break;
    return level;
}

// Walking

/// Returns true if the player got to the route's last point, or was stopped right before it.
bool Follow(Climber& climber, const Route& route) {
    constexpr float kReached = 0.3f, kLastPush = 1, kPatience = 0.4f;
    std::size_t next = 0;
    glm::vec2 last = PlayersPlace();
    for (double movedAt = climber.record.seconds; IsFreeToWalk(climber);) {
        const glm::vec2 here = PlayersPlace();
        while (next < route.points.size() && glm::distance(here, route.points[next]) < kReached) ++next;
        if (glm::distance(here, last) > 0.2f) last = here, movedAt = climber.record.seconds;
        if (next == route.points.size() || climber.record.seconds - movedAt > kPatience) break;
        if (glm::distance(here, route.points[next]) > 2 * kLastPush) break;
        const bool isDizzy = UIManager::Inst().josystickPanel->IsDizzy();
        climber.Steer((route.points[next] - here) * (isDizzy ? -1.0f : 1.0f));
    }
    climber.ReleaseJoystick();
    return IsOnFloor() && glm::distance(PlayersPlace(), route.points.back()) < kLastPush;
}

/// Things only notice a new touch, so a player who leans against one has to let go first.
void StepBackFrom(Climber& climber, glm::vec2 place) {
    const glm::vec2 away = PlayersPlace() - place;
    for (int frame = 0; frame < 6 && away != glm::vec2(0) && IsFreeToWalk(climber); ++frame) climber.Steer(away);
    climber.ReleaseJoystick();
}

bool WalkTo(Climber& climber, const Object& thing, const Route& route) {
    climber.Note("walk to " + thing.name);
    if (route.points.size() <= 3) StepBackFrom(climber, route.points.back());
    const bool arrived = Follow(climber, route);
    climber.Pass(0.4f);
    return arrived;
}

/// Walks to the thing of that name and acts there, once a visit. Returns false if that is done or can't be done now.
bool RunErrand(Climber& climber, const std::string& errand, const std::string& name, const std::function<void()>& act) {
    if (MemoryOf(climber).errandsDone.contains(errand)) return false;
    const Object* thing = climber.tour.FindShown(name);
    const auto route = thing ? Routes().To(*thing) : std::nullopt;
    if (!route) return false;
    if (!WalkTo(climber, *thing, *route)) return true;
    MemoryOf(climber).errandsDone.insert(errand);
    act();
    return true;
}

/// The same for a thing that waits for the interact button.
bool VisitStation(Climber& climber, const std::string& errand, const std::string& name,
                  const std::function<void()>& act) {
    return RunErrand(climber, errand, name, [&] {
        if (climber.Choose(kInteractButton)) act();
    });
}

/// Returns false if the elevator can't be reached.
bool WalkIntoElevator(Climber& climber) {
    const Object& cabin = *Floor().Owner()->GetBelow<Elevator>()->Owner()->Find("Cabin");
    const auto route = Routes().To(cabin);
    if (route) WalkTo(climber, cabin, *route);
    return route.has_value();
}

// The hall

void LevelUp(Climber& climber) {
    const int before = Strength().level;
    while (BattleManager::Instance().CanLevelUp() && climber.Choose("Panel_LevelUp/ButtonLevelUp")) continue;
    if (Strength().level > before) climber.record.Add(Deed::LevelUp);
}

void RideToFloor(Climber& climber, int floor) {
    constexpr int kFloorsOnPage = 5;
    WalkIntoElevator(climber);
    if (floor > kFloorsOnPage) climber.Choose("Panel_FloorSelect/ButtonNext");
    if (climber.Choose(Format("Panel_FloorSelect/Button{0}", (floor - 1) % kFloorsOnPage)))
        climber.Choose("Panel_DialogYesNo/ButtonYes");
}

// A floor

bool IsWorthALook(const Climber& climber, const Object& thing) {
    if (const auto* monster = thing.Get<MonsterControl>()) {
        // The last boss waits for a visit on which the player is nearly a floor's worth of levels above him.
        const bool isLastBoss = monster->isBoss && Role().curFloor == kTopFloor;
        return !isLastBoss || Strength().level >= monster->level + kLevelsPerFloor - 1;
    }
    if (const auto* box = thing.Get<IBox>()) return box->Closed();
    if (const auto* hater = thing.Get<HaterControl>())
        if (hater->BattlePower > TourPlayer().BattlePower || Strength().curHP < FullHP() / 2) return false;
    if (const auto* event = thing.Get<RadomEventBox>())
        if (std::ranges::count(climber.record.deadlyEvents, event->ID)) return false;
    return !MemoryOf(climber).seen.contains(&thing);
}

void Examine(Climber& climber, const Object& thing, const Route& route) {
    const auto* event = thing.Get<RadomEventBox>();
    const int eventID = event ? event->ID : 0;
    const bool hasButton = event || thing.Get<TombStone>();
    if (WalkTo(climber, thing, route)) MemoryOf(climber).seen.insert(&thing);
    if (hasButton && IsFreeToWalk(climber)) climber.Choose(kInteractButton);
    if (event && AnswerEvent(climber) && climber.Shown("Panel_DialogRevive")) climber.record.deadlyEvents.Add(eventID);
}

/// Goes to the nearest thing below one of the nodes that is worth it. Returns false if there is none.
bool ExamineNearest(Climber& climber, std::initializer_list<const Object*> nodes) {
    const Routes routes;
    const Object* nearest = nullptr;
    Route shortest;
    for (const Object* node : nodes) {
        for (const auto& thing : node->Children()) {
            if (thing->Destroyed() || !IsWorthALook(climber, *thing)) continue;
            const auto route = routes.To(*thing);
            if (route && (!nearest || route->cost < shortest.cost)) nearest = thing.get(), shortest = *route;
        }
    }
    if (nearest) Examine(climber, *nearest, shortest);
    return nearest;
}

bool ExamineFloor(Climber& climber) {
    const LevelAgent& floor = Floor();
    return ExamineNearest(climber, {floor.monsterNode, floor.boxNode, floor.propNode, floor.holographicNode,
                                    floor.radomEventNode}) ||
           ExamineNearest(climber, {floor.nonRewardHaterNode, floor.nonRewardSelfHaterNode});
}

bool GoUpstairs(Climber& climber) {
    if (!WalkIntoElevator(climber)) return false;
    if (climber.Choose("Panel_DialogYesNo/ButtonYes")) climber.Pass(1);
    return true;
}

bool GoHome(Climber& climber) {
    if (!HasReturnCard()) return false;
    UseReturnCard(climber);
    return true;
}

bool VisitAltar(Climber& climber) {
    return RunErrand(climber, "purify", "PurifyAltar", [&] { Purify(climber); });
}

bool VisitMerchant(Climber& climber, bool forEquipment) {
    return VisitStation(climber, forEquipment ? "equipment" : "supplies", "MysticalMerchant",
                        [&] { Shop(climber, forEquipment); });
}

/// The altar comes before the box with the return card, whose guide ends the training. At the altar the guide leads.
bool Train(Climber& climber) {
    return ExamineNearest(climber, {Floor().monsterNode}) || RunErrand(climber, "purify", "PurifyAltar", [] {}) ||
           ExamineFloor(climber) || GoUpstairs(climber);
}

bool HasFoughtHere(const Record& record) {
    return record.fights.Count() > 0 && record.fights[record.fights.Count() - 1].visit == record.visits.Count() - 1;
}

bool Leave(Climber& climber) {
    if (VisitMerchant(climber, true) || (WearsUnpurified() && VisitAltar(climber))) return true;
    const int floor = Role().curFloor;
    const bool isReady = EarnedLevel() >= LevelOfFloor(floor + 1);
    if (floor < kTopFloor && (isReady || !HasReturnCard()) && GoUpstairs(climber)) return true;
    return GoHome(climber);
}

void PictureFloor(Climber& climber) {
    const int floor = Role().curFloor;
    if (floor < 0 || climber.record.floorPictured[floor]) return;
    climber.Pass(1);
    climber.record.floorPictured[floor] = true;
    climber.TakePicture(floor == 0 ? "hall" : Format("floor-{0}", floor));
}

} // namespace

bool RunErrandsInHall(Climber& climber) {
    if (Role().curFloor != 0) return false;
    PictureFloor(climber);
    if (BattleManager::Instance().CanLevelUp()) {
        MemoryOf(climber).errandsDone.erase("level up");
        return VisitStation(climber, "level up", "Rapper", [&] { LevelUp(climber); });
    }
    const bool isNew = !GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_INTENSIFYEQUPMENT);
    if ((isNew || CanStrengthenWeapon()) &&
        VisitStation(climber, "strengthen", "WeaponSeller", [&] { Strengthen(climber); }))
        return true;
    const int fitting = (Strength().level - 1) / kLevelsPerFloor + 1;
    RideToFloor(climber, std::clamp(std::min(fitting, Role().maxFloor), 1, kTopFloor));
    return true;
}

bool ExploreFloor(Climber& climber) {
    if (Role().curFloor < 0) return Train(climber);
    const bool onlyOpensFloor = Strength().level < LevelOfFloor(Role().curFloor) && !HasFoughtHere(climber.record);
    if (onlyOpensFloor && GoHome(climber)) return true;
    PictureFloor(climber);
    if (VisitMerchant(climber, false)) return true;
    const bool isSpent = Strength().curHP < FullHP() / 5 && HasReturnCard();
    return (!isSpent && ExamineFloor(climber)) || Leave(climber);
}

} // namespace game::climb
