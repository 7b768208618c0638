#pragma once

#include "server/Requests.h"

namespace server {

/// The dead roles of all players: publishing and meeting them, their bounties, and how fights with them end.
void AnswerDeadRoles(Requests& requests, Store& store);

} // namespace server
