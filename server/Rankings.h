#pragma once

#include "server/Requests.h"

namespace server {

/// Adds the handlers for the leaderboards and the best players.
void AddRankingHandlers(Requests& requests, Store& store);

} // namespace server
