#include "server/Online.h"

#include "game/net/WWWMgr.h"

namespace server {

Online::Online() {
    NetSettings& settings = NetSettings::Current();
    settings = NetSettings::Read();
    if (!settings.problem.empty()) return;
    KeyGenerator::SetKey(settings.CipherKey);

    if (settings.Host.empty()) {
        ownServer_.emplace();
        settings.Scheme = "http";
        settings.Host = "127.0.0.1";
        settings.Port = ownServer_->Port();
        if (settings.Port == 0) settings.problem = "The game's own server finds no free port on this machine";
    }
    WWWMgr::SetMsgParser(std::make_shared<AESEncryptedMessageParser>());
    WWWMgr::SetURL(settings.AddressOf({settings.Host, settings.Port}));
}

} // namespace server
