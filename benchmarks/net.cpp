/*
 * Times two requests against a server that runs inside the benchmark: uploading a full saved game,
 * and signing in to get it back. Both start from SignedIn, which registers a player and uploads
 * the game once before the timing. The answer is read right after SendRequest returns.
 */
#include "game/net/AccountMessages.h"

#include "benchmarks/common/Limits.h"
#include "game/core/save/SaveFile.h"
#include "game/net/WWWMgr.h"
#include "server/Online.h"
#include "tests/base/TestFolder.h"
#include "tests/records/FullSavedGame.h"

// One exchange with the game's own server that carries the largest saved game, there and back. It blocks the frame.

using namespace game;

namespace {

struct SignedIn {
    SignedIn() {
        GiveItemRows();
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
        const auto* account = WWWMgr::ResMsg()->As<RegisterOrLoginResMessage>();
        auto savedGame = FullSavedGame();
        // The game must carry the number the server just gave, so registering comes first. The
        // number is read before the next request is sent.
        savedGame->UserID = account->UserID;
        upload = UploadSaveReqMessage(*ToRegisterOrLoginResMessage(*savedGame));
        WWWMgr::SendRequest(upload);
    }

    // The folder and the server exist before the constructor sends anything, and the server ends
    // before the folder does.
    TestFolder folder;
    server::Online online;
    UploadSaveReqMessage upload;
};

void UploadSavedGame(benchmark::State& state) {
    const SignedIn player;
    for (auto _ : state) {
        WWWMgr::SendRequest(player.upload);
        const auto* result = WWWMgr::ResMsg() ? WWWMgr::ResMsg()->As<BaseResMessage>() : nullptr;
        // A missing or refused answer marks the run as failed, so it cannot pass as a quick one.
        if (!result || result->ErrorCode != ERR_OK) state.SkipWithError("not uploaded");
    }
    AtMostMilliseconds(state, 10);
}
BENCHMARK(UploadSavedGame);

void SignInToSavedGame(benchmark::State& state) {
    const SignedIn player;
    for (auto _ : state) {
        WWWMgr::SendRequest(RegisterOrLoginWithDeviceIDReqMessage());
        const auto* account = WWWMgr::ResMsg() ? WWWMgr::ResMsg()->As<RegisterOrLoginResMessage>() : nullptr;
        // Comparing with the uploaded roles shows that the saved game came back whole, not just
        // that the sign-in was accepted.
        if (!account || account->Roles != player.upload.Roles) state.SkipWithError("not signed in");
    }
    AtMostMilliseconds(state, 10);
}
BENCHMARK(SignInToSavedGame);

} // namespace
