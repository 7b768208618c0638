#include "server/GameServer.h"

#include "engine/base/Crypto.h"
#include "engine/base/ReplaceAll.h"
#include "game/net/AccountMessages.h"
#include "game/net/Cipher.h"
#include "game/net/NetSettings.h"
#include "game/net/ServiceMessages.h"
#include "game/net/StoreMessages.h"
#include "tests/base/TestFolder.h"
#include "tests/net/Texts.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>

#include <csignal>
#include <list>
#include <sys/fsuid.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>

// What the server has confirmed survives kills, full disks, damage and hostile clients.

namespace game {
namespace {

namespace fs = std::filesystem;
using server::GameLogic;

template <class Request> std::string Ciphered(const Request& request) {
    return *AESEncryptedMessageParser::EncryptWithDefaultKey(*MessageProcessor::MessageToBytes(request));
}

template <class Reply = BaseResMessage, class Request>
Reply Ask(GameLogic& logic, Request request, const std::string& device) {
    request.DeviceID = device;
    const auto text = AESEncryptedMessageParser::DecryptWithDefaultKey(logic.Answer(Ciphered(request)).body);
    Reply reply;
    FromJson(MessageText::Split(*text)->json, reply);
    return reply;
}

RegisterOrLoginResMessage SignIn(GameLogic& logic, const std::string& device) {
    return Ask<RegisterOrLoginResMessage>(logic, RegisterOrLoginWithDeviceIDReqMessage(), device);
}

int UploadCoins(GameLogic& logic, const std::string& device, int coins) {
    UploadSaveReqMessage upload(SignIn(logic, device));
    upload.CoinNum = coins;
    return Ask(logic, upload, device).ErrorCode;
}

bool SignToday(GameLogic& logic, const std::string& device) {
    SetDailyBonusRecordReqMessage sign;
    sign.SettingID = 1;
    return Ask(logic, sign, device).ErrorCode == ERR_OK;
}

bool ClaimMail(GameLogic& logic, const std::string& device) {
    SetSystemMessageSentStatusReqMessage claim;
    claim.MessageID = 1;
    return Ask(logic, claim, device).ErrorCode == ERR_OK;
}

class ServerKeepingTest : public testing::Test {
protected:
    ServerKeepingTest() {
        KeyGenerator::SetKey("0123456789abcdef");
        LoadTexts();
    }

