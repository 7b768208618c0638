/*
 * Measures the program game_server from outside, through real requests over the loopback address.
 * The first call of CrowdedServer::Instance fills a temporary folder with accounts through
 * server::Store, and StartTheServer then forks the process that works on it. The later benchmarks
 * share that one process, so they need StartTheServer to have run before them. ServerMemory is
 * registered last, so that its peak includes the work of the requests.
 */
#include "server/Store.h"

#include "benchmarks/common/Limits.h"
#include "game/core/save/SaveFile.h"
#include "game/net/AccountMessages.h"
#include "game/net/HaterMessages.h"
#include "game/net/NetSettings.h"
#include "game/net/RankingMessages.h"
#include "game/net/StoreMessages.h"
#include "game/net/WWWMgr.h"
#include "server/Digests.h"
#include "tests/base/TestFolder.h"
#include "tests/records/FullSavedGame.h"

#include <csignal>
#include <sys/wait.h>

// The program game_server with 10,000 accounts, each with the largest saved game and a dead role. The database takes
// some gigabytes of the temporary folder while this runs.

using namespace game;

namespace {

constexpr int kAccounts = 10'000;
constexpr int kPort = 18'471;

void AddAccount(server::Store& store, const RegisterOrLoginResMessage& save, int number) {
    server::Account account = store.AddAccount();
    account.Name = "玩家" + ToText(number);
    // Account 0 gets the digest of the device ID that a fresh request from this process carries,
    // so those requests match a stored account. The others get the digest of their own name, which
    // differs for each number.
    account.OwnDevice = server::Digest(number == 0 ? BaseReqMessage().DeviceID : account.Name);
    store.KeepSave(account, save);
    store.KeepSignIn(account.UserID, account.OwnDevice, "");
    account.HighestFloor = 1 + number % 10;
    // 7919 shares no factor with 10,000, so the remainders hit each value from 0 to 9,999 once and
    // the rankings have no ties: number 1 gives 7,920, number 2 gives 5,839. The largest product,
    // about 79 million, still fits an int.
    account.BattlePower = account.HatersKilled = 1 + number * 7919 % kAccounts;
    store.Keep(account);

    server::DeadRole role{.Kills = number % 50};
    role.Task->PublisherID = account.UserID;
    role.Task->IsReward = number % 2 == 1;
    role.Task->Fee = number;
    role.Task->RoleInfo.RoleData.curFloor = account.HighestFloor;
    store.Add(role);
}

/// The folder with the accounts, and the server's process.
class CrowdedServer {
public:
    static CrowdedServer& Instance() {
        static CrowdedServer server;
        return server;
    }
    // The body runs before the members go, so the process has ended by the time home_ is
    // destroyed.
    ~CrowdedServer() { Stop(); }

    /// Returns once the server answers.
    bool Start() {
        const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "game_server";
        process_ = fork();
        if (process_ == 0) {
            // Set in the child only, so the server looks for its data below home_ while the
            // environment of the benchmarks stays as it was.
            setenv("XDG_DATA_HOME", home_.Path().c_str(), 1);
            if (std::freopen("/dev/null", "w", stdout))
                execl(program.c_str(), "game_server", ToText(kPort).c_str(), nullptr);
            // Reached only if the output can't be redirected or execl fails. _exit leaves without
            // running the destructors and exit handlers copied from the parent.
            _exit(1);
        }
        // waitpid gives 0 as long as the child runs. Once it has ended, or if fork failed and
        // there is no child, the result is another number and Start gives up instead of asking
        // forever.
        while (waitpid(process_, nullptr, WNOHANG) == 0) {
            WWWMgr::SendRequest(CheckServerStatusReqMessage());
            if (WWWMgr::ResMsg()) return true;
            usleep(1000);
        }
        process_ = 0;
        return false;
    }

    void Stop() {
        // A pid of 0 or -1 would make kill signal a whole group of processes, this one included.
        if (process_ <= 0) return;
        kill(process_, SIGTERM);
        // Waiting collects the ended child, and the exchange leaves 0 behind, so a second Stop
        // does nothing.
        waitpid(std::exchange(process_, 0), nullptr, 0);
    }

