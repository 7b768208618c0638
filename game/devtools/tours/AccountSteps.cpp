// Steps that choose an account, sign in, and start from a prepared save.

#include "engine/base/Device.h"
#include "engine/resources/Resources.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/SaveUpload.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/net/LoginTokenMgr.h"
#include "game/net/ServerReply.h"

#include <fstream>
#include <sstream>

namespace game {
namespace {

constexpr const char* kFirstPlayersName = "阿灯";

GameStatus Status() {
    return GlobalVariables::Instance().status;
}

void GoToLoginScreen(Tour& tour) {
    if (!GlobalInstance::Instance()) tour.Do("scene test");
    Require(Status() <= GameStatus::GS_REGISTERORLOGIN, "somebody has signed in already; `restart` first");
    tour.Do("wait Panel_RegisterOrLogin");
    tour.Frame();
}

/// Signs in by the device, and waits for what follows: the naming, the role screen or a floor.
void Login(Tour& tour) {
    using enum GameStatus;
    GoToLoginScreen(tour);
    // The token could be that of another account.
    LoginTokenMgr::DeleteTokenFile();
    tour.Do("tap Panel_RegisterOrLogin/Button_InstantGame");
    const auto hasArrived = [] {
        return Status() == GS_CREATENAME || Status() == GS_ROLEMANAGEMENT || Status() >= GS_WAITINGROOM;
    };
    Require(tour.WaitFor(hasArrived), "signing in led nowhere");
    tour.Pass(kFloorFadeIn);
}

/// An account is opened by its device, so each name gets a device ID of its own.
void UseDeviceOf(const std::string& player) {
    DeviceInfo device = Device::Info();
    device.id = "device of " + player;
    Device::Pretend(device);
}

/// Returns this device's account, which now has that name.
ServerReply<RegisterOrLoginResMessage> OpenAccount(const std::string& player) {
    const auto account = AskServer<RegisterOrLoginResMessage>(RegisterOrLoginWithDeviceIDReqMessage());
    Require(bool(account), "the server opens no account");
    if (account->Name == player) return account;
    UpdateNameReqMessage naming;
    naming.UserID = account->UserID;
    naming.Name = player;
    Require(bool(AskServer(naming)), "the server refuses the name " + player);
    return account;
}

void PlaySaveScript(Tour& tour, const std::string& name) {
    const std::ifstream file(Resources::Package() / "tours" / "saves" / (name + ".save"));
    Require(file.is_open(), "there is no content/tours/saves/" + name + ".save");
    std::ostringstream script;
    script << file.rdbuf();
    const std::string problem = tour.Play(script.str());
    Require(problem.empty(), name + ".save, " + problem);
}

/// The recipe is the name of a save, followed by steps that adjust it, with semicolons between them.
void StartFromSave(Tour& tour, const std::string& player, const std::string& recipe) {
    GoToLoginScreen(tour);
    GameProgressData::Install(std::make_unique<GameProgressData>());
    GameProgressData& savedGame = TourSavedGame();
    const auto account = OpenAccount(player);
    savedGame.UserID = account->UserID;
    savedGame.Name = player;
    // The server takes no save that is older than the last one.
    savedGame.TimeStamp = account->TimeStamp;
    for (const std::string& step : Split("like " + recipe, ';')) tour.Do(step);

    Require(SaveToUserSaveFile(savedGame.UserID), "the save can't be written");
    const UploadOutcome upload = UploadSave(UploadSaveReqMessage(*ToRegisterOrLoginResMessage(savedGame)));
    Require(upload.succeeded, "the server doesn't take the save: " + upload.text);
    Login(tour);
}

const TourSteps steps([](Tour& tour) {
    const auto player = std::make_shared<std::string>(kFirstPlayersName);
    tour.AddStep("account", [player](Arguments& arguments) {
        *player = arguments.Word();
        Device::Pretend(std::nullopt);
        if (*player != kFirstPlayersName) UseDeviceOf(*player);
    });
    tour.AddStep("login", [&tour](Arguments&) { Login(tour); });
    tour.AddStep("save", [&tour, player](Arguments& arguments) { StartFromSave(tour, *player, arguments.Rest()); });
    tour.AddStep("like", [&tour](Arguments& arguments) { PlaySaveScript(tour, arguments.Word()); });
    tour.AddValue("status", [](Arguments&) { return EnumName(Status()); });
});

} // namespace
} // namespace game
