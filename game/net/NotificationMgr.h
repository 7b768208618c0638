#pragma once

#include <string>
#include <vector>

namespace game {

/// The queue of notification texts for the player. They are shown oldest first, each until it is confirmed.
class NotificationMgr {
public:
    static NotificationMgr& Instance() {
        static NotificationMgr manager;
        return manager;
    }

    std::vector<std::string> Notifications;
};

} // namespace game
