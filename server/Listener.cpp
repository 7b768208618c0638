#include "server/Listener.h"

#include <httplib.h>

#include <future>
#include <list>
#include <thread>

namespace server {
namespace {

constexpr const char* kPath = "/GrimselWebApi/Apps/GameLogic/index.php";
/// About four times the largest saved game, ciphered. It counts the bytes after unchunking and decompressing.
constexpr std::size_t kLongestBody = 2 << 20;
constexpr std::size_t kMostConnections = 256;
/// The game itself gives a request up after two seconds.
constexpr std::chrono::seconds kPatience(3);

/// Gives each connection a thread of its own, so that a slow client holds up nobody else.
class ThreadPerConnection final : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> serve) override {
        ForgetFinished();
        while (running_.size() >= kMostConnections) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            ForgetFinished();
        }
        running_.push_back(std::async(std::launch::async, std::move(serve)));
    }

    /// Destroying a future waits for its thread.
    void shutdown() override { running_.clear(); }

private:
    void ForgetFinished() {
        running_.remove_if(
            [](const auto& each) { return each.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    }

    std::list<std::future<void>> running_;
};

/// Refuses all other requests before the library reads their bodies, which it would do without a limit.
httplib::Server::HandlerResponse RefuseOthers(const httplib::Request& request, httplib::Response& response) {
    using enum httplib::Server::HandlerResponse;
    if (request.method == "POST" && request.path == kPath && !request.is_multipart_form_data()) return Unhandled;
    response.status = 404;
    return Handled;
}

/// Returns nothing if the body is too long, comes too slowly or breaks off.
std::optional<std::string> ReadBody(const httplib::ContentReader& read) {
    const auto deadline = std::chrono::steady_clock::now() + kPatience;
    std::string body;
    const bool isWhole = read([&](const char* bytes, std::size_t count) {
        body.append(bytes, count);
        return body.size() <= kLongestBody && std::chrono::steady_clock::now() < deadline;
    });
    return isWhole ? std::optional(std::move(body)) : std::nullopt;
}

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
    http.new_task_queue = [] { return new ThreadPerConnection; };
    http.set_tcp_nodelay(true);
    http.set_keep_alive_max_count(1);
    http.set_keep_alive_timeout(kPatience.count());
    http.set_read_timeout(kPatience);
    http.set_write_timeout(kPatience);
    http.set_pre_routing_handler(RefuseOthers);
    // The library would share the port with any other program that asks for it. A saved game comes in one go.
    http.set_socket_options([](socket_t socket) {
        const int yes = 1, savedGame = 1 << 20;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        setsockopt(socket, SOL_SOCKET, SO_RCVBUF, &savedGame, sizeof savedGame);
    });
    // Some clients send everything as a form, and those the library would only take up to 8 KB.
    http.Post(kPath, [answer = std::move(answer)](const httplib::Request&, httplib::Response& response,
                                                  const httplib::ContentReader& read) {
        constexpr int tooLarge = 413;
        const std::optional<std::string> body = ReadBody(read);
        Send(body ? answer(*body) : HttpAnswer{.status = tooLarge}, response);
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