    TestFolder folder;
    const fs::path database = folder.Path() / "Server/Database";
};

/// What a server in another process has confirmed to each player, in memory that both processes share.
struct Confirmed {
    struct Player {
        std::atomic<int> userID, coins, signs, claims;
    };
    std::array<Player, 4096> players;
    std::atomic<int> next;
};

[[noreturn]] void ServeUntilKilled(Confirmed& confirmed) {
    GameLogic logic;
    while (confirmed.next < int(confirmed.players.size())) {
        const int number = confirmed.next++;
        const std::string device = "phone " + ToText(number);
        Confirmed::Player& player = confirmed.players[number];
        player.userID = SignIn(logic, device).UserID;
        if (UploadCoins(logic, device, number + 1) == ERR_OK) player.coins = number + 1;
        player.signs += SignToday(logic, device);
        player.claims += ClaimMail(logic, device);
    }
    _exit(0);
}

TEST_F(ServerKeepingTest, AfterKillsAllThatWasConfirmedIsThereOnce) {
    void* memory = mmap(nullptr, sizeof(Confirmed), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    Confirmed& confirmed = *new (memory) Confirmed();
    for (int round = 0; round < 20; ++round) {
        const int before = confirmed.next;
        const pid_t child = fork();
        if (child == 0) ServeUntilKilled(confirmed);
        while (confirmed.next < before + 2) ASSERT_EQ(waitpid(child, nullptr, WNOHANG), 0) << "the server has ended";
        usleep(round * 700);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
    }

    GameLogic logic;
    ASSERT_EQ(logic.Problem(), "");
    int claimed = 0;
    for (int number = 0; number < confirmed.next; ++number) {
        const Confirmed::Player& player = confirmed.players[number];
        const std::string device = "phone " + ToText(number);
        const auto account = SignIn(logic, device);
        EXPECT_TRUE(player.userID == 0 || account.UserID == player.userID) << device;
        EXPECT_TRUE(player.coins == 0 || account.CoinNum == player.coins) << device;
        EXPECT_LE(player.signs + SignToday(logic, device), 1) << device;
        EXPECT_LE(player.claims + ClaimMail(logic, device), 1) << device;
        claimed += player.claims;
    }
    EXPECT_GE(claimed, 20);
    munmap(memory, sizeof(Confirmed));
}

/// While one exists, this process can write to no file.
class FullDisk {
public:
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &room_);
        const rlimit none{0, room_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &room_);
        std::signal(SIGXFSZ, handler_);
    }
    FullDisk(const FullDisk&) = delete;

private:
    rlimit room_{};
    const sighandler_t handler_ = std::signal(SIGXFSZ, SIG_IGN);
};

TEST_F(ServerKeepingTest, WithAFullDiskNothingIsConfirmedAndNothingChanges) {
    GameLogic logic;
    UploadSaveReqMessage upload(SignIn(logic, "phone"));
    upload.CoinNum = 5;

    {
        const FullDisk disk;
        EXPECT_FALSE(Ask(logic, upload, "phone").ErrorCode == ERR_OK || SignToday(logic, "phone") ||
                     ClaimMail(logic, "phone") || SignIn(logic, "tablet").ErrorCode == ERR_OK);
    }
    EXPECT_EQ(SignIn(logic, "phone").CoinNum, 0);
    EXPECT_TRUE(SignToday(logic, "phone"));
    EXPECT_TRUE(ClaimMail(logic, "phone"));
}

TEST_F(ServerKeepingTest, ADamagedDatabaseStopsTheServerAndIsLeftAsItIs) {
    {
        GameLogic logic;
        SignIn(logic, "phone");
    }
    const std::string whole = Files::Read("Server/Database").value();
    constexpr std::size_t schema = 2 * 4096;
    for (const std::string& damaged :
         {std::string(), whole.substr(0, whole.size() / 2), whole.substr(0, whole.size() - 9), "no database" + whole,
          whole.substr(0, schema) + std::string(whole.size() - schema, 'x'),
          ReplaceAll(whole, R"({"UserID":)", R"(x"UserID":)")}) {
        Files::Write("Server/Database", damaged);
        {
            GameLogic logic;
            EXPECT_EQ(SignIn(logic, "phone").ErrorCode, ERR_SERVER_STOPPED) << damaged.size();
            EXPECT_THAT(logic.Problem(), testing::HasSubstr(database.string() + " is damaged"));
        }
        EXPECT_TRUE(Files::Read("Server/Database") == damaged) << damaged.size();
    }
}

TEST_F(ServerKeepingTest, AWholeDatabaseIsNeverToBeMovedAway) {
    using testing::HasSubstr;
    const auto isAboutTheDisk = testing::AllOf(HasSubstr("Make room"), testing::Not(HasSubstr("move")));
    for (const char* what : {"no database yet", "a whole database"}) {
        {
            const FullDisk disk;
            EXPECT_THAT(GameLogic().Problem(), isAboutTheDisk) << what;
            EXPECT_THAT(NetSettings::Read().problem, isAboutTheDisk) << what;
        }
        EXPECT_EQ(GameLogic().Problem(), "");
    }
    fs::remove(database);
    fs::create_directory(database);
    EXPECT_THAT(GameLogic().Problem(), isAboutTheDisk) << "it can't be opened";
}

/// While one exists, this thread has the rights of an ordinary user, even if the tests run as root.
class OrdinaryUser {
public:
    OrdinaryUser() { setfsuid(65534); }
    ~OrdinaryUser() { setfsuid(geteuid()); }
    OrdinaryUser(const OrdinaryUser&) = delete;
};

TEST_F(ServerKeepingTest, AReadOnlyCopyIsLeftAsItIsAndWorksOnceItIsWritable) {
    fs::permissions(folder.Path(), fs::perms::all);
    const OrdinaryUser user;
    std::map<std::string, std::string> copy{{"Server/Database", ""}, {"Server/Database-wal", ""}};
    {
        GameLogic logic;
        UploadCoins(logic, "phone", 5);
        for (auto& [file, bytes] : copy) bytes = Files::Read(file).value();
    }
    for (const auto& [file, bytes] : copy) {
        Files::Write(file, bytes);
        fs::permissions(folder.Path() / file, fs::perms::owner_read);
    }
    for (const auto& [file, bytes] : copy) {
        EXPECT_THAT(GameLogic().Problem(), testing::HasSubstr("check who may")) << file;
        EXPECT_TRUE(Files::Read("Server/Database-wal") == copy["Server/Database-wal"]) << file;
        fs::permissions(folder.Path() / file, fs::perms::owner_read | fs::perms::owner_write);
    }
    GameLogic logic;
    EXPECT_EQ(SignIn(logic, "phone").CoinNum, 5);
}

TEST_F(ServerKeepingTest, StartsWhileAnotherServerWrites) {
    UploadCoins(*std::make_unique<GameLogic>(), "phone", 5);
    SQLite::Database other(database.string(), SQLite::OPEN_READWRITE);
    other.exec("BEGIN IMMEDIATE");
    EXPECT_EQ(GameLogic().Problem(), "");
}

TEST_F(ServerKeepingTest, NoNewDatabaseIsMadeBesideTheJournalOfAnOldOne) {
    Files::Write("Server/Database-wal", "commits of the old database");
    EXPECT_THAT(GameLogic().Problem(), testing::HasSubstr("its journal is there"));
    EXPECT_FALSE(fs::exists(database));
}

TEST_F(ServerKeepingTest, TwoServersInOneFolderShareTheirAccounts) {
    GameLogic first, second;
    const int phone = SignIn(first, "phone").UserID;
    EXPECT_NE(SignIn(second, "tablet").UserID, phone);
    EXPECT_EQ(SignIn(second, "phone").UserID, phone);
}

constexpr const char* kPath = "/GrimselWebApi/Apps/GameLogic/index.php";

TEST_F(ServerKeepingTest, ALongBodyIsRefusedHoweverItIsPacked) {
    std::atomic<bool> reached = false;
    const server::Listener listener("127.0.0.1", 0, [&](const std::string&) {
        reached = true;
        return server::HttpAnswer();
    });
    const std::string body(3 << 20, 'A');
    for (const bool compressed : {false, true}) {
        httplib::Client client("127.0.0.1", listener.Port());
        client.set_compress(compressed);
        client.Post(kPath, body, "text/plain");
        const auto inOneChunk = [&](std::size_t, httplib::DataSink& sink) {
            const bool isSent = sink.write(body.data(), body.size());
            sink.done();
            return isSent;
        };
        client.Post(kPath, inOneChunk, "text/plain");
    }
    EXPECT_FALSE(reached);
    httplib::Client("127.0.0.1", listener.Port()).Post(kPath, "short", "text/plain");
    EXPECT_TRUE(reached);
}

// Whoever can tell a wrong padding from another mistake can find out the cipher key.
TEST_F(ServerKeepingTest, WhateverIsNoMessageGetsOneAnswer) {
    const server::GameServer server;
    httplib::Client client("127.0.0.1", server.Port());
    const auto answerTo = [&](const std::string& body) {
        const auto answer = client.Post(kPath, body, "text/plain");
        return std::tuple(answer->status, answer->headers, answer->body);
    };
    const std::string key = KeyGenerator::GetDefaultKey();
    const auto cipher = [&](const std::string& text) { return EncryptAes(text, key, key).value(); };
    const std::string whole = cipher(R"(121|{"DeviceID":"phone"})" + std::string(15, ' '));
    const auto refusal = answerTo("no Base64");
    EXPECT_EQ(std::get<int>(refusal), 400);
    for (const std::string& bytes : {
             std::string(),
             whole.substr(0, 20),
             whole.substr(0, 32),
             cipher("121"),
             cipher("|{}"),
             cipher("lamp|{}"),
             cipher("121|"),
             cipher("121|{"),
             cipher("121|{}}"),
             cipher("999|{"),
             cipher("108|{\"Name\":\"\xff\"}"),
             cipher("108|{\"" + std::string(70'000, 'x')),
         })
        EXPECT_EQ(answerTo(ToBase64(bytes)), refusal) << bytes.size() << " bytes";
    EXPECT_NE(answerTo(ToBase64(whole)), refusal);
}

/// A raw socket to the server, from another loopback address than the game's.
class RawClient {
public:
    explicit RawClient(int port) {
        const sockaddr_in own{AF_INET, 0, {inet_addr("127.0.0.2")}, {}};
        const sockaddr_in server{AF_INET, htons(port), {inet_addr("127.0.0.1")}, {}};
        EXPECT_EQ(bind(socket_, reinterpret_cast<const sockaddr*>(&own), sizeof own), 0);
        EXPECT_EQ(connect(socket_, reinterpret_cast<const sockaddr*>(&server), sizeof server), 0);
    }
    RawClient(const RawClient&) = delete;
    ~RawClient() { close(socket_); }

    /// Returns false once the server has hung up.
    bool Send(const std::string& bytes) const { return send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL) > 0; }

private:
    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
};

TEST_F(ServerKeepingTest, AnEndlessLineIsCutOff) {
    const server::GameServer server;
    const std::string head = Format("POST {0} HTTP/1.1\r\n", kPath), megabyte(1 << 20, '0');
    for (const std::string& start : {std::string(), head, head + "Transfer-Encoding: chunked\r\n\r\n"}) {
        const RawClient client(server.Port());
        client.Send(start);
        int sent = 0;
        while (sent < 64 && client.Send(megabyte)) ++sent;
        EXPECT_LT(sent, 64) << start;
    }
}

TEST_F(ServerKeepingTest, SlowClientsHoldNobodyUp) {
    // The server bears the slow ones for longer than this client waits, so only a free place lets it in.
    constexpr std::chrono::minutes patience(1), longer(10);
    const server::Listener listener(
        "127.0.0.1", 0, [](const std::string&) { return server::HttpAnswer(); }, longer);
    std::list<RawClient> slow;
    for (int count = 0; count < 300; ++count) slow.emplace_back(listener.Port()).Send("POST /");
    httplib::Client client("127.0.0.1", listener.Port());
    client.set_read_timeout(patience);
    EXPECT_TRUE(client.Post(kPath, "in time", "text/plain"));
}

} // namespace
} // namespace game
