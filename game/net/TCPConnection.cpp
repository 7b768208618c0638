/*
 * Exchanges messages with a server over TCP, with one thread for each direction and a byte ring
 * between it and the callers. SendToBuffer queues a frame that SendLoop writes to the socket,
 * while ReceiveLoop fills the other ring, from which ReceiveFromBuffer takes one frame at a time.
 * Each ring has its own lock, and connected_ tells both loops when to stop. The rings outlast a
 * lost connection, so Connect can resume with the whole frames in them.
 */
#include "game/net/TCPConnection.h"

#include "engine/base/Log.h"

#include <cerrno>
#include <cstring>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace game {

using namespace engine;

namespace {

constexpr std::size_t kHeader = 4;

// Writes the length with the highest byte first. It counts the header too: a payload of 256 bytes
// gives 260, sent as 0, 0, 1, 4.
std::string HeaderFor(std::size_t length) {
    std::string header;
    for (int shift = 24; shift >= 0; shift -= 8) header += char(length >> shift);
    return header;
}

/// Returns the length in the header of the frame at that offset, or nothing if the header is incomplete.
std::optional<std::size_t> FrameLength(const ByteRing& ring, std::size_t at = 0) {
    const std::string header = ring.Peek(at, kHeader);
    if (header.size() < kHeader) return std::nullopt;
    std::size_t length = 0;
    // The cast keeps a byte of 128 or more from being sign-extended over the higher bits where
    // char is signed.
    for (const char byte : header) length = length << 8 | std::uint8_t(byte);
    return length;
}

// A shorter length couldn't cover its own header, and 0 would keep WholeFrames from advancing. A
// longer one could never be complete in the ring.
bool CanBeFrame(std::size_t length) {
    return length >= kHeader && length <= ByteRing::kCapacity;
}

/// Returns the size in bytes of the complete frames at the front of the ring.
std::size_t WholeFrames(const ByteRing& ring) {
    std::size_t end = 0;
    while (const auto length = FrameLength(ring, end)) {
        // With frames of 10 and 20 bytes and 25 bytes in the ring, the second would end at 30, so
        // the result is 10.
        if (!CanBeFrame(*length) || end + *length > ring.Used()) break;
        end += *length;
    }
    return end;
}

} // namespace

// Connecting

bool TCPConnection::OpenSocket() {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    if (const int problem = getaddrinfo(m_IP.c_str(), std::to_string(m_Port).c_str(), &wanted, &found)) {
        Log::Error("{0} isn't found: {1}", m_IP, std::string_view(gai_strerror(problem)));
        return false;
    }
    const std::unique_ptr<addrinfo, void (*)(addrinfo*)> address(found, freeaddrinfo);
    m_TCPSocket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (connect(m_TCPSocket, address->ai_addr, address->ai_addrlen) == 0) return true;
    Log::Error("{0}:{1} can't be reached: {2}", m_IP, m_Port, std::string_view(std::strerror(errno)));
    return false;
}

/// Resets partial frames after a reconnect: a half-received one is dropped, and a half-sent one is sent again from its
/// start.
void TCPConnection::ResetPartialFrames() {
    // Send drops a frame only after its last byte, so the front one is still complete and can
    // start over.
    sent_ = 0;
    m_RecvBuffer.Keep(WholeFrames(m_RecvBuffer));
}

bool TCPConnection::Connect() {
    // The old threads must be joined first, since assigning to a running std::thread ends the
    // program.
    Close();
    if (!OpenSocket()) {
        Close();
        return false;
    }
    ResetPartialFrames();
    // Must be set before the threads start, or their loops would end at once.
    connected_ = true;
    m_SendThread = std::thread([this] { SendLoop(); });
    m_ReceiveThread = std::thread([this] { ReceiveLoop(); });
    return true;
}

void TCPConnection::Close() {
    {
        // Without the lock, SendLoop could check its condition just before the change and then
        // miss the notification.
        const std::lock_guard lock(m_SendBufLock);
        connected_ = false;
    }
    queued_.notify_all();
    if (m_TCPSocket >= 0) shutdown(m_TCPSocket, SHUT_RDWR);
    for (std::thread* worker : {&m_SendThread, &m_ReceiveThread})
        if (worker->joinable()) worker->join();
    // The descriptor is closed only after both threads have ended, so neither can use a number
    // that the system has given to something else.
    if (m_TCPSocket >= 0) close(m_TCPSocket);
    m_TCPSocket = -1;
}

// The worker threads

bool TCPConnection::WaitFor(short readiness) const {
    // Bounds how long a worker takes to notice that connected_ is false.
    constexpr int milliseconds = 100;
    pollfd waiting{m_TCPSocket, readiness, 0};
    return poll(&waiting, 1, milliseconds) > 0;
}

