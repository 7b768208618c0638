#pragma once

#include "server/Requests.h"

namespace server {

/// Adds the handlers for dead roles: publishing and meeting them, their bounties, and the results of fights.
void AddDeadRoleHandlers(Requests& requests, Store& store);

} // namespace server
