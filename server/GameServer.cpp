#include "server/GameServer.h"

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

HttpAnswer GameLogic::Answer(const std::string& body) {
    constexpr int badRequest = 400;
    const auto text = AESEncryptedMessageParser::DecryptWithDefaultKey(body);
    const auto request = text ? MessageText::Split(*text) : std::nullopt;
    if (!request) return {.status = badRequest};

    const MessageWithType reply = requests_.Answer(*request);
    const std::string replyText = std::to_string(int(reply.type)) + "|" + ToJson(reply.message);
    return {.body = AESEncryptedMessageParser::EncryptWithDefaultKey(replyText).value_or("")};
}

} // namespace server
