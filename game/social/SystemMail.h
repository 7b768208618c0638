#pragma once

#include "game/net/OneTimeClaim.h"
#include "game/records/Notifications.h"
#include "game/records/Stores.h"

#include <optional>

// Gifts that the server sends by system mail. Claiming one marks it as delivered on the server, after which it is
// never sent again, so the room for its items is checked first.

namespace game {

struct SysRewardMsg {
    int MessageID = 0;
    std::string Message;
    std::shared_ptr<SysRewardNotificationInfo> Info;
    /// Shared by the copies of the message.
    std::shared_ptr<OneTimeClaim> claim = std::make_shared<OneTimeClaim>();
};

/// Returns the currency that a reward of the mail stands for, or nothing for an item.
std::optional<CurrencyType> CurrencyOf(const SystemRewardItem& reward);

/// Checks the room, tells the server and credits the rewards; the caller must save at once. On false nothing has
/// changed, and the player has been shown a tip.
[[nodiscard]] bool ClaimMail(const SysRewardMsg& mail);

} // namespace game
