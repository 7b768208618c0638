#pragma once

#include "server/Store.h"

namespace server {

/// Fills a new server with twenty invented players, so that the first real one doesn't find it empty. They appear in
/// the rankings, and each has a dead role, every second one with a bounty.
void InventPlayers(Store& store);

} // namespace server
