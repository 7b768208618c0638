#pragma once

#include "server/Requests.h"

namespace server {

/// What players get and can buy: the daily sign-in, the lucky wheel, the gamble store, system mail, and the
/// test store.
void AnswerGifts(Requests& requests, Store& store);

} // namespace server
