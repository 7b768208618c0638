#include "server/Listener.h"

#include "engine/base/Text.h"

#include <httplib.h>

#include <thread>

namespace server {
namespace {

constexpr const char* kPath = "/GrimselWebApi/Apps/GameLogic/index.php";
constexpr std::size_t kLongestBody = 32 << 20;
constexpr std::size_t kThreads = 4;

void Send(HttpAnswer answer, httplib::Response& response) {
    constexpr const char* type = "text/plain";
    response.status = answer.status;
    if (!answer.breaksOff) return response.set_content(std::move(answer.body), type);
    const auto sendHalf = [body = answer.body](std::size_t, std::size_t, httplib::DataSink& sink) {
        sink.write(body.data(), body.size() / 2);
        return false;
    };
    response.set_content_provider(answer.body.size(), type, sendHalf);
}

} // namespace

struct Listener::Connections {
    httplib::Server http;
    std::thread thread;
};

Listener::Listener(const std::string& address, int port, Answer answer) : connections_(new Connections) {
    httplib::Server& http = connections_->http;
    http.new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
    http.set_tcp_nodelay(true);
    http.set_keep_alive_max_count(1);
    http.set_payload_max_length(kLongestBody);
    // The library would share the port with any other program that asks for it. A saved game comes in one go.
    http.set_socket_options([](socket_t socket) {
        const int yes = 1, savedGame = 1 << 20;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        setsockopt(socket, SOL_SOCKET, SO_RCVBUF, &savedGame, sizeof savedGame);
    });
    // Some clients send everything as a form, and those the library would only take up to 8 KB.
    http.Post(kPath, [answer = std::move(answer)](const httplib::Request& request, httplib::Response& response,
                                                  const httplib::ContentReader& read) {
        const auto length = engine::ParseNumber<std::size_t>(request.get_header_value("Content-Length"));
        std::string body;
        body.reserve(std::min(length.value_or(0), kLongestBody));
        read([&](const char* bytes, std::size_t count) {
            body.append(bytes, count);
            return true;
        });
        Send(answer(body), response);
    });

    if (port == 0)
        port_ = std::max(http.bind_to_any_port(address), 0);
    else if (http.bind_to_port(address, port))
        port_ = port;
    if (port_ == 0) return;
    connections_->thread = std::thread([&http] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
}

Listener::~Listener() {
    connections_->http.stop();
    if (connections_->thread.joinable()) connections_->thread.join();
}

} // namespace server
