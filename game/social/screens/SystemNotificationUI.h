#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"
#include "game/records/Notifications.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// A reward that came by system mail.
struct SysRewardMsg {
    int MessageID = 0;
    std::string Message;
    std::shared_ptr<SysRewardNotificationInfo> Info;
};

class SystemNotificationUI final : public Component {
public:
    void LoadData(const std::vector<SysRewardMsg>&) { NotBuiltYet(); }
    void Show(bool) { NotBuiltYet(); }

    FIELDS(SystemNotificationUI)
};

} // namespace game
