#pragma once

#include "server/Requests.h"

namespace server {

/// Adds the handlers for signing in, registering, naming the account and uploading the saved game.
void AddAccountHandlers(Requests& requests, Store& store);

} // namespace server
