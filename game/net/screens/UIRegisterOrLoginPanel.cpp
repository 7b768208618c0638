/*
 * Runs the login screen, from the choice of a sign-in method to the screen that follows. Device,
 * token, account and social sign-ins each build a request and pass it to SignIn, which asks the
 * server over HTTP; EnterWith then stores the token and the user's data, and LeaveFor switches
 * screens. A reply over TCP takes a separate path through AwaitLoginReply and a listener, and
 * joins the other at LeaveFor. The token file links one session to the next: it decides which
 * buttons show and whether a sign-in can skip its usual steps.
 */
#include "game/net/screens/UIRegisterOrLoginPanel.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/net/AccountMessages.h"
#include "game/net/Cipher.h"
#include "game/net/MessageProcessor.h"
#include "game/net/ServerReply.h"
#include "game/net/scene/FilmService.h"
#include "game/net/scene/SignedIn.h"

namespace game {

REGISTER_COMPONENTS(UIRegisterOrLoginPanel)

static std::shared_ptr<FilmService>& Film() {
    // The caller gets a reference to this static pointer, which is how Use can replace the service
    // that Current returns. OnStarted adds its listeners to the service of that moment, so a
    // replacement has to be in place earlier.
    static std::shared_ptr<FilmService> service = std::make_shared<FilmService>();
    return service;
}
FilmService& FilmService::Current() {
    return *Film();
}
void FilmService::Use(std::shared_ptr<FilmService> service) {
    Film() = service ? std::move(service) : std::make_shared<FilmService>();
}

static void Show(const Component& widget, bool isShow) {
    widget.Owner()->SetActive(isShow);
}

void UIRegisterOrLoginPanel::OnCreated() {
    instantGameButton->clicked.Add(*this, [this] { OnInstantGameButtonClick(); });
    accountLoginButton->clicked.Add(*this, [this] { ShowInputPanel(true, false); });
    accountRegisterButton->clicked.Add(*this, [this] { ShowInputPanel(true, true); });
    WeiXinQuickLoginBtn->clicked.Add(*this, [this] { OnSocialPlatformLoginButtonClick(SocialPlatformType::WeChat); });
    FacebookQuickLoginBtn->clicked.Add(*this,
                                       [this] { OnSocialPlatformLoginButtonClick(SocialPlatformType::Facebook); });
    LogoutButton->clicked.Add(*this, [this] { OnLogoutButtonClick(); });
    closeButton->clicked.Add(*this, [this] { ShowInputPanel(false, false); });
    loginButton->clicked.Add(*this, [this] { OnLoginButtonClick(); });
    registerButton->clicked.Add(*this, [this] { OnRegisterButtonClick(); });
    ShowInputPanel(false, false);
}

void UIRegisterOrLoginPanel::OnShown() {
    // A token file means that a player is signed in here: the social buttons give way to quick
    // start, and logout is offered.
    ChangeLoginStatus(!LoginTokenMgr::TokenFileExists());
    if (UIManager::initialized) BattleManager::Instance().PlayLoginBGM();
}

void UIRegisterOrLoginPanel::OnStarted() {
    FilmService& film = FilmService::Current();
    film.firstFrameReady.Add(*this, [this] {
        Log::Info("OnFirstFrameReady");
        UIManager::Inst().ShowLoadingPanel(false);
        backgroundImage->SetActive(false);
    });
    film.ready.Add(*this, [] { Log::Info("OnReady"); });
    film.ended.Add(*this, [] { Log::Info("OnEnd"); });
    film.resized.Add(*this, [] { Log::Info("OnResize"); });
    film.failed.Add(*this, [](int code, int details) { Log::Info("OnError {0} {1}", code, details); });
}

/// Hides the loading panel in the first frame that draws this screen's background.
void UIRegisterOrLoginPanel::OnFrame(float) {
    // The order of the two conditions matters: the flag is cleared only once the UI manager is
    // initialized, so earlier frames don't use it up. After that the panel is hidden a single
    // time.
    if (UIManager::initialized && std::exchange(hidesLoading_, false)) UIManager::Inst().ShowLoadingPanel(false);
}

/// Without a social service, quick start is offered in place of the social logins.
void UIRegisterOrLoginPanel::ChangeLoginStatus(bool showSocialButtons) {
    // With a token file, quick start and logout show. Without one, the social buttons show if the
    // service is available; otherwise quick start shows alone.
    const bool isSocial = showSocialButtons && SocialService::Current().IsAvailable();
    Show(*WeiXinQuickLoginBtn, isSocial);
    Show(*FacebookQuickLoginBtn, isSocial);
    Show(*instantGameButton, !isSocial);
    ShowLogoutButton(!showSocialButtons);
}

void UIRegisterOrLoginPanel::ShowLogoutButton(bool isShow) {
    Show(*LogoutButton, isShow);
}

void UIRegisterOrLoginPanel::ShowInputPanel(bool isShow, bool isRegister) {
    inputBackgroundImage->SetActive(isShow);
    // Hiding returns here and leaves the fields as they are. EnterWith still reads the account
    // field later, so its text must outlast the form.
    if (!isShow) return;
    for (const auto& field : {accountInputField, passwordInputField, passwordValidateInputField}) field->SetText("");
    passwordValidateText->SetActive(isRegister);
    Show(*passwordValidateInputField, isRegister);
    Show(*registerButton, isRegister);
    Show(*loginButton, !isRegister);
    if (isRegister) return;
    const auto known = LoginTokenMgr::ReadTokenFromFile();
    // Only the login form is prefilled, and only from a token that came from no social platform.
    if (known && known->SocialPlatform == int(SocialPlatformType::None))
        accountInputField->SetText(Trim(known->Account.value_or("")));
}

// Signing in

void UIRegisterOrLoginPanel::OnInstantGameButtonClick() {
    if (const auto known = LoginTokenMgr::ReadTokenFromFile()) return LoginWithToken(*known);
    // Reached if no token could be read. The file is removed in case it exists but is unreadable,
    // and the device's own identity is used instead.
    LoginTokenMgr::DeleteTokenFile();
    ShowLogoutButton(false);
    SignIn(RegisterOrLoginWithDeviceIDReqMessage());
}

void UIRegisterOrLoginPanel::LoginWithToken(const UserIDWithToken& login) {
    LoginWithTokenReqMessage request;
    request.UserID = login.UserID;
    request.Token = login.Token;
    // Passing the user's number makes SignIn call InheritSavedGame before the player enters.
    SignIn(request, login.UserID);
}

void UIRegisterOrLoginPanel::OnLoginButtonClick() {
    const std::string account = Trim(accountInputField->GetText());
    const std::string password = Trim(passwordInputField->GetText());
    if (account.empty() || password.empty()) return ShowTip(Localization::TEXT_ACCOUNTORPASSWORDEMPTY());
    if (auto known = LoginTokenMgr::ReadTokenFromFile()) {
        known->Account = account;
        LoginTokenMgr::WriteTokenToFile(*known);
    }
    LoginWithAccountReqMessage request;
    request.Account = account;
    // Registering trims and hashes the password in the same way. Both places must change together,
    // or a registered password would no longer match at login.
    request.Password = GetMD5(password);
    SignIn(request);
}

void UIRegisterOrLoginPanel::OnRegisterButtonClick() {
    const std::string account = Trim(accountInputField->GetText());
    const std::string password = Trim(passwordInputField->GetText());
    const std::string repeated = Trim(passwordValidateInputField->GetText());
    // The checks end at the first failure, so the player sees one tip at a time and nothing is
    // sent until all have passed.
    if (account.empty() || password.empty() || repeated.empty())
        return ShowTip(Localization::TEXT_ACCOUNTORPASSWORDEMPTY());
    if (password != repeated) return ShowTip(Localization::TEXT_PASSWORDNOTSAME());
    if (!IsEmailAddress(account)) return ShowTip(Localization::TEXT_ACCOUNTMUSTBEEMAIL());
    RegisterAccountReqMessage request;
    request.Account = account;
    request.Password = GetMD5(password);
    SignIn(request);
}

void UIRegisterOrLoginPanel::OnSocialPlatformLoginButtonClick(SocialPlatformType platform) {
    UIManager::Inst().ShowBusyPanel(true);
    const auto known = LoginTokenMgr::ReadTokenFromFile();
    // A stored token counts only if it came from the platform that was clicked. Otherwise the
    // platform is asked for the user first.
    if (known && known->SocialPlatform == int(platform)) return LoginWithToken(*known);
    shareManager->GetUserInfo(platform == SocialPlatformType::Facebook ? SocialService::kFacebook
                                                                       : SocialService::kWeChat);
}

void UIRegisterOrLoginPanel::RegisterOrLoginWithJudge(const std::string& account, const std::string& accessToken,
                                                      SocialPlatformType platform) {
    RegisterOrLoginWithJudgeReqMessage request;
    request.Account = account;
    // The platform's access token travels in the password field as it is, without the MD5 step of
    // the account logins.
    request.Password = accessToken;
    request.SocialPlatform = int(platform);
    SignIn(request);
}

void UIRegisterOrLoginPanel::OnLogoutButtonClick() {
    if (!LoginTokenMgr::TokenFileExists()) return;
    LoginTokenMgr::DeleteTokenFile();
    ChangeLoginStatus(true);
    ShowTip(Localization::UI_LOGOUT_FINISHED());
}

// The reply over HTTP

void UIRegisterOrLoginPanel::SignIn(const MessageWithType& request, int formerUserID) {
    UIManager::Inst().ShowBusyPanel(true);
    const auto account = AskServer<RegisterOrLoginResMessage>(request);
    UIManager::Inst().ShowBusyPanel(false);
    // Tested before the general failure below, because this outcome has a tip of its own.
    if (account.Outcome() == ReplyOutcome::Unexpected) return ShowTip(Localization::TEXT_SERVERSTOPPED());
    if (!account) return account.ShowFailure();
    // If the saved game can't be carried over, the installed progress is dropped and the login
    // screen stays. EnterWith is not reached, so the token file isn't rewritten either.
    if (formerUserID != 0 && !InheritSavedGame(formerUserID, *account.Share()))
        return GameProgressData::Install(nullptr);
    EnterWith(account.Share());
}

static void LeaveFor(SignedInTo next) {
    // The saved game could not be settled, so the login screen stays open and the game status is
    // unchanged.
    if (next == SignedInTo::Nowhere) return;
    GlobalVariables& variables = GlobalVariables::Instance();
    UIManager& ui = UIManager::Inst();
    ui.ShowRegisterOrLoginPanel(false);
    // Only the way straight into the game asks for the save to be loaded; naming and role
    // management clear the flag.
    variables.shoulLoadSave = next == SignedInTo::Game;
    if (next == SignedInTo::Game) {
        ui.ShowLoadingPanel(true);
        variables.status = GameStatus::GS_INIT;
    } else if (next == SignedInTo::Naming) {
        ui.RegisterUI->ShowNamePanel(true);
        variables.status = GameStatus::GS_CREATENAME;
    } else {
        ui.RegisterUI->ShowRoleManagementPanel(true, RoleManagementStatus::RMS_STARTGAME);
        variables.status = GameStatus::GS_ROLEMANAGEMENT;
    }
}

void UIRegisterOrLoginPanel::EnterWith(std::shared_ptr<RegisterOrLoginResMessage> account) {
    // Written before the saved game is settled, so the token is kept even if that fails and the
    // player remains on this screen.
    LoginTokenMgr::WriteTokenToFile(
        {account->UserID, account->Token, Trim(accountInputField->GetText()), account->SocialPlatform});
    ShowLogoutButton(LoginTokenMgr::TokenFileExists());
    GlobalVariables::Instance().userData = account;
    LeaveFor(SettleSavedGame(*account));
}

// The reply over TCP

UIRegisterOrLoginPanel::~UIRegisterOrLoginPanel() {
    // The template's copy never listens, and is destroyed at exit, when the list of listeners may be gone.
    if (replyListener_ != 0) MessageProcessor::RemoveListener(replyListener_);
}

void UIRegisterOrLoginPanel::AwaitLoginReply(int msgID) {
    waitingMsgID = msgID;
    // Drops the listener of an earlier wait, so this panel has at most one and only the latest
    // message number is awaited.
    MessageProcessor::RemoveListener(replyListener_);
    // The listener captures a bare pointer to the panel, which is why the destructor has to remove
    // it.
    replyListener_ =
        MessageProcessor::AddListener([this](const auto& reply) { return _ProcessRegisterOrLoginResp(reply); });
}

bool UIRegisterOrLoginPanel::_ProcessRegisterOrLoginResp(const MessageWithType& reply) {
    if (!reply.message || reply.message->MsgID != waitingMsgID) return false;
    // Each wait takes one reply. Setting the id to 0 also tells the destructor that nothing is
    // left to remove.
    MessageProcessor::RemoveListener(std::exchange(replyListener_, 0));
    UIManager::Inst().ShowBusyPanel(false);
    if (const auto* account = reply.As<RegisterOrLoginResMessage>()) {
        LoginTokenMgr::WriteTokenToFile({account->UserID, account->Token});
        GlobalVariables::Instance().userData = std::static_pointer_cast<RegisterOrLoginResMessage>(reply.message);
        // This path doesn't call SettleSavedGame, so it leads to naming or to role management, not
        // directly into the game.
        LeaveFor(Trim(account->Name.value_or("")).empty() ? SignedInTo::Naming : SignedInTo::Roles);
    } else if (const auto* refusal = reply.As<BaseResMessage>()) {
        ShowTip(GetServerErrorTip(*refusal));
    }
    return true;
}

} // namespace game
