/*
 * Pays out the rewards of a system mail. ClaimMail first checks the room, then has the server mark
 * the mail, and credits balance and bag last, so a refusal at either earlier step pays nothing.
 * CurrencyOf separates money from bag items for both the room check and the crediting.
 */
#include "game/social/SystemMail.h"

#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/Prices.h"
#include "game/items/Rewards.h"
#include "game/net/ServerReply.h"
#include "game/net/StoreMessages.h"

#include <algorithm>

namespace game {

// The ID is an index into the table: 0 to 2 give a currency, while -1 or 3 gives nothing and is
// handled as an item. Reordering the table changes what a mail pays.
std::optional<CurrencyType> CurrencyOf(const SystemRewardItem& reward) {
    constexpr CurrencyType kByID[] = {CurrencyType::CT_DIAMOND, CurrencyType::CT_COIN, CurrencyType::CT_HATERCOIN};
    if (reward.ID < 0 || reward.ID >= int(std::size(kByID))) return std::nullopt;
    return kByID[reward.ID];
}

static bool CheckRoom(const std::vector<SystemRewardItem>& rewards) {
    // An empty list passes here too, since all_of holds for it.
    if (std::ranges::all_of(rewards, [](const auto& reward) { return CurrencyOf(reward).has_value(); })) return true;
    long long cells = 0;
    for (const SystemRewardItem& reward : rewards) cells += CellsNeeded(reward.ID, reward.Num);
    return HasRoom(FindMissingRoom(cells), Format("{0}个", cells));
}

static void Credit(const SystemRewardItem& reward) {
    if (reward.Num <= 0) return;
    if (const auto currency = CurrencyOf(reward)) return AddBalance(*currency, reward.Num);
    Inventory().PutRewardBagItemsIntoBagWithCheck(GenerateBagItemDataWithID(reward.ID), reward.Num);
}

static bool IsGoneFromServer(const SysRewardMsg& mail) {
    GetSystemMessagesReqMessage request;
    request.UserID = GameProgressData::Instance()->UserID;
    const auto reply = AskServer<GetSystemMessagesResMessage>(request);
    // Without a reply the result is false, so a failed request doesn't pass for a mail that is
    // gone.
    return reply && std::ranges::count(reply->List, mail.MessageID, &NotificationData::ID) == 0;
}

bool ClaimMail(const SysRewardMsg& mail) {
    if (!CheckRoom(mail.Info->List)) return false;
    SetSystemMessageSentStatusReqMessage request;
    request.UserID = GameProgressData::Instance()->UserID;
    request.MessageID = mail.MessageID;
    if (!mail.claim->Send(request, [&] { return IsGoneFromServer(mail); })) return false;
    std::ranges::for_each(mail.Info->List, Credit);
    return true;
}

} // namespace game
