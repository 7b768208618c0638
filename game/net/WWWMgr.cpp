/*
 * Posts one request at a time and keeps its outcome in a single static Transport, which the
 * accessors read. SendRequest stores the request, clears the previous outcome and calls Exchange,
 * which encodes and encrypts, posts, then decrypts and decodes. The first step that fails leaves
 * its text in `error` and ends the exchange; a success leaves a reply and no error. The URL and
 * the parser have to be set first, since without a parser every request fails before it is posted.
 */
#include "game/net/WWWMgr.h"

#include "engine/base/Http.h"
#include "engine/base/Log.h"
#include "game/designdata/Localization.h"
#include "game/net/MessageProcessor.h"

namespace game {
namespace {

struct Transport {
    std::string url;
    std::shared_ptr<IMessageParser> parser;
    std::function<void()> meanwhile;
    // Starts as an empty text rather than as nothing, so that a caller who asks before the first
    // request doesn't take the state for a success.
    std::optional<std::string> error = "";
    std::optional<MessageWithType> lastRequest, reply;
    bool wasUnreadable = false;

    void Fail(std::string text) { error = std::move(text); }
    void Exchange(const MessageWithType& request);
    void WarnOfWrongKey(const HttpReply& answer);
};

Transport& TheTransport() {
    static Transport transport;
    return transport;
}

/// The server answers 400, without a text, to whatever it can't decipher. Start-up repeats its request in every frame,
/// so only the first of such answers is logged.
void Transport::WarnOfWrongKey(const HttpReply& answer) {
    constexpr long badRequest = 400;
    const bool isUnreadable = answer.status == badRequest && answer.body.empty();
    // The exchange stores the new state and returns the old one. Of four answers, unreadable,
    // unreadable, normal, unreadable, the first and the last are logged, because the normal one
    // rearms the warning.
    if (std::exchange(wasUnreadable, isUnreadable) || !isUnreadable) return;
    Log::Warning("The server at {0} can't read this game's requests. QUILLFEN_CIPHER_KEY must be the CipherKey in that "
                 "server's settings",
                 url);
}

void Transport::Exchange(const MessageWithType& request) {
    const auto text = MessageProcessor::MessageToBytes(request);
    auto body = text && parser ? parser->ProcessBeforeSend(*text) : std::nullopt;
    if (!body) return Fail("The request can't be written");

    const HttpReply answer = HttpRequest::Post(url, std::move(*body), WWWMgr::timeoutSeconds).Wait(meanwhile);
    // Has to run before the error check, which chooses its text by the flag that this call
    // updates.
    WarnOfWrongKey(answer);
    if (!answer.error.empty()) {
        Log::Info("The request to {0} failed: {1}", url, answer.error);
        if (wasUnreadable) return Fail(LocalizationMgr::Get("TEXT_WRONGCIPHERKEY"));
        // Callers show the error to the player, for whom the HTTP client's English is no help.
        return Fail(answer.done ? Localization::TEXT_CHECKNETWORK() : answer.error);
    }
    Log::Write(LogLevel::Log, answer.body);

    const auto bytes = parser->ProcessAfterReceive(answer.body);
    if (!bytes) return Fail("ProcessAfterReceive Failed!");
    reply = MessageProcessor::BytesToMessage(*bytes);
    if (!reply) return Fail("The reply is no message");
}

} // namespace

void WWWMgr::SetURL(std::string url) {
    TheTransport().url = std::move(url);
}
const std::string& WWWMgr::URL() {
    return TheTransport().url;
}
void WWWMgr::SetMsgParser(std::shared_ptr<IMessageParser> parser) {
    TheTransport().parser = std::move(parser);
}

void WWWMgr::SetWaitCallback(std::function<void()> meanwhile) {
    TheTransport().meanwhile = std::move(meanwhile);
}

void WWWMgr::SendRequest(const MessageWithType& request) {
    TheTransport().lastRequest = request;
    // Exchange sets an error but doesn't clear one, so without this an old error would outlast a
    // later success. Resetting the reply also invalidates the pointer that ResMsg returned for the
    // previous one.
    TheTransport().error.reset();
    TheTransport().reply.reset();
    TheTransport().Exchange(request);
}

const MessageWithType* WWWMgr::ReqMsg() {
    const auto& request = TheTransport().lastRequest;
    return request ? &*request : nullptr;
}
const std::optional<std::string>& WWWMgr::ErrMsg() {
    return TheTransport().error;
}
const MessageWithType* WWWMgr::ResMsg() {
    const auto& reply = TheTransport().reply;
    return reply ? &*reply : nullptr;
}

} // namespace game
