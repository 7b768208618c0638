#include "server/Services.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "game/net/NetSettings.h"
#include "game/net/TransportMessages.h"

namespace server {
namespace {

constexpr std::string_view kErrorLog = "Server/ErrorLog";
constexpr std::string_view kFeedback = "Server/Feedback";

ServerInfo ThisServer() {
    ServerInfo server;
    server.Name = "Varnholt";
    server.IP = NetSettings::Current().Host;
    server.Port = NetSettings::Current().Port;
    return server;
}

} // namespace

void AnswerServices(Requests& requests) {
    requests.OnAnybodys<CheckServerStatusReqMessage>([](const auto&) { return Result(ERR_OK); });
    requests.OnAnybodys<CheckUpdateReqMessage>([](const auto&) { return CheckUpdateResMessage(); });
    requests.OnAnybodys<CheckBulletinReqMessage>([](const auto&) { return CheckBulletinResMessage(); });
    requests.OnAnybodys<GetServerListReqMessage>([](const auto&) {
        GetServerListResMessage reply;
        reply.ServerList = {ThisServer()};
        return reply;
    });

    // Of the error logs the last one is kept.
    requests.OnAnybodys<UploadLogReqMessage>([](const auto& request) {
        const std::string text = Format("{0} {1}\n{2}", request.Channel, request.Version, request.Log);
        return Result(Files::Write(kErrorLog, text, Files::OwnerOnly) ? ERR_OK : ERR_DB_ERROR);
    });
    requests.OnAnybodys<SendFeedbackReqMessage>([](const auto& request) {
        if (!Files::Exists(kFeedback)) Files::Write(kFeedback, "", Files::OwnerOnly);
        const std::string text = Format("{0} {1}\n{2}\n\n", Clock::UnixTime(), request.Email, request.Content);
        return Result(Files::Append(kFeedback, text) ? ERR_OK : ERR_DB_ERROR);
    });

    requests.OnAnybodys<ByeReqMessage>([](const auto&) { return Result(ERR_OK); });
    requests.OnAnybodys<EchoReqMessage>([](const auto& request) {
        EchoResMessage reply;
        reply.Message = request.Message;
        return reply;
    });
    requests.OnAnybodys<HeartbeatReqMessage>([](const auto&) { return HeartbeatResMessage(); });
}

} // namespace server
