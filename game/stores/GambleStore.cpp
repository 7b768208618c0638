/*
 * Asks the server for the game machine's stock and turns the reply into offers. Each entry has to
 * pass the price and equipment checks before its item is generated and purified. The caller gets a
 * stock with at least one offer and a valid re-roll price, or nothing.
 */
#include "game/stores/GambleStore.h"

#include "engine/base/Log.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/items/ItemFactory.h"
#include "game/net/ServerReply.h"
#include "game/net/StoreMessages.h"
#include "game/records/GameProgressData.h"

namespace game {

// Works on the raw numbers, since the later casts to CurrencyType would accept any value. An
// amount of 0 is valid.
static bool IsValidPrice(int currency, int amount) {
    return currency >= int(CurrencyType::CT_DIAMOND) && currency <= int(CurrencyType::CT_HATERCOIN) && amount >= 0;
}

static Offers ToOffers(const std::vector<GambleItemRespData>& items) {
    Offers offers;
    for (const GambleItemRespData& entry : items) {
        if (!IsValidPrice(entry.CrrncyType, entry.Price) || !Equipment_Equipment::Exists(entry.ID)) continue;
        const ItemPointer item = GenerateBagItemDataWithID(entry.ID);
        if (PurifyIfEquipment(item)) offers.push_back({item, CurrencyType(entry.CrrncyType), entry.Price});
    }
    return offers;
}

std::optional<GambleStock> RequestGambleData(bool isRefresh) {
    GetGambleDataReqMessage request;
    request.IsRefresh = isRefresh;
    request.UserID = GameProgressData::Instance()->UserID;
    const auto reply = AskServer<GetGambleDataResMessage>(request);
    if (!reply) {
        reply.LogFailure();
        return std::nullopt;
    }
    Offers offers = ToOffers(reply->Items);
    // A bad entry costs only its own offer, but a bad re-roll price discards the whole reply.
    if (offers.empty() || !IsValidPrice(reply->CrrncyType, reply->RefreshPrice)) {
        Log::Warning("The gamble store's reply has no usable offers or no valid re-roll price");
        return std::nullopt;
    }
    const Price refreshPrice{CurrencyType(reply->CrrncyType), reply->RefreshPrice};
    return GambleStock{std::move(offers), reply->TotalTimes, reply->LeftTimes, refreshPrice};
}

} // namespace game
