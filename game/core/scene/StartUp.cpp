/*
 * Runs start-up as a state machine: Do calls the handler of the given status, and a handler moves
 * on by writing the next status into GlobalVariables. A handler that returns without GoTo leaves
 * the status as it is, so the same step runs again at the next call. Requests go through WWWMgr,
 * whose URL is set from the server list before the first of them is sent.
 */
#include "game/core/scene/StartUp.h"

#include "engine/base/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UILoadingPanel.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/Localization.h"
#include "game/net/NetSettings.h"
#include "game/net/ServerReply.h"
#include "game/net/WWWMgr.h"
#include "game/net/scene/LoggerMono.h"

namespace game {

static void GoTo(GameStatus status) {
    GlobalVariables::Instance().status = status;
}

// Runs once before the status check, which needs a URL, and again in GS_SELECTZONE. The list must
// not be empty, since front() is undefined then; GetServerList puts one entry in it.
static void TakeFirstServer() {
    GlobalVariables& variables = GlobalVariables::Instance();
    const IPPort& server = variables.serverList.front();
    variables.curIP = server.IP;
    variables.curPort = server.Port;
    WWWMgr::SetURL(NetSettings::Current().AddressOf(server));
}

void StartUp::Do(GameStatus status) {
    using enum GameStatus;
    switch (status) {
    case GS_START:
        // The parser is set in the first state, before any handler here sends a request.
        WWWMgr::SetMsgParser(std::make_shared<AESEncryptedMessageParser>());
        UIManager::Inst().HideAllUIPanels();
        return GoTo(GS_LOADING);
    case GS_LOADING:
        return Load();
    case GS_GETSERVERLIST:
        return GetServerList();
    case GS_CHECKSERVERSTATUS:
        return CheckServerStatus();
    case GS_SELECTZONE:
        TakeFirstServer();
        return GoTo(GS_UPLOADLOG);
    case GS_UPLOADLOG:
        return UploadLog();
    case GS_CHECKUPDATE:
        return CheckUpdate();
    case GS_CONNECTSERVER:
        return ConnectServer();
    default:
        return;
    }
}

// The transforms are tried only after the configs have loaded. A failure is logged and nothing
// more: Load goes on to the next state either way.
static void LoadAvatars(GlobalVariables& variables) {
    if (!variables.LoadAvatarConfigs()) return Log::Error("Load Avatar Configs Failed!");
    Log::Info("Load Avatar Configs Succeeded!");
    if (!variables.LoadAvatarTransforms()) return Log::Error("Load Avatar Transforms Failed!");
    Log::Info("Load Avatar Transforms Succeeded!");
}

void StartUp::Load() {
    // The panel is shown first, because a problem with the tables is written on it.
    UIManager::Inst().ShowLoadingPanel(true);
    // Without its tables the game can't go on: the error stays on the screen.
    if (const std::string& problem = GlobalGameData::Instance().Problem(); !problem.empty())
        return UIManager::Inst().loadingPanel->SetInfo(problem);
    // The tables aren't ready yet: the status stays GS_LOADING, and the next call asks again. The
    // steps below therefore run only once, in the call that finds the tables ready.
    if (!GlobalGameData::Instance().CheckIsInited()) return;

    GlobalVariables& variables = GlobalVariables::Instance();
    LoadAvatars(variables);
    variables.LoadTextFilter();
    variables.FindProjection();
    GoTo(GameStatus::GS_GETSERVERLIST);
}

void StartUp::GetServerList() {
    UILoadingPanel& loading = *UIManager::Inst().loadingPanel;
    loading.SetInfo(Localization::TEXT_GETSERVERLIST());
    const NetSettings& settings = NetSettings::Current();
    // Assigning replaces the whole list, so it holds exactly one server however often this state
    // runs.
    GlobalVariables::Instance().serverList = {{settings.Host, settings.Port}};
    loading.SetProgress(1);
    TakeFirstServer();
    GoTo(GameStatus::GS_CHECKSERVERSTATUS);
}

void StartUp::CheckServerStatus() {
    const auto reply = AskServer(CheckServerStatusReqMessage());
    // These two codes have texts of their own, so they are tested before the general failure. All
    // three early returns keep the status, which repeats the check.
    if (reply.ErrorCode() == ERR_SERVER_STOPPED) return ShowTip(Localization::TEXT_SERVERSTOPPED());
    if (reply.ErrorCode() == ERR_SERVER_MAINTAINING) return ShowTip(Localization::TEXT_SERVERMAINTAINING());
    if (!reply) return reply.ShowFailure();
    GoTo(GameStatus::GS_SELECTZONE);
}

void StartUp::UploadLog() {
    // The status moves on before anything is sent, so a failed upload can't hold up start-up or be
    // tried again.
    GoTo(GameStatus::GS_CHECKUPDATE);
    if (!LoggerMono::errorLog) return;
    UploadLogReqMessage request;
    // The exchange empties errorLog while taking its text, so one log is sent at most once, even
    // if the request fails.
    request.Log = *std::exchange(LoggerMono::errorLog, std::nullopt);
    WWWMgr::SendRequest(request);
    if (const auto& error = WWWMgr::ErrMsg()) return Log::Warning("Failed to upload log, errmsg:{0}", *error);
    if (const auto* result = WWWMgr::ResMsg()->As<BaseResMessage>())
        Log::Info("Upload log finished! errcode:{0}, errmsg:{1}", result->ErrorCode, result->ErrorMessage);
}

void StartUp::CheckUpdate() {
    // The status stays GS_CHECKUPDATE once an update is found; this return keeps later calls from
    // asking the server and opening the window again.
    if (updateFound_) return;
    const auto answer = AskServer<CheckUpdateResMessage>(CheckUpdateReqMessage());
    if (!answer) return answer.ShowFailure();
    if (!answer->ShouldUpdate) return GoTo(GameStatus::GS_CONNECTSERVER);
    updateFound_ = true;
    UIManager::Inst().ShowCheckUpdatePanel(true, answer->NewVersion, answer->URL);
}

void StartUp::ConnectServer() {
    UIManager::Inst().loadingPanel->SetInfo("");
    UIManager::Inst().loadingPanel->SetProgress(1);
    // Moving on before the bulletin request makes this handler run once. The login panel is also
    // opened first, so it is there whatever the bulletin request brings.
    GoTo(GameStatus::GS_REGISTERORLOGIN);
    UIManager::Inst().ShowRegisterOrLoginPanel(true);

    CheckBulletinReqMessage request;
    request.SetBulletinType(BulletinType::BT_OUTTER);
    const auto answer = AskServer<CheckBulletinResMessage>(request);
    // A failed request or an empty list is passed over without a message; of several bulletins
    // only the first is shown.
    if (answer && !answer->Bulletins.empty())
        UIManager::Inst().ShowOutterBulletinPanel(true, answer->Bulletins.front().Content);
}

} // namespace game
