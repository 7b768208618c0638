#pragma once

#include "server/Requests.h"

namespace server {

/// Signing in and registering, the name, and the saved game.
void AnswerAccounts(Requests& requests, Store& store);

} // namespace server
