#include "server/Requests.h"

#include "engine/base/Log.h"
#include "game/net/Secrets.h"
#include "server/Digests.h"

#include <algorithm>

namespace server {

/// Saved games and logs are long; nothing else is.
static bool IsTooLong(const MessageText& request) {
    using enum MsgType;
    constexpr std::size_t longest = 64 << 10;
    const bool canBeLong = request.type == MT_UPLOAD_SAVE_REQ || request.type == MT_UPDATE_ROLE_INFO_REQ ||
                           request.type == MT_UPLOAD_LOG_REQ;
    return !canBeLong && request.json.size() > longest;
}

MessageWithType Requests::Answer(const MessageText& request) const {
    if (IsTooLong(request)) return Result(ERR_DB_ERROR, "The request is too long");
    const auto handler = handlers_.find(request.type);
    if (handler == handlers_.end()) return Result(ERR_DB_ERROR, "There is no request " + EnumName(request.type));
    try {
        return handler->second(request.json);
    } catch (const JsonError& error) {
        const std::string problem = HideSecrets(error.what());
        Log::Warning("The server refuses a broken {0}: {1}", EnumName(request.type), problem);
        return Result(ERR_DB_ERROR, "The request is broken: " + problem);
    }
}

Account* Requests::FindSender(int userID, const std::string& deviceID) const {
    if (deviceID.empty()) return nullptr;
    const std::string digest = Digest(deviceID);
    Account* sender = nullptr;
    int latest = 0;
    for (auto& [id, account] : store_.Accounts()) {
        if (userID > 0 && id != userID) continue;
        const auto device = std::ranges::find(account.Devices, digest, &KnownDevice::ID);
        if (device == account.Devices.end() || device->LastSignIn <= latest) continue;
        sender = &account;
        latest = device->LastSignIn;
    }
    return sender;
}

} // namespace server
