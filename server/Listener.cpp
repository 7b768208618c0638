#include "server/Listener.h"

#include <httplib.h>

#include <future>
#include <list>
#include <poll.h>
#include <set>
#include <thread>

namespace server {
namespace {

constexpr const char* kPath = "/GrimselWebApi/Apps/GameLogic/index.php";
/// About four times the largest saved game, ciphered. It counts the bytes after unchunking and decompressing.
constexpr std::size_t kLongestBody = 2 << 20;
/// For the request line and all headers together.
constexpr std::size_t kLongestHead = 4 << 10;
constexpr std::size_t kMostConnections = 256;
/// Keeps one machine from occupying all connections.
constexpr std::size_t kMostConnectionsPerAddress = 32;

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

/// A client's socket with limits on time and bytes. The library's own stream only limits the pause between two bytes,
/// and buffers a header or a chunk's size line of any length.
class LimitedStream final : public httplib::Stream {
public:
    LimitedStream(socket_t socket, std::chrono::seconds patience) : socket_(socket), patience_(patience) {}

    /// How many more bytes may be read.
    std::size_t bytesLeft = kLongestHead;

    bool is_readable() const override { return !unread_.empty() || WaitFor(POLLIN, readDeadline_); }
    bool is_writable() const override { return WaitFor(POLLOUT, writeDeadline_.value_or(Clock::now() + patience_)); }

    ssize_t read(char* bytes, std::size_t count) override {
        if (bytesLeft == 0 || !is_readable()) return -1;
        if (unread_.empty()) {
            const ssize_t received = recv(socket_, buffer_.data(), buffer_.size(), MSG_DONTWAIT);
            if (received <= 0) return received;
            unread_ = {buffer_.data(), std::size_t(received)};
        }
        const std::size_t copied = unread_.copy(bytes, std::min(count, bytesLeft));
        unread_.remove_prefix(copied);
        bytesLeft -= copied;
        return ssize_t(copied);
    }

    ssize_t write(const char* bytes, std::size_t count) override {
        if (!writeDeadline_) writeDeadline_ = Clock::now() + patience_;
        return is_writable() ? send(socket_, bytes, count, MSG_DONTWAIT | MSG_NOSIGNAL) : -1;
    }

    // No handler looks at addresses.
    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return socket_; }

private:
    using Clock = std::chrono::steady_clock;

    bool WaitFor(short event, Clock::time_point deadline) const {
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(deadline - Clock::now()).count();
        pollfd waiting{socket_, event, 0};
        return left > 0 && poll(&waiting, 1, int(left)) > 0;
    }

    const socket_t socket_;
    const std::chrono::seconds patience_;
    const Clock::time_point readDeadline_ = Clock::now() + patience_;
    std::optional<Clock::time_point> writeDeadline_;
    std::array<char, 16 << 10> buffer_;
    std::string_view unread_;
};

std::string AddressOfPeer(socket_t socket) {
    sockaddr_storage peer{};
    socklen_t size = sizeof peer;
    char address[NI_MAXHOST] = "";
    if (getpeername(socket, reinterpret_cast<sockaddr*>(&peer), &size) == 0)
        getnameinfo(reinterpret_cast<sockaddr*>(&peer), size, address, sizeof address, nullptr, 0, NI_NUMERICHOST);
    return address;
}

/// Serves one request for each connection, within the limits above.
class LimitedServer final : public httplib::Server {
public:
    /// The library queues five new connections; the sixth of a burst would have to try again a second later.
    void WidenBacklog() { ::listen(svr_sock_, SOMAXCONN); }

private:
    bool process_and_close_socket(socket_t socket) override {
        const std::string address = AddressOfPeer(socket);
        std::unique_lock lock(mutex_);
        if (addresses_.count(address) < kMostConnectionsPerAddress) {
            const auto entry = addresses_.insert(address);
            lock.unlock();
            Serve(socket);
            lock.lock();
            addresses_.erase(entry);
        }
        shutdown(socket, SHUT_RDWR);
        close(socket);
        return true;
    }

    void Serve(socket_t socket) {
        LimitedStream stream(socket, std::chrono::seconds(read_timeout_sec_));
        const auto afterHead = [&](httplib::Request& request) {
            // Chunks take more bytes than they carry.
            stream.bytesLeft = 2 * kLongestBody;
            // The library would build one copy of the reply for each range.
            request.ranges.clear();
        };
        bool clientCloses = false;
        process_request(stream, true, clientCloses, afterHead);
    }

    std::mutex mutex_;
    /// One entry for each connection that is being served.
    std::multiset<std::string> addresses_;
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
    std::string body;
    const bool isWhole = read([&](const char* bytes, std::size_t count) {
        body.append(bytes, count);
        return body.size() <= kLongestBody;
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
    LimitedServer http;
    std::thread thread;
};

Listener::Listener(const std::string& address, int port, Answer answer, std::chrono::seconds patience)
    : connections_(new Connections) {
    LimitedServer& http = connections_->http;
    http.set_read_timeout(patience);
    http.new_task_queue = [] { return new ThreadPerConnection; };
    http.set_tcp_nodelay(true);
    http.set_pre_routing_handler(RefuseOthers);
    // Replaces the library's SO_REUSEPORT, which would share the port with any other program that asks for it. The
    // receive buffer holds a whole saved game.
    http.set_socket_options([](socket_t socket) {
        const int yes = 1, savedGame = 1 << 20;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        setsockopt(socket, SOL_SOCKET, SO_RCVBUF, &savedGame, sizeof savedGame);
    });
    // A content reader is used because some clients send everything as a form, which the library would limit to 8 KB.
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
    http.WidenBacklog();
    connections_->thread = std::thread([&http] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
}

Listener::~Listener() {
    connections_->http.stop();
    if (connections_->thread.joinable()) connections_->thread.join();
}

} // namespace server
