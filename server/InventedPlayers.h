#pragma once

#include "server/Store.h"

namespace server {

/// Fills a new server with twenty players that nobody plays. They stand in the rankings, and each has left
/// a dead role behind, every other one with a bounty. So nobody starts in an empty house.
void InventPlayers(Store& store);

} // namespace server
