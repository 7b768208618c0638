#pragma once

#include "server/Requests.h"

namespace server {

/// Adds the handlers for the daily sign-in, the lucky wheel, the gamble store, system mail and the test store.
void AddGiftHandlers(Requests& requests, Store& store);

} // namespace server
