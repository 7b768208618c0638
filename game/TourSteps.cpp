/*
 * Gives a tour two named steps, one that stops or restarts the server and one that kills roles in
 * the saved game. Each step returns an empty string on success and otherwise a message that says
 * what was wrong.
 */
#include "game/TourSteps.h"

#include "engine/base/Text.h"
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
        // Roles in earlier slots stay dead: "0 x" kills the one in slot 0 and then reports "x",
        // which was looked up as -1.
        if (!role) return "there is no role in slot \"" + slot + "\"";
        role->isAlive = false;
        role->curHP = 0;
    }
    return "";
}

void AddTourSteps(engine::Tour& tour, server::Online& online) {
    tour.AddStep("server", [&online](const std::string& wanted) { return SwitchServer(online, wanted); });
    tour.AddStep("die", Die);
}

} // namespace game
