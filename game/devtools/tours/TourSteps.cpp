#include "game/devtools/tours/TourSteps.h"

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/ui/Interface.h"
#include "game/battle/screens/UIExpPanel.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/records/GameProgressData.h"

namespace game {

static std::string SwitchServer(server::Online& online, const std::string& wanted) {
    if (wanted == "stop") online.Stop();
    if (wanted == "start") online.Restart();
    return wanted == "stop" || wanted == "start" ? "" : "expected stop or start";
}

static std::string Die(const std::string& slots) {
    for (const std::string& slot : Split(slots, ' ')) {
        GameProgressData* savedGame = GameProgressData::Instance();
        RoleData* role = savedGame ? savedGame->FindRole(ParseNumber<int>(slot).value_or(-1)) : nullptr;
        if (!role) return "there is no role in slot \"" + slot + "\"";
        role->isAlive = false;
        role->curHP = 0;
    }
    return "";
}

static std::string Learn(const std::string& experience) {
    const auto gained = ParseNumber<int>(experience);
    if (!gained) return "expected a number";
    PlayerInfo& player = BattleManager::Instance().playerInfo;
    player.curExp += *gained;
    UIManager::Inst().expPanel->SetValue(player.curExp, player.exp);
    return "";
}

static glm::vec2 PlayersPlace() {
    const glm::vec3 place = BattleManager::Instance().player->Owner()->Place().Position();
    return {place.x, place.z};
}

/// Pulls the joystick toward the place, over and over, until the player is there or gets no further.
static std::string Walk(Tour& tour, World& world, const std::string& where) {
    glm::vec2 target;
    if (std::sscanf(where.c_str(), "%f,%f", &target.x, &target.y) != 2) return "expected x,z";
    if (!BattleManager::Instance().player) return "there is no player";

    constexpr glm::vec2 joystick{180, 170};
    constexpr float pull = 90, near = 0.3f, besides = 2.5f, patience = 0.5f, longest = 20;
    Interface& interface = world.Get<Interface>();
    interface.Push(InputEvent::Down(joystick));
    glm::vec2 last = PlayersPlace();
    const double start = Clock::GameTime();
    double moved = start;
    while (glm::distance(last, target) > near && Clock::GameTime() - moved < patience &&
           Clock::GameTime() - start < longest) {
        interface.Push(InputEvent::Move(joystick + glm::normalize(target - last) * pull));
        tour.Pass(0);
        const glm::vec2 now = PlayersPlace();
        if (glm::distance(now, last) > 0.01f) moved = Clock::GameTime();
        last = now;
    }
    interface.Push(InputEvent::Up(joystick));
    tour.Pass(0.1f);
    return glm::distance(last, target) < besides ? "" : Format("the player got stuck at {0},{1}", last.x, last.y);
}

void AddTourSteps(Tour& tour, World& world, server::Online& online) {
    tour.AddStep("walk", [&](const std::string& where) { return Walk(tour, world, where); });
    tour.AddStep("server", [&online](const std::string& wanted) { return SwitchServer(online, wanted); });
    tour.AddStep("die", Die);
    tour.AddStep("learn", Learn);
}

} // namespace game
