#pragma once

#include "engine/app/Tour.h"
#include "server/Online.h"

namespace game {

/// What tours can do that no player can:
///
///     server stop      the server goes away; "server start" brings it back
///     die 0 2          the roles in these slots have died
///     learn 40         experience, as after a fight
///     walk 7.5,12      straight to a place of the floor, x and z, by the joystick. It is enough to be
///                      stopped beside it.
void AddTourSteps(engine::Tour& tour, engine::World& world, server::Online& online);

} // namespace game