    // Looks through the status of the process word by word for its peak of resident memory, given
    // in kilobytes: 51,200 becomes 50. Without a running process or without that entry the result
    // is infinite, so a missing figure can't pass for a small one.
    double PeakMegabytes() const {
        std::ifstream status(Format("/proc/{0}/status", process_));
        for (std::string word; status >> word;)
            if (double kilobytes = 0; word == "VmHWM:" && status >> kilobytes) return kilobytes / 1024;
        return INFINITY;
    }

    RegisterOrLoginResMessage save;

private:
    CrowdedServer() {
        Files::SetFolder(home_.Path() / "quillfen");
        NetSettings settings = NetSettings::Read();
        settings.Host = "127.0.0.1";
        settings.Port = kPort;
        NetSettings::Use(settings);
        GiveItemRows();
        save = *ToRegisterOrLoginResMessage(*FullSavedGame());
        save.UserID = 1;

        constexpr int batch = 100;
        // Local to the constructor, so this process has let go of the store before the server is
        // started.
        server::Store store;
        for (int first = 0; first < kAccounts; first += batch)
            store.Transact([&] {
                // Makes 100 transactions of 100 accounts instead of one for each account.
                // kAccounts must stay a multiple of the batch, since the last batch is always
                // filled up: 10,050 would make 10,100 accounts.
                for (int number = first; number < first + batch; ++number) AddAccount(store, save, number);
                return true;
            });
    }

    TestFolder home_;
    pid_t process_ = 0;
};

void StartTheServer(benchmark::State& state) {
    CrowdedServer& server = CrowdedServer::Instance();
    for (auto _ : state)
        if (!server.Start()) state.SkipWithError("game_server doesn't start");
    AtMostMilliseconds(state, 500);
}
BENCHMARK(StartTheServer)->Iterations(1)->Repetitions(1);

template <class MakeRequest> void Server(benchmark::State& state, MakeRequest makeRequest) {
    // Made once, before the clock starts, so that building a large upload isn't part of the time.
    const auto request = makeRequest();
    for (auto _ : state) {
        WWWMgr::SendRequest(request);
        const auto* reply =
            WWWMgr::ResMsg() ? dynamic_cast<const BaseResMessage*>(WWWMgr::ResMsg()->message.get()) : nullptr;
        // No answer at all and an answer of another type both leave the reply null, and count as
        // failures like an error code does.
        if (!reply || reply->ErrorCode != ERR_OK) state.SkipWithError("the request failed");
    }
    AtMostMilliseconds(state, 20);
}

template <class Request> Request Plain() {
    return Request();
}
UploadSaveReqMessage Upload() {
    return UploadSaveReqMessage(CrowdedServer::Instance().save);
}
UploadTaskDatasReqMessage UploadTasks() {
    UploadTaskDatasReqMessage request;
    request.TaskDatas = "{}";
    return request;
}
AddHaterTaskReqMessage Publish() {
    AddHaterTaskReqMessage request;
    request.RoleInfo = ToJson(HaterRoleInfo());
    return request;
}

BENCHMARK_CAPTURE(Server, SignIn, Plain<RegisterOrLoginWithDeviceIDReqMessage>);
BENCHMARK_CAPTURE(Server, UploadTasks, UploadTasks);
BENCHMARK_CAPTURE(Server, Upload, Upload);
BENCHMARK_CAPTURE(Server, EnterFloor, Plain<GetHatersAndNotificationsReqMessage>);
BENCHMARK_CAPTURE(Server, PublishRole, Publish);
BENCHMARK_CAPTURE(Server, BountyBoard, Plain<GetHaterTaskListReqMessage>);
BENCHMARK_CAPTURE(Server, Statues, Plain<GetTopPlayerDataReqMessage>);
BENCHMARK_CAPTURE(Server, FloorRanking, Plain<GetFloorRankingListReqMessage>);
BENCHMARK_CAPTURE(Server, PowerRanking, Plain<GetPlayerBattlePowerRankingListReqMessage>);
BENCHMARK_CAPTURE(Server, KillRanking, Plain<GetPlayerKillCountListReqMessage>);
BENCHMARK_CAPTURE(Server, DeadRoleRanking, Plain<GetHaterKillCountListReqMessage>);
BENCHMARK_CAPTURE(Server, Mail, Plain<GetSystemMessagesReqMessage>);

void ServerMemory(benchmark::State& state) {
    for (auto _ : state) AtMost(state, 100, CrowdedServer::Instance().PeakMegabytes(), "MB");
}
BENCHMARK(ServerMemory)->Iterations(1)->Repetitions(1);

} // namespace
