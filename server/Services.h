#pragma once

#include "server/Requests.h"

namespace server {

/// Adds the handlers for the server's status, updates, bulletins, logs, feedback and heartbeats.
void AddServiceHandlers(Requests& requests, Store& store);

} // namespace server
