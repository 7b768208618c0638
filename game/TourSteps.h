#pragma once

#include "engine/app/Tour.h"
#include "server/Online.h"

namespace game {

/// What tours can do that no player can:
///
///     server stop      the server goes away; "server start" brings it back
///     die 0 2          the roles in these slots have died
void AddTourSteps(engine::Tour& tour, server::Online& online);

} // namespace game
