#include "game/net/ConnectionManager.h"
#include "game/net/HeartBeatGenerator.h"
#include "game/net/MessageProcessor.h"
#include "game/net/MessageQueue.h"
#include "game/net/MsgTimer.h"
#include "game/net/scene/NetMgr.h"

#include "engine/base/Clock.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace game {
namespace {

using testing::ElementsAre;

/// The server's end of the connection. It accepts one connection at a time.
class Peer {
public:
    Peer() : listener_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener_, 1);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
    }
    ~Peer() {
        HangUp();
        close(listener_);
    }

    void Accept() { connection_ = accept(listener_, nullptr, nullptr); }
    void HangUp() {
        if (connection_ >= 0) close(connection_);
        connection_ = -1;
    }
    void Say(std::string_view bytes) { send(connection_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    std::string Hear(std::size_t count) {
        std::string bytes(count, '\0');
        bytes.resize(std::max<ssize_t>(recv(connection_, bytes.data(), count, MSG_WAITALL), 0));
        return bytes;
    }

    int port = 0;

private:
    int listener_;
    int connection_ = -1;
};

std::string Frame(std::string_view text) {
    const std::string payload = AESEncryptedMessageParser::EncryptWithDefaultKey(text).value();
    const std::size_t length = payload.size() + 4;
    return std::string{char(length >> 24), char(length >> 16), char(length >> 8), char(length)} + payload;
}

class ConnectionTest : public testing::Test {
protected:
    ConnectionTest() {
        KeyGenerator::SetKey("0123456789abcdef");
        connection.emplace("127.0.0.1", peer.port);
        EXPECT_TRUE(connection->Connect());
        peer.Accept();
    }

    std::string Await() {
        for (int tries = 0; tries < 1000; ++tries) {
            if (const auto message = connection->ReceiveFromBuffer()) return *message;
            usleep(2000);
        }
        return "nothing";
    }
    void AwaitEnd() {
        for (int tries = 0; tries < 1000 && connection->Connected(); ++tries) usleep(2000);
        EXPECT_FALSE(connection->Connected());
    }

    Peer peer;
    std::optional<TCPConnection> connection;
};

TEST_F(ConnectionTest, CarriesMessagesInFrames) {
    const std::string frame = Frame("3|{}");
    EXPECT_EQ(frame.substr(0, 4), std::string("\0\0\0\x1C", 4));
    EXPECT_EQ(connection->SendToBuffer("3|{}"), int(frame.size()));
    EXPECT_EQ(peer.Hear(frame.size()), frame);

    const std::string last = Frame("last");
    peer.Say(Frame("first") + Frame("second") + last.substr(0, 10));
    EXPECT_EQ(Await(), "first");
    EXPECT_EQ(Await(), "second");
    EXPECT_FALSE(connection->ReceiveFromBuffer());
    peer.Say(last.substr(10));
    EXPECT_EQ(Await(), "last");
}

TEST_F(ConnectionTest, BeginsUnfinishedFramesAfreshOnTheNextConnection) {
    const std::string text(5'000'000, 'x');
    const std::string frame = Frame(text);
    ASSERT_EQ(connection->SendToBuffer(text), int(frame.size()));
    EXPECT_EQ(peer.Hear(1000), frame.substr(0, 1000));
    peer.Say(Frame("whole") + Frame("half").substr(0, 10));
    EXPECT_EQ(Await(), "whole");
    peer.HangUp();
    AwaitEnd();

    EXPECT_TRUE(connection->ReConnect());
    peer.Accept();
    EXPECT_EQ(peer.Hear(frame.size()), frame);
    peer.Say(Frame("again"));
    EXPECT_EQ(Await(), "again");
}

TEST_F(ConnectionTest, ClosesOnAnImpossibleLength) {
    for (const std::string& header : {std::string("\0\0\0\x03", 4), std::string("\0\x80\0\0", 4)}) {
        peer.Say(header + "rest");
        for (int tries = 0; tries < 1000 && connection->Connected(); ++tries) {
            EXPECT_FALSE(connection->ReceiveFromBuffer());
            usleep(2000);
        }
        EXPECT_FALSE(connection->Connected());
        peer.HangUp();
        EXPECT_TRUE(connection->ReConnect());
        peer.Accept();
        peer.Say(Frame("sound"));
        EXPECT_EQ(Await(), "sound");
    }
    EXPECT_EQ(connection->SendToBuffer(std::string(ByteRing::kCapacity, 'x')), 0) << "there is no room for it";
}

TEST(ConnectionManager, KnowsConnectionsByName) {
    ConnectionManager manager;
    EXPECT_TRUE(manager.CreateConnection("A", ConnectionType::CT_TCP, "127.0.0.1", 1));
    EXPECT_FALSE(manager.CreateConnection("A", ConnectionType::CT_TCP, "127.0.0.1", 1));
    EXPECT_FALSE(manager.ConnectConnection("A")) << "nobody listens";
    EXPECT_FALSE(manager.ConnectConnection("B"));
    EXPECT_EQ(manager.SendData("B", "x"), 0);
}

TEST(MessageQueue, IgnoresAnUnknownType) {
    for (const int number : {-1, 3, 1 << 20}) {
        const auto type = MessageQueue::MsgQueueType(number);
        MessageQueue::EnQueue(EchoReqMessage(), type);
        EXPECT_FALSE(MessageQueue::Peek(type));
        EXPECT_FALSE(MessageQueue::DeQueue(type));
        MessageQueue::ClearMessageQueue(type);
    }
}

TEST(NetMgr, MovesMessagesOnceAFrame) {
    KeyGenerator::SetKey("0123456789abcdef");
    HeartBeatGenerator::enabled = false;
    Peer peer;
    NetMgr pump;
    pump.InitNetwork();
    pump.m_ConMgr->CreateConnection(NetMgr::TCPCON_NAME, ConnectionType::CT_TCP, "127.0.0.1", peer.port);
    ASSERT_TRUE(pump.m_ConMgr->ConnectConnection(NetMgr::TCPCON_NAME));
    peer.Accept();

    EchoReqMessage request;
    request.Message = "hello";
    MessageQueue::EnQueue(request, MessageQueue::MsgQueueType::NETWORK_WRITE);
    pump.OnFrame(0.02f);
    const std::string frame = Frame(MessageProcessor::MessageToBytes(request).value());
    EXPECT_EQ(peer.Hear(frame.size()), frame);

    // Unreadable messages, and those that ask for an answer, reach no listener.
    peer.Say(Frame("no message") + Frame(R"(4|{"Message":"?","ReqType":0})") + Frame(R"(4|{"Message":"hello"})"));
    std::vector<std::string> heard;
    const auto listener = MessageProcessor::AddListener([&](const MessageWithType& message) {
        heard.push_back(message.As<EchoResMessage>()->Message.value_or(""));
        return true;
    });
    for (int frames = 0; frames < 1000 && heard.empty(); ++frames) {
        pump.OnFrame(0.02f);
        usleep(2000);
    }
    MessageProcessor::RemoveListener(listener);
    EXPECT_THAT(heard, ElementsAre("hello"));
}

TEST(HeartBeat, RestsUntilItIsAnswered) {
    Clock::Hold(0);
    HeartBeatGenerator::enabled = true;
    HeartBeatGenerator::Reset();
    Clock::Pass(HEARTBEAT_INTERVAL + 1);
    EXPECT_TRUE(HeartBeatGenerator::Poll());
    EXPECT_FALSE(HeartBeatGenerator::Poll());
    HeartBeatGenerator::enabled = false;
    Clock::Pass(HEARTBEAT_INTERVAL + 1);
    EXPECT_FALSE(HeartBeatGenerator::Poll());

    const auto handled = MessageProcessor::AddListener([](const MessageWithType&) { return true; });
    MessageProcessor::ProcessMessageNeedNotResp(HeartbeatResMessage());
    EXPECT_FALSE(HeartBeatGenerator::Poll());
    MessageProcessor::RemoveListener(handled);
    MessageProcessor::ProcessMessageNeedNotResp(HeartbeatResMessage());
    EXPECT_TRUE(HeartBeatGenerator::Poll());
    Clock::Release();
}

TEST(MsgTimer, TellsOfEachLateRequestOnce) {
    MsgTimer timer;
    std::vector<int> late;
    timer.TimeoutEvent.Add([&](const MessageWithType& request) { late.push_back(request.message->MsgID); });
    for (const int id : {1, 3, 5}) {
        EchoReqMessage request;
        request.MsgID = id;
        request.Timeout = 5;
        timer.AddMsg(request);
    }
    timer.RemoveMsg(3);
    timer.Advance(4.5f);
    EXPECT_TRUE(timer.Find(1));
    timer.Advance(0.5f);
    timer.Advance(5);
    EXPECT_THAT(late, ElementsAre(1, 5));
}

} // namespace
} // namespace game
