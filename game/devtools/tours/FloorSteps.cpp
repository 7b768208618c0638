// Steps that move the player over a floor and from floor to floor, and the values that read where things are.

#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/RoomAgent.h"
#include "game/records/Roles.h"

#include <glm/geometric.hpp>

namespace game {
namespace {

// Both coordinates are on the ground: the result's y holds the world's z, as in every other
// glm::vec2 of this file.
glm::vec2 PlayersPlace() {
    const glm::vec3 place = TourPlayer().Owner()->Place().Position();
    return {place.x, place.z};
}

// The reference leads to the floor that stands now, so callers fetch it anew instead of keeping it
// across a floor change.
LevelAgent& Floor() {
    Require(IsInPlay(), "no floor is built");
    return *BattleManager::Instance().levelAgent;
}

/// Reads "x,z", or the path of an object on the floor.
glm::vec2 ReadPlace(Tour& tour, Arguments& arguments) {
    // Peek leaves the argument in place for whichever reader takes it. The comma alone decides:
    // "12.5,8" is a point, and a word without a comma is looked up as an object.
    if (arguments.Peek().find(',') != std::string::npos) return arguments.Point();
    const glm::vec3 place = tour.Shown(arguments.Word()).Place().Position();
    return {place.x, place.z};
}

/// Pulls the joystick toward the target in every frame, until the player is there or gets no further.
void Walk(Tour& tour, glm::vec2 target) {
    constexpr glm::vec2 joystick{180, 170};
    // The walk aims to end within 0.3 of the target, but ending within 2.5 still counts as
    // arrival, so a target inside a piece of furniture can be walked to. The last two are seconds:
    // half a second without progress, or 20 in all, ends the walk.
    constexpr float pull = 90, near = 0.3f, besides = 2.5f, patience = 0.5f, longest = 20;
    Interface& interface = tour.GetWorld().Get<Interface>();
    glm::vec2 last = PlayersPlace();
    interface.Push(InputEvent::Down(joystick));
    const double start = Clock::GameTime();
    double moved = start;
    while (glm::distance(last, target) > near && Clock::GameTime() - moved < patience &&
           Clock::GameTime() - start < longest) {
        // The direction is worked out again from the latest position, so sliding along an obstacle
        // corrects itself. A target straight along x pulls the joystick from 180,170 to 270,170.
        // Normalizing needs a length above zero, which the loop's first condition ensures.
        interface.Push(InputEvent::Move(joystick + glm::normalize(target - last) * pull));
        tour.Frame();
        const glm::vec2 now = PlayersPlace();
        // Shifts of up to 0.01 in a frame count as standing still and don't renew the patience.
        if (glm::distance(now, last) > 0.01f) moved = Clock::GameTime();
        last = now;
    }
    // The joystick is let go before the distance is checked, so a walk that got stuck doesn't
    // leave it held.
    interface.Push(InputEvent::Up(joystick));
    tour.Pass(0.1f);
    Require(glm::distance(last, target) < besides, Format("the player got stuck at {0},{1}", last.x, last.y));
}

void Place(Tour& tour, glm::vec2 target) {
    Transform& place = TourPlayer().Owner()->Place();
    // The height stays as it was; the target's y is the world's z.
    place.SetPosition({target.x, place.Position().y, target.y});
    BattleManager& scene = BattleManager::Instance();
    // The old room is the one the scene has on record, the new one is what the player reports
    // after the move, so the position has to be set first.
    scene.SwitchRoom(scene.CurrRoomId, TourPlayer().CurrRoomId());
    tour.Pass(0.1f);
}

/// Puts the player two units from the target, toward the middle of the target's room.
void Approach(Tour& tour, glm::vec2 target) {
    // Expects a target inside a room. RoomIdAt gives 0 in walls, in doors and outside the floor,
    // which would pick entry 0 of the list.
    const RoomAgent& room = *Floor().roomList[Floor().grid.RoomIdAt(target.x, target.y)];
    const bool isLeftOfMiddle = target.x < room.Owner()->Place().Position().x;
    // With the room's middle at x = 20, a target at 15 puts the player at 17, and one at 25 puts
    // them at 23. A target exactly in the middle counts as right of it. The z stays the target's.
    Place(tour, target + glm::vec2(isLeftOfMiddle ? 2 : -2, 0));
}

void GoToFloor(Tour& tour, int floor) {
    RoleData& role = TourRole();
    // Without a floor in play, only the record changes. The highest floor reached can rise here
    // but never falls.
    if (!IsInPlay()) {
        role.curFloor = floor;
        role.maxFloor = std::max(role.maxFloor, floor);
        return;
    }
    Require(role.curFloor != floor, "the role is on that floor already");
    GlobalInstance::Instance()->ChangeLevel(role.curFloor, floor);
    tour.Pass(kFloorFadeIn);
    // Whether the change worked is read from the role's floor, and only after the fade has had its
    // time.
    Require(TourRole().curFloor == floor, "that floor can't be built");
}

void RemoveMonsters(Tour& tour) {
    // Only what hangs below monsterNode goes; haters have nodes of their own and stay. The frame
    // afterwards lets the game run once before the next step.
    for (const auto& monster : Floor().monsterNode->Children()) monster->Destroy();
    tour.Frame();
}

// Captures which member to read, not the node itself. The floor is looked up at each reading, so
// the value can be added before there is a floor and follows the player to the next one.
void AddCount(Tour& tour, const std::string& name, Ref<Object> LevelAgent::*node) {
    tour.AddValue(name, [node](Arguments&) { return ToText((Floor().*node)->Children().size()); });
}

// Rounds to one decimal, so 12.34 reads as 12.3 and tiny differences in position don't change the
// text.
std::string InTenths(float coordinate) {
    return ToText(std::round(coordinate * 10) / 10);
}

// The function runs when AddAll is called, not when this object is constructed. The steps keep a
// reference to the tour, which must outlive them.
const TourSteps steps([](Tour& tour) {
    tour.AddStep("walk", [&tour](Arguments& arguments) { Walk(tour, ReadPlace(tour, arguments)); });
    tour.AddStep("place", [&tour](Arguments& arguments) { Place(tour, ReadPlace(tour, arguments)); });
    tour.AddStep("approach", [&tour](Arguments& arguments) { Approach(tour, ReadPlace(tour, arguments)); });
    tour.AddStep("floor", [&tour](Arguments& arguments) { GoToFloor(tour, arguments.Int()); });
    tour.AddStep("nomonsters", [&tour](Arguments&) { RemoveMonsters(tour); });
    tour.AddFlag("playing", [](Arguments&) { return IsInPlay(); });
    tour.AddValue("floor", [](Arguments&) { return ToText(TourRole().curFloor); });
    tour.AddValue("room", [](Arguments&) { return ToText(Floor().CurRoomId); });
    tour.AddValue("x", [](Arguments&) { return InTenths(PlayersPlace().x); });
    tour.AddValue("z", [](Arguments&) { return InTenths(PlayersPlace().y); });
    AddCount(tour, "monsters", &LevelAgent::monsterNode);
    AddCount(tour, "haters", &LevelAgent::nonRewardHaterNode);
    AddCount(tour, "ownhaters", &LevelAgent::nonRewardSelfHaterNode);
    AddCount(tour, "bountyhaters", &LevelAgent::rewardSelfHaterNode);
    AddCount(tour, "tombstones", &LevelAgent::tombstoneNode);
    AddCount(tour, "props", &LevelAgent::propNode);
});

} // namespace
} // namespace game
