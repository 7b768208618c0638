#pragma once

#include "server/Requests.h"

namespace server {

/// Whether the server is open, updates, bulletins, logs and feedback, and what keeps a connection alive.
void AnswerServices(Requests& requests, Store& store);

} // namespace server
