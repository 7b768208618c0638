#pragma once

#include <string>
#include <vector>

namespace game {

/// Texts that wait for the player. The application shows them one at a time, the oldest first.
struct NotificationMgr {
    std::vector<std::string> Notifications;

    static NotificationMgr& Instance() {
        static NotificationMgr manager;
        return manager;
    }
};

} // namespace game
