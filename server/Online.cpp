/*
 * Settles which host the game talks to: a problem in the settings ends the setup before a server
 * starts, and an empty host becomes this process's loopback address.
 */
#include "server/Online.h"

#include "game/designdata/Localization.h"

namespace server {

Online::Online() {
    NetSettings settings = NetSettings::Read();
    problem_ = settings.problem;
    if (!problem_.empty()) return;

    if (settings.Host.empty()) {
        ownServer_.emplace();
        settings.Scheme = "http";
        settings.Host = "127.0.0.1";
        settings.Port = ownServer_->Port();
        if (settings.Port == 0) problem_ = LocalizationMgr::Get("TEXT_NOFREEPORT");
    }
    NetSettings::Use(settings);
}

} // namespace server
