#include "server/GameServer.h"

#include "engine/base/Crypto.h"
#include "engine/base/Log.h"
#include "game/net/Cipher.h"
#include "server/Accounts.h"
#include "server/DeadRoles.h"
#include "server/Gifts.h"
#include "server/Rankings.h"
#include "server/Services.h"

namespace server {

GameLogic::GameLogic() {
    AddServiceHandlers(requests_, store_);
    AddAccountHandlers(requests_, store_);
    AddDeadRoleHandlers(requests_, store_);
    AddRankingHandlers(requests_, store_);
    AddGiftHandlers(requests_, store_);
}

/// Whoever can tell a wrong padding from any other mistake, be it by the time that the answer takes, can find out the
/// key with one recorded message. So a text with a wrong padding is read like any other, and refused only then.
static std::optional<WholeRequest> Decipher(const std::string& body) {
    const auto cipher = FromBase64(body);
    const auto text = cipher
                          ? DecryptAesWithPadding(*cipher, KeyGenerator::GetDefaultKey(), KeyGenerator::GetDefaultIV())
                          : std::nullopt;
    if (!text) return std::nullopt;
    const std::size_t padding = AesPadding(*text);
    auto request = WholeRequest::Read(std::string_view(*text).substr(0, text->size() - padding));
    return padding > 0 ? std::move(request) : std::nullopt;
}

HttpAnswer GameLogic::Answer(const std::string& body) {
    const std::optional<WholeRequest> request = Decipher(body);
    if (!request) {
        constexpr int badRequest = 400;
        if (!hasWarned_.exchange(true))
            Log::Warning("A request can't be read. If a player's game finds no server, its QUILLFEN_CIPHER_KEY must be "
                         "the CipherKey in this server's settings");
        return {.status = badRequest};
    }
    const MessageWithType reply = requests_.Answer(*request);
    const std::string replyText = std::to_string(int(reply.type)) + "|" + ToJson(reply.message);
    return {.body = AESEncryptedMessageParser::EncryptWithDefaultKey(replyText).value_or("")};
}

} // namespace server
