#pragma once

#include "game/net/ByteRing.h"
#include "game/net/Cipher.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

// A lasting connection to a server, for the day when the game needs one. Nothing in the game opens it yet.
//
// Messages travel in frames: four bytes with the length of the whole frame, the highest first, then the
// ciphered text. Two workers move the bytes between the socket and a ring for each direction, so that the
// main thread never waits.

namespace game {

enum class ConnectionType : int { CT_TCP, CT_UDP, CT_BLUETOOTH };

class IConnection {
public:
    virtual ~IConnection() = default;

    virtual bool Connect() = 0;
    virtual void Close() = 0;
    virtual bool ReConnect() = 0;

    /// One pass of a worker: how many bytes it moved, or -1 when the connection is lost.
    virtual int Send(std::size_t maxLength) = 0;
    virtual int Receive(std::size_t maxLength) = 0;

    /// Queues a message: the length of its frame, or 0 when there is no room for it now.
    virtual int SendToBuffer(std::string_view data) = 0;
    /// The next message; none until one is complete. What can't be deciphered comes as an empty one.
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

    /// Waits for the server. Messages that were queued before go out now.
    bool Connect() override;
    /// Returns when the workers are done. What is queued stays.
    void Close() override;
    bool ReConnect() override { return Connect(); }
    bool Connected() const { return connected_; }

    int Send(std::size_t maxLength) override;
    int Receive(std::size_t maxLength) override;
    int SendToBuffer(std::string_view data) override;
    std::optional<std::string> ReceiveFromBuffer() override;

private:
    bool OpenSocket();
    void BeginFramesAfresh();
    void SendLoop();
    void ReceiveLoop();
    bool WaitFor(short readiness) const;
    int Lose(const char* doing);

    const std::string m_IP;
    const int m_Port;
    int m_TCPSocket = -1;
    std::atomic<bool> connected_ = false;

    std::mutex m_SendBufLock;
    std::condition_variable queued_;
    ByteRing m_SendBuffer;
    /// How much of the first frame is sent. It keeps its room until all of it is, for the next connection.
    std::size_t sent_ = 0;

    std::mutex m_ReceiveBufLock;
    ByteRing m_RecvBuffer;

    AESEncryptedMessageParser m_MessageParser;
    std::thread m_SendThread;
    std::thread m_ReceiveThread;
};

} // namespace game
