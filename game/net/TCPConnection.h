#pragma once

#include "game/net/ByteRing.h"
#include "game/net/Cipher.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

// A persistent TCP connection to a server. The game itself uses HTTP and doesn't open one.
//
// Messages travel in frames: the whole frame's length as four big-endian bytes, then the encrypted text. Two worker
// threads move the bytes between the socket and a ring buffer for each direction, so that the main thread never blocks.

namespace game {

enum class ConnectionType : int { CT_TCP, CT_UDP, CT_BLUETOOTH };

class IConnection {
public:
    virtual ~IConnection() = default;

    virtual bool Connect() = 0;
    virtual void Close() = 0;
    virtual bool ReConnect() = 0;

    /// Runs one pass of a worker. Returns the number of bytes moved, or -1 if the connection is lost.
    virtual int Send(std::size_t maxLength) = 0;
    virtual int Receive(std::size_t maxLength) = 0;

    /// Queues a message. Returns the length of its frame, or 0 if the buffer has no room for it.
    virtual int SendToBuffer(std::string_view data) = 0;
    /// Returns the next message, or nothing until one is complete. One that can't be decrypted is returned empty.
    virtual std::optional<std::string> ReceiveFromBuffer() = 0;
};

class TCPConnection final : public IConnection {
public:
    static constexpr std::size_t SEND_ONCE_SIZE = 4096;
    static constexpr std::size_t RECEIVE_ONCE_SIZE = 4096;

    TCPConnection(std::string host, int port) : m_IP(std::move(host)), m_Port(port) {}
    ~TCPConnection() override { Close(); }
    TCPConnection(const TCPConnection&) = delete;
    TCPConnection& operator=(const TCPConnection&) = delete;

    /// Blocks until the server accepts. Messages that were queued before are then sent.
    bool Connect() override;
    /// Joins the workers. Queued messages are kept.
    void Close() override;
    bool ReConnect() override { return Connect(); }
    bool Connected() const { return connected_; }

    int Send(std::size_t maxLength) override;
    int Receive(std::size_t maxLength) override;
    int SendToBuffer(std::string_view data) override;
    std::optional<std::string> ReceiveFromBuffer() override;

private:
    bool OpenSocket();
    void ResetPartialFrames();
    void SendLoop();
    void ReceiveLoop();
    bool WaitFor(short readiness) const;
    int MarkLost(const char* doing);

    const std::string m_IP;
    const int m_Port;
    int m_TCPSocket = -1;
    std::atomic<bool> connected_ = false;

    std::mutex m_SendBufLock;
    std::condition_variable queued_;
    ByteRing m_SendBuffer;
    /// The bytes sent of the first frame. It stays in the buffer until all are, so that it can be resent after
    /// reconnecting.
    std::size_t sent_ = 0;

    std::mutex m_ReceiveBufLock;
    ByteRing m_RecvBuffer;

    AESEncryptedMessageParser m_MessageParser;
    std::thread m_SendThread;
    std::thread m_ReceiveThread;
};

} // namespace game