void TCPConnection::SendLoop() {
    while (connected_) {
        {
            std::unique_lock lock(m_SendBufLock);
            queued_.wait(lock, [this] { return !connected_ || m_SendBuffer.Used() > sent_; });
        }
        // The wait happens without the lock, so SendToBuffer isn't held up by a slow socket.
        const int count = connected_ && WaitFor(POLLOUT) ? Send(SEND_ONCE_SIZE) : 0;
        if (count > 0) Log::Info("Bytes Sent:{0}", count);
    }
}

void TCPConnection::ReceiveLoop() {
    while (connected_) {
        if (!WaitFor(POLLIN)) continue;
        const int count = Receive(RECEIVE_ONCE_SIZE);
        if (count > 0) Log::Info("Bytes Received:{0}", count);
        if (count == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1)); // until there is room again
    }
}

int TCPConnection::MarkLost(const char* doing) {
    // The exchange lets only the first thread report the loss, and nothing is logged after Close
    // has cleared the flag. The workers don't call Close themselves, as they would then join their
    // own thread.
    if (connected_.exchange(false)) Log::Error("{0}:{1} is lost while {2}", m_IP, m_Port, std::string_view(doing));
    return -1;
}

int TCPConnection::Send(std::size_t maxLength) {
    const std::lock_guard lock(m_SendBufLock);
    const std::string bytes = m_SendBuffer.Peek(sent_, maxLength);
    if (bytes.empty()) return 0;
    // The lock is held, so the call mustn't block. MSG_NOSIGNAL turns a broken connection into an
    // error instead of a signal that ends the process.
    const ssize_t count = send(m_TCPSocket, bytes.data(), bytes.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    if (count < 0) return errno == EAGAIN || errno == EINTR ? 0 : MarkLost("sending");

    sent_ += count;
    // sent_ counts from the front of the ring, so it shrinks with each dropped frame. With frames
    // of 10 and 20 bytes and sent_ at 16, the first is dropped and 6 remains, which is part of the
    // second.
    while (const auto length = FrameLength(m_SendBuffer)) {
        if (sent_ < *length) break;
        m_SendBuffer.Drop(*length);
        sent_ -= *length;
    }
    return int(count);
}

int TCPConnection::Receive(std::size_t maxLength) {
    const std::lock_guard lock(m_ReceiveBufLock);
    // Asks for no more than the ring can hold; the rest waits in the socket.
    std::string bytes(std::min(m_RecvBuffer.Free(), maxLength), '\0');
    if (bytes.empty()) return 0;
    const ssize_t count = recv(m_TCPSocket, bytes.data(), bytes.size(), MSG_DONTWAIT);
    if (count < 0 && (errno == EAGAIN || errno == EINTR)) return 0;
    // The buffer isn't empty here, so a count of 0 means that the peer has closed the connection.
    if (count <= 0) return MarkLost("receiving");
    m_RecvBuffer.Write(std::string_view(bytes).substr(0, count));
    return int(count);
}

// Messages

int TCPConnection::SendToBuffer(std::string_view data) {
    const auto payload = m_MessageParser.ProcessBeforeSend(data);
    if (!payload) return 0;
    const std::string frame = HeaderFor(payload->size() + kHeader) + *payload;
    {
        const std::lock_guard lock(m_SendBufLock);
        if (!m_SendBuffer.Write(frame)) return 0;
    }
    queued_.notify_one();
    return int(frame.size());
}

std::optional<std::string> TCPConnection::ReceiveFromBuffer() {
    std::string payload;
    {
        std::unique_lock lock(m_ReceiveBufLock);
        const auto length = FrameLength(m_RecvBuffer);
        if (!length) return std::nullopt;
        if (!CanBeFrame(*length)) {
            // After a wrong length the start of the next frame can't be found, so everything
            // received is discarded.
            m_RecvBuffer.Keep(0);
            // Close joins the receiving thread, which may be waiting for this lock, so holding it
            // would deadlock.
            lock.unlock();
            Log::Error("{0}:{1} announces a message of {2} bytes, so the connection is closed", m_IP, m_Port, *length);
            Close();
            return std::nullopt;
        }
        if (m_RecvBuffer.Used() < *length) return std::nullopt;
        payload = m_RecvBuffer.Peek(kHeader, *length - kHeader);
        m_RecvBuffer.Drop(*length);
    }
    // An empty string stands for a payload that the parser didn't accept, while nullopt means that
    // no whole frame was available.
    return m_MessageParser.ProcessAfterReceive(payload).value_or("");
}

} // namespace game
