#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/net/LoginTokenMgr.h"
#include "game/net/Message.h"
#include "game/net/scene/ShareManager.h"

namespace game {

/// The login screen. A known device can start at once; other players sign in with an e-mail address, register one, or
/// use a social platform.
class UIRegisterOrLoginPanel final : public Component {
public:
    /// Shows or hides the account form, for registering or for logging in.
    void ShowInputPanel(bool isShow, bool isRegister);
    void ShowLogoutButton(bool isShow);
    /// Signs in with the identity that a social platform has returned.
    void RegisterOrLoginWithJudge(const std::string& account, const std::string& accessToken,
                                  SocialPlatformType platform);

    /// Waits for the reply to a login request that was sent over the persistent connection.
    void AwaitLoginReply(int msgID);

    ~UIRegisterOrLoginPanel() override;
    void OnCreated() override;
    void OnShown() override;
    void OnStarted() override;
    void OnFrame(float seconds) override;

    FIELDS(UIRegisterOrLoginPanel, instantGameButton, accountLoginButton, accountRegisterButton, WeiXinQuickLoginBtn,
           FacebookQuickLoginBtn, LogoutButton, shareManager, inputBackgroundImage, accountInputField,
           passwordInputField, passwordValidateInputField, passwordValidateText, closeButton, loginButton,
           registerButton, backgroundImage)

private:
    void ChangeLoginStatus(bool showSocialButtons);
    void OnInstantGameButtonClick();
    void OnLoginButtonClick();
    void OnRegisterButtonClick();
    void OnSocialPlatformLoginButtonClick(SocialPlatformType platform);
    void OnLogoutButtonClick();

    void LoginWithToken(const UserIDWithToken& login);
    /// `formerUserID` is that of the token with which a known player signs in.
    void SignIn(const MessageWithType& request, int formerUserID = 0);
    void EnterWith(std::shared_ptr<RegisterOrLoginResMessage> account);
    /// Returns false for a reply to another request.
    bool _ProcessRegisterOrLoginResp(const MessageWithType& reply);

    Ref<Button> instantGameButton, accountLoginButton, accountRegisterButton;
    Ref<Button> WeiXinQuickLoginBtn, FacebookQuickLoginBtn, LogoutButton;
    Ref<ShareManager> shareManager;
    Ref<Object> inputBackgroundImage;
    Ref<InputField> accountInputField, passwordInputField, passwordValidateInputField;
    Ref<Object> passwordValidateText;
    Ref<Button> closeButton, loginButton, registerButton;
    /// The still picture, which is shown until a film begins.
    Ref<Object> backgroundImage;
    bool hidesLoading_ = true;
    int waitingMsgID = 0;
    ListenerId replyListener_ = 0;
};

} // namespace game
