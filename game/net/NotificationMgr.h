#pragma once

#include <string>
#include <vector>

namespace game {

/// Texts that wait for the player, the oldest first. They are shown one by one, each until it is confirmed.
class NotificationMgr {
public:
    static NotificationMgr& Instance() {
        static NotificationMgr manager;
        return manager;
    }

    std::vector<std::string> Notifications;
};

} // namespace game
