/*
 * Turns the server's ranking into figures in the hall. UpdateTopPlayers drops players without a
 * look and sorts the rest; CreateStatues depends on both, as it reads the look without a check and
 * fills the stands in list order.
 */
#include "game/exploration/scene/floor/Statues.h"

#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/exploration/scene/Dress.h"
#include "game/net/RankingMessages.h"
#include "game/net/ServerReply.h"
#include "game/records/Bags.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/PlayerText.h"
#include "game/social/scene/ExhibitionRoleBehavior.h"

#include <algorithm>

namespace game {

// In order of rank. The length also sets how many players are requested.
static constexpr const char* kStands[] = {"FirstPeoplePos", "SecondPeoplePos", "ThirdPeoplePos"};
/// The z of every statue; a stand gives only x and y.
static constexpr float kBackOfHall = 7.5f;

void UpdateTopPlayers(std::vector<TopPlayerDataItem>& players) {
    GetTopPlayerDataReqMessage request;
    request.Num = int(std::size(kStands));
    const auto top = AskServer<GetTopPlayerDataResMessage>(request);
    if (!top) return;
    players = top->List;
    // No replacement is fetched: if one of three is dropped, the other two move up to the first
    // two stands.
    if (std::erase_if(players, [](const TopPlayerDataItem& player) { return !player.avatarData; }) > 0)
        Log::Warning("Left out top players without a look");
    // Players of equal power keep the order in which the server sent them.
    std::ranges::stable_sort(players, std::greater(), &TopPlayerDataItem::BattlePower);
}

void CreateStatues(const std::vector<TopPlayerDataItem>& players, Object& parent) {
    if (players.empty()) return;
    const auto blueprint =
        Resources::Load<Template>(Path_Blueprint_Character_ExhibitionRole + std::string("ExhibitionRole"));
    if (!blueprint) return;
    World& world = World::Current();
    for (std::size_t i = 0; i < std::min(players.size(), std::size(kStands)); ++i) {
        const Object* stand = world.Find(kStands[i]);
        // A stand that the scene lacks leaves out its player; the others keep their own stands.
        if (!stand) continue;
        const TopPlayerDataItem& player = players[i];
        const glm::vec3 place = stand->Place().Position();
        Object& statue =
            world.Instance(blueprint->Root(), {place.x, place.y, kBackOfHall}, glm::quat(1, 0, 0, 0), &parent);
        statue.GetOrAdd<ExhibitionRoleBehavior>().Data = player;
        if (Label* name = statue.GetBelow<Label>()) name->text = ToPlainLine(player.Name.value_or(""), kLongestName);
        if (auto* figure = statue.GetBelow<AvatarControl>(true)) Dress(*figure, *player.avatarData, player.hat.get());
    }
}

} // namespace game
