/*
 * Tests the HTTP client against a tiny server on the loopback address, run by a thread of the test
 * itself. Each server picks a free port, takes one connection, collects the request and sends a
 * prepared reply, or stays silent to provoke a timeout. The tests then compare what was sent, what
 * came back and how failures are reported. Since a server answers once, every request that should
 * succeed needs a fresh one.
 */
#include "engine/base/Http.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

using namespace engine;

namespace {

/// Accepts one connection and answers it with a fixed text, or not at all.
class OneReplyServer {
public:
    // The port is left at 0, so the system chooses a free one and getsockname tells which. The
    // thread starts last, because it needs the listening socket.
    explicit OneReplyServer(std::string reply) : reply_(std::move(reply)) {
        socket_ = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
        listen(socket_, 1);
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/index.php";
        thread_ = std::thread([this] { Serve(); });
    }
    ~OneReplyServer() {
        // Wakes the thread if it still waits in accept, as when no client ever came. Without this
        // the join could hang. The socket is closed only after the thread has stopped using it.
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }

    std::string url;
    std::string request;

private:
    void Serve() {
        const int connection = accept(socket_, nullptr, nullptr);
        if (connection < 0) return;
        char buffer[4096];
        // HTTP lengths are not parsed. A POST in these tests ends its body with "END", and a GET
        // has no body, so seeing the method is enough.
        while (request.find("END") == std::string::npos && request.find("GET") == std::string::npos) {
            const ssize_t got = read(connection, buffer, sizeof buffer);
            if (got <= 0) break;
            request.append(buffer, got);
        }
        // An empty reply keeps the connection open until the client gives up. When sending,
        // MSG_NOSIGNAL stops a client that hung up early from ending the test process with
        // SIGPIPE.
        if (reply_.empty())
            while (read(connection, buffer, sizeof buffer) > 0) {
            }
        else
            send(connection, reply_.data(), reply_.size(), MSG_NOSIGNAL);
        close(connection);
    }

    std::string reply_;
    int socket_;
    std::thread thread_;
};

// Extra header text must bring its own line end. The length tells the client where the body stops.
std::string ReplyText(const std::string& status, const std::string& body, const std::string& header = "") {
    return "HTTP/1.1 " + status + "\r\n" + header + "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" +
           body;
}

} // namespace

TEST(Http, APostBringsItsBodyAndTheReply) {
    // 2 MiB, far more than one read of 4096 bytes, so the body must arrive in many pieces.
    std::string sent(2 << 20, 'x');
    sent += "END";
    HttpReply reply;
    std::string request;
    {
        OneReplyServer server(ReplyText("200 OK", "answer"));
        reply = HttpRequest::Post(server.url, sent, 5).Wait();
        // The server replies only after it stopped reading, so the text no longer changes once
        // Wait has returned the answer.
        request = server.request;
    }
    EXPECT_TRUE(reply.done);
    EXPECT_EQ(reply.error, "");
    EXPECT_EQ(reply.body, "answer");
    EXPECT_THAT(request, testing::StartsWith("POST /index.php HTTP/1.1\r\n"));
    EXPECT_TRUE(request.ends_with("\r\n\r\n" + sent));
}

TEST(Http, FailuresHaveAnErrorText) {
    struct {
        std::string reply;
        double timeout;
        bool done;
        const char* error;
    } const cases[] = {
        {ReplyText("404 Not Found", "a page"), 5, true, "HTTP status 404"},
        {ReplyText("302 Found", "", "Location: http://127.0.0.1:1/\r\n"), 5, true, "HTTP status 302"},
        {ReplyText("200 OK", std::string(HttpRequest::kLargestReply + 1, 'x')), 5, true, "The reply is too long"},
        {"", 0.1, false, "Timeout"},
        {"", 0, false, "Timeout"},
    };
    // A reply that came but is unusable counts as done, while a timeout does not. The redirect
    // points to a port where a connection would fail, so the text "HTTP status 302" shows that it
    // was not followed.
    for (const auto& [answer, timeout, done, error] : cases) {
        OneReplyServer server(answer);
        const HttpReply reply = HttpRequest::Post(server.url, "END", timeout).Wait();
        EXPECT_EQ(reply.done, done) << error;
        EXPECT_EQ(reply.error, error);
    }
    // These fail without any reply, yet count as done because nothing is left to wait for.
    for (const char* address : {"http://127.0.0.1:1/", "file:///etc/passwd", "", "nonsense:"}) {
        const HttpReply reply = HttpRequest::Get(address, 5).Wait();
        EXPECT_TRUE(reply.done && !reply.error.empty() && reply.body.empty()) << address;
    }
}

TEST(Http, ARequestCanRunInTheBackground) {
    OneReplyServer server(ReplyText("200 OK", "picture"));
    HttpRequest request = HttpRequest::Get(server.url, 5);
    while (!request.Ready()) std::this_thread::yield();
    EXPECT_EQ(request.Reply().body, "picture");
    // The result is dropped without waiting, which must neither hang nor crash.
    HttpRequest::Get("http://127.0.0.1:1/", 5);
}

TEST(Http, OnlyOtherMachinesAreReachedThroughTheProxy) {
    OneReplyServer proxy(ReplyText("200 OK", "through the proxy")), local(ReplyText("200 OK", "direct"));
    setenv("http_proxy", proxy.url.c_str(), 1);
    // Had this gone through the proxy, its single reply would be used up and the next request
    // would fail.
    EXPECT_EQ(HttpRequest::Get(local.url, 5).Wait().body, "direct");
    // Names under ".invalid" never resolve, so only the proxy can have answered.
    EXPECT_EQ(HttpRequest::Get("http://varnholt.invalid/", 5).Wait().body, "through the proxy");
    unsetenv("http_proxy");
}
