#include "game/exploration/scene/floor/Statues.h"

#include "engine/base/Log.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/exploration/scene/Dress.h"
#include "game/net/RankingMessages.h"
#include "game/net/WWWMgr.h"
#include "game/records/Bags.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/PlayerText.h"
#include "game/social/scene/ExhibitionRoleBehavior.h"

#include <algorithm>

namespace game {

static constexpr const char* kStands[] = {"FirstPeoplePos", "SecondPeoplePos", "ThirdPeoplePos"};
/// Along the back wall, wherever the stands are.
static constexpr float kBackOfHall = 7.5f;

void UpdateTopPlayers(std::vector<TopPlayerDataItem>& players) {
    GetTopPlayerDataReqMessage request;
    request.Num = int(std::size(kStands));
    WWWMgr::SendRequest(request);
    const MessageWithType* reply = WWWMgr::ResMsg();
    const auto* top = reply ? reply->As<GetTopPlayerDataResMessage>() : nullptr;
    if (!top) return;
    players = top->List;
    if (std::erase_if(players, [](const TopPlayerDataItem& player) { return !player.avatarData; }) > 0)
        Log::Warning("Left out top players without a look");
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
        if (!stand) continue;
        const TopPlayerDataItem& player = players[i];
        const glm::vec3 place = stand->Place().Position();
        Object& statue =
            world.Instance(blueprint->Root(), {place.x, place.y, kBackOfHall}, glm::quat(1, 0, 0, 0), &parent);
        statue.GetOrAdd<ExhibitionRoleBehavior>().Data = player;
        if (Label* name = statue.GetBelow<Label>()) name->text = ToPlainLine(player.Name.value_or(""), kLongestName);
        const AvatarAttachmentAttributes& look = *player.avatarData;
        if (auto* figure = statue.GetBelow<AvatarControl>(true)) Dress(*figure, look, player.hat.get());
        if (AvatarControl* portrait = GlobalVariables::Instance().projectionAvatarControl)
            Dress(*portrait, look, player.hat.get());
    }
}

} // namespace game
