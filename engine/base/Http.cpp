/*
 * Runs HTTP requests through libcurl without a thread of its own. Each HttpRequest owns an
 * Exchange, which holds one transfer and the multi handle that drives it without blocking. Get and
 * Post only set up and register the transfer; it moves on when Ready or Wait is called, so a
 * caller has to keep asking. Once libcurl reports the end, Finish fills in the reply's outcome.
 */
#include "engine/base/Http.h"

#include <curl/curl.h>

namespace engine {

// libcurl keeps pointers to this object, its error buffer and its body, so it must not move in
// memory. HttpRequest holds it by unique_ptr and can therefore be moved itself.
struct HttpRequest::Exchange {
    Exchange(const std::string& address, double timeoutSeconds);
    ~Exchange();
    Exchange(const Exchange&) = delete;
    Exchange& operator=(const Exchange&) = delete;

    void SetBody(std::string text);
    void Start() { curl_multi_add_handle(all, one); }
    void GetOn();

    CURLM* all;
    CURL* one;
    curl_slist* headers = nullptr;
    char problem[CURL_ERROR_SIZE] = "";
    std::string body;
    bool ready = false;
    HttpReply reply;

private:
    void Finish(CURLcode result);
    static std::size_t Take(const char* bytes, std::size_t, std::size_t count, void* exchange);
};

/// Returns whether the address is on this machine, which a proxy would look for on its own.
static bool IsLoopback(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    char* part = nullptr;
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return false;
    if (curl_url_get(url.get(), CURLUPART_HOST, &part, 0) != CURLUE_OK) return false;
    const std::unique_ptr<char, decltype(&curl_free)> owned(part, curl_free);
    const std::string_view host = part;
    return host == "localhost" || host == "[::1]" || host.starts_with("127.");
}

HttpRequest::Exchange::Exchange(const std::string& address, double timeoutSeconds) {
    // The static makes the global set-up run once, at the first request, even if several threads
    // get here together.
    [[maybe_unused]] static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    all = curl_multi_init();
    one = curl_easy_init();
    // libcurl takes 0 for no limit, so the time-out is at least 1 ms.
    const long milliseconds = static_cast<long>(timeoutSeconds * 1000);
    // For example, 0.0004 seconds become 0.4, are cut to 0 and end up as 1.
    curl_easy_setopt(one, CURLOPT_TIMEOUT_MS, milliseconds > 0 ? milliseconds : 1);
    curl_easy_setopt(one, CURLOPT_URL, address.c_str());
    curl_easy_setopt(one, CURLOPT_PROTOCOLS_STR, "http,https");
    // A redirect isn't followed, so a 302 reaches Finish as the final status and counts as an
    // error.
    curl_easy_setopt(one, CURLOPT_FOLLOWLOCATION, 0L);
    if (IsLoopback(address)) curl_easy_setopt(one, CURLOPT_PROXY, "");
    curl_easy_setopt(one, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(one, CURLOPT_ERRORBUFFER, problem);
    curl_easy_setopt(one, CURLOPT_WRITEFUNCTION, &Exchange::Take);
    curl_easy_setopt(one, CURLOPT_WRITEDATA, this);
}

HttpRequest::Exchange::~Exchange() {
    // The transfer has to leave the multi handle before either is cleaned up. The header list goes
    // last, since libcurl uses it without copying it.
    curl_multi_remove_handle(all, one);
    curl_easy_cleanup(one);
    curl_multi_cleanup(all);
    curl_slist_free_all(headers);
}

void HttpRequest::Exchange::SetBody(std::string text) {
    // libcurl doesn't copy the data given as POSTFIELDS, so the text is kept in the member until
    // the transfer is over. The explicit size lets it contain null bytes.
    body = std::move(text);
    headers = curl_slist_append(headers, "Content-Type: text/plain");
    // A header without a value removes the one that libcurl would add, and with it the wait for
    // the server's consent to a large body.
    headers = curl_slist_append(headers, "Expect:");
    curl_easy_setopt(one, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(one, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
    curl_easy_setopt(one, CURLOPT_POSTFIELDS, body.data());
}

std::size_t HttpRequest::Exchange::Take(const char* bytes, std::size_t, std::size_t count, void* exchange) {
    std::string& reply = static_cast<Exchange*>(exchange)->reply.body;
    // Returning fewer bytes than were offered makes libcurl stop with CURLE_WRITE_ERROR, which
    // Finish reports as too long. What arrived earlier stays in the reply.
    if (reply.size() + count > kLargestReply) return 0;
    reply.append(bytes, count);
    return count;
}

void HttpRequest::Exchange::GetOn() {
    int running = 0, waiting = 0;
    curl_multi_perform(all, &running);
    while (const CURLMsg* message = curl_multi_info_read(all, &waiting))
        if (message->msg == CURLMSG_DONE) Finish(message->data.result);
}

// Only a time-out leaves `done` false; other failures count as done and set `error`. A 404 is a
// success for libcurl, so it falls through to the last case and gives "HTTP status 404", with the
// body kept.
void HttpRequest::Exchange::Finish(CURLcode result) {
    ready = true;
    reply.done = result != CURLE_OPERATION_TIMEDOUT;
    curl_easy_getinfo(one, CURLINFO_RESPONSE_CODE, &reply.status);
    if (!reply.done)
        reply.error = "Timeout";
    else if (result == CURLE_WRITE_ERROR)
        reply.error = "The reply is too long";
    else if (result != CURLE_OK)
        reply.error = *problem ? problem : curl_easy_strerror(result);
    else if (reply.status >= 300)
        reply.error = "HTTP status " + std::to_string(reply.status);
}

HttpRequest HttpRequest::Get(const std::string& address, double timeoutSeconds) {
    auto exchange = std::make_unique<Exchange>(address, timeoutSeconds);
    exchange->Start();
    return HttpRequest(std::move(exchange));
}

HttpRequest HttpRequest::Post(const std::string& address, std::string body, double timeoutSeconds) {
    auto exchange = std::make_unique<Exchange>(address, timeoutSeconds);
    exchange->SetBody(std::move(body));
    exchange->Start();
    return HttpRequest(std::move(exchange));
}

// The constructor and the defaulted members stand here because unique_ptr needs the complete
// Exchange to destroy it.
HttpRequest::HttpRequest(std::unique_ptr<Exchange> exchange) : exchange_(std::move(exchange)) {}
HttpRequest::HttpRequest(HttpRequest&&) noexcept = default;
HttpRequest& HttpRequest::operator=(HttpRequest&&) noexcept = default;
HttpRequest::~HttpRequest() = default;

// Must not be called on a request that was moved from, as its pointer is null.
bool HttpRequest::Ready() {
    if (!exchange_->ready) exchange_->GetOn();
    return exchange_->ready;
}

// Valid while the request lives. Before Ready returns true, the reply may be partly filled.
const HttpReply& HttpRequest::Reply() const {
    return exchange_->reply;
}

// Sleeps until the connection has something to do, at most 100 ms at a time. `meanwhile` runs only
// after a sleep in which nothing happened, so a quick reply may end the wait without calling it.
// The loop ends because the constructor always sets a time-out.
HttpReply HttpRequest::Wait(const std::function<void()>& meanwhile) {
    constexpr int longestSleep = 100;
    while (!Ready()) {
        int happened = 0;
        curl_multi_poll(exchange_->all, nullptr, 0, longestSleep, &happened);
        if (happened == 0 && meanwhile) meanwhile();
    }
    return exchange_->reply;
}

} // namespace engine
