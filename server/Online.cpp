#include "server/Online.h"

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
        if (settings.Port == 0) problem_ = "The game's own server finds no free port on this machine";
    }
    NetSettings::Use(settings);
}

} // namespace server
