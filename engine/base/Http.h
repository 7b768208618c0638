#pragma once

#include <functional>
#include <memory>
#include <string>

// Requests to web servers, http and https only. Redirects are not followed, and a reply beyond the size
// limit is an error.

namespace engine {

struct HttpReply {
    /// False when the time ran out; then the error is "Timeout".
    bool done = false;
    /// 0 without a reply.
    long status = 0;
    /// Empty on success. A status of 300 and up is an error, even with a body.
    std::string error;
    std::string body;
};

/// A non-blocking request. It makes progress whenever Ready is called, and is cancelled when this object is destroyed.
class HttpRequest {
public:
    static constexpr std::size_t kLargestReply = 32 << 20;

    /// The time-out covers the whole exchange.
    static HttpRequest Get(const std::string& address, double timeoutSeconds);
    static HttpRequest Post(const std::string& address, std::string body, double timeoutSeconds);

    HttpRequest(HttpRequest&&) noexcept;
    HttpRequest& operator=(HttpRequest&&) noexcept;
    ~HttpRequest();

    /// Returns whether the request has finished, successfully or not.
    bool Ready();
    const HttpReply& Reply() const;

    /// Blocks until the request has finished, and calls `meanwhile` after each tenth of a second in which nothing
    /// arrives.
    HttpReply Wait(const std::function<void()>& meanwhile = {});

private:
    struct Exchange;

    explicit HttpRequest(std::unique_ptr<Exchange> exchange);

    std::unique_ptr<Exchange> exchange_;
};

} // namespace engine
