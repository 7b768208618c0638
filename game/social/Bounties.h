#pragma once

#include "game/net/HaterMessages.h"
#include "game/net/ServerReply.h"

// The requests about bounties. The server keeps all their state: an accepted bounty is stored nowhere on the device,
// and comes back as a hater when the player reaches its floor. The lists of these replies hold no null.

namespace game {

/// Asks for the bounties that are offered to the current role, and whether the player has accepted one already.
ServerReply<GetHaterTaskListResMessage> FetchOpenBounties();
ServerReply<GetRewardHaterTaskResMessage> FetchAcceptedBounties();
ReplyStatus AcceptBounty(int taskID);

} // namespace game
