#include "server/Services.h"

#include "game/net/NetSettings.h"
#include "game/net/TransportMessages.h"

namespace server {
namespace {

// Anybody may send these, so only the latest are kept.
constexpr int kErrorLogsKept = 20;
constexpr int kFeedbackKept = 10'000;

ServerInfo ThisServer() {
    ServerInfo server;
    server.Name = "Varnholt";
    server.IP = NetSettings::Current().Host;
    server.Port = NetSettings::Current().Port;
    return server;
}

} // namespace

void AddServiceHandlers(Requests& requests, Store& store) {
    requests.OnPublic<CheckServerStatusReqMessage>([](const auto&) { return Result(ERR_OK); });
    requests.OnPublic<CheckUpdateReqMessage>([](const auto&) { return CheckUpdateResMessage(); });
    requests.OnPublic<CheckBulletinReqMessage>([](const auto&) { return CheckBulletinResMessage(); });
    requests.OnPublic<GetServerListReqMessage>([](const auto&) {
        GetServerListResMessage reply;
        reply.ServerList = {ThisServer()};
        return reply;
    });

    requests.OnPublic<UploadLogReqMessage>([&](const auto& request) {
        store.KeepReport("error log", Format("{0} {1}\n{2}", request.Channel, request.Version, request.Log),
                         kErrorLogsKept);
        return Result(ERR_OK);
    });
    requests.OnPublic<SendFeedbackReqMessage>([&](const auto& request) {
        store.KeepReport("feedback", Format("{0}\n{1}", request.Email, request.Content), kFeedbackKept);
        return Result(ERR_OK);
    });

    requests.OnPublic<ByeReqMessage>([](const auto&) { return Result(ERR_OK); });
    requests.OnPublic<EchoReqMessage>([](const auto& request) {
        EchoResMessage reply;
        reply.Message = request.Message;
        return reply;
    });
    requests.OnPublic<HeartbeatReqMessage>([](const auto&) { return HeartbeatResMessage(); });
}

} // namespace server
