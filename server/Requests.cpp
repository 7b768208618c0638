/*
 * Turns the text of a request into a type and parsed JSON, then passes the JSON to the handler
 * registered for that type. Read returns nothing for malformed text, while Answer turns a missing
 * handler or an exception into an error reply. Handlers come back here for InTransaction, which
 * decides whether their changes are kept, and for FindSender, which ties a user to a device.
 */
#include "server/Requests.h"

#include "engine/base/Log.h"
#include "game/net/Secrets.h"
#include "server/Digests.h"

namespace server {

/// Only saves and logs may exceed 64 KB.
static bool IsTooLong(const WholeRequest& request) {
    using enum MsgType;
    constexpr std::size_t longest = 64 << 10;
    const bool canBeLong = request.type == MT_UPLOAD_SAVE_REQ || request.type == MT_UPDATE_ROLE_INFO_REQ ||
                           request.type == MT_UPLOAD_LOG_REQ;
    // A JSON text of exactly 65,536 bytes still passes.
    return !canBeLong && request.length > longest;
}

static bool IsUtf8(std::string_view text) {
    constexpr char32_t replacement = 0xFFFD;
    for (std::size_t at = 0; at < text.size();) {
        if (static_cast<unsigned char>(text[at]) < 0x80) {
            ++at;
            continue;
        }
        const std::size_t start = at;
        // An invalid byte decodes as U+FFFD and advances by one byte; a real U+FFFD is three bytes long.
        if (NextCharacter(text, at) == replacement && at == start + 1) return false;
    }
    return true;
}

std::optional<WholeRequest> WholeRequest::Read(std::string_view text) {
    const auto parts = IsUtf8(text) ? MessageText::Split(text) : std::nullopt;
    if (!parts) return std::nullopt;
    try {
        return WholeRequest{parts->type, ParseJson(parts->json), parts->json.size()};
    } catch (const JsonError&) {
        return std::nullopt;
    }
}

MessageWithType Requests::Answer(const WholeRequest& request) const {
    if (IsTooLong(request)) return Result(ERR_DB_ERROR, "The request is too long");
    const auto handler = handlers_.find(request.type);
    if (handler == handlers_.end()) return Result(ERR_DB_ERROR, "There is no request " + EnumName(request.type));
    try {
        return handler->second(*request.json);
    } catch (const JsonError& error) {
        // The message goes both to the log and back to the client, so it passes through
        // HideSecrets before either.
        const std::string problem = HideSecrets(error.what());
        Log::Warning("The server refuses a broken {0}: {1}", EnumName(request.type), problem);
        return Result(ERR_DB_ERROR, "The request is broken: " + problem);
    } catch (const std::exception& error) {
        Log::Warning("The server fails at {0}: {1}", EnumName(request.type), std::string_view(error.what()));
        // The client learns only whether the store itself has a problem; the exception's text
        // stays in the log.
        return Result(store_.Problem().empty() ? ERR_DB_ERROR : ERR_SERVER_STOPPED, "The server can't keep this");
    }
}

MessageWithType Requests::InTransaction(const std::function<MessageWithType()>& answer) {
    MessageWithType reply;
    store_.Transact([&] {
        reply = answer();
        const auto* result = reply.As<BaseResMessage>();
        // True commits. A reply that isn't a BaseResMessage has no error code and counts as a
        // success.
        return !result || result->ErrorCode == ERR_OK;
    });
    return reply;
}

std::optional<Account> Requests::FindSender(int userID, const std::string& deviceID) const {
    // Without this check, all clients that send no device ID would share one digest.
    return deviceID.empty() ? std::nullopt : store_.FindSignedIn(userID, Digest(deviceID));
}

} // namespace server
