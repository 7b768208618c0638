#pragma once

#include "server/Requests.h"

namespace server {

/// The leaderboards, and the best players.
void AnswerRankings(Requests& requests, Store& store);

} // namespace server
