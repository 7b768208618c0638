#pragma once

#include "game/stores/StoreOffers.h"

// The stock of the game machine. The server chooses the offers and counts the free re-rolls.

namespace game {

struct GambleStock {
    /// Purified equipment. Never empty.
    Offers offers;
    int TotalTimes = 0;
    /// Free re-rolls that are left.
    int LeftTimes = 0;
    /// What a re-roll costs after those.
    Price refreshPrice;
};

/// Asks the server for today's offers, or for other ones. Offers that are no equipment or have no valid price are
/// left out. Returns nothing if the request fails or no offer remains.
std::optional<GambleStock> RequestGambleData(bool isRefresh);

} // namespace game
