#include "game/characters/screens/UINamePanel.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/graphics/TextConversion.h"
#include "engine/scene/ComponentType.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/items/Prices.h"
#include "game/net/AccountMessages.h"
#include "game/net/ServerReply.h"

namespace game {

REGISTER_COMPONENTS(UINamePanel)

void UINamePanel::OnCreated() {
    OKButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
}

void UINamePanel::OnShown() {
    nameInputField->SetText("");
    nameInputField->Focus();
}

void UINamePanel::OnOKButtonClick() {
    const std::string name = Trim(nameInputField->GetText());
    if (name.empty()) return ShowTip(Localization::TEXT_NAMEISEMPTY());
    GlobalVariables& variables = GlobalVariables::Instance();
    std::string word;
    if (variables.textFilter.ShouldFilt(name, word))
        return ShowTip(Format(Localization::TEXT_TEXTHASSENSITIVEWORD(), TextConversion::Verbatim(word)));
    UpdateName(variables.userData->UserID, name);
}

/// Lets the player sign in again. That is needed after the account was named and played on another device while this
/// page was open, and brings that game here.
static void ReturnToLogin() {
    UIManager& ui = UIManager::Inst();
    ui.RegisterUI->ShowNamePanel(false);
    ui.ShowRegisterOrLoginPanel(true);
    GlobalVariables::Instance().status = GameStatus::GS_REGISTERORLOGIN;
}

void UINamePanel::UpdateName(int userID, const std::string& name) {
    UpdateNameReqMessage request;
    request.UserID = userID;
    request.Name = name;
    UIManager& ui = UIManager::Inst();
    ui.ShowBusyPanel(true);
    const auto reply = AskServer(request);
    ui.ShowBusyPanel(false);
    if (reply.ErrorCode() == ERR_ACCOUNT_RELOGIN) ReturnToLogin();
    if (!reply) return reply.ShowFailure();

    // The account is new here, so a file of its ID comes from another server or an earlier database.
    if (!SetSaveFileAside(userID)) return;
    MakeSavedGame(name);
    ui.RegisterUI->ShowNamePanel(false);
    ui.RegisterUI->ShowRoleManagementPanel(true, RoleManagementStatus::RMS_STARTGAME);
    GlobalVariables::Instance().status = GameStatus::GS_ROLEMANAGEMENT;
}

void UINamePanel::MakeSavedGame(const std::string& name) {
    RegisterOrLoginResMessage& account = *GlobalVariables::Instance().userData;
    account.Name = name;
    GameProgressData::Install(CreateWithRegisterOrLoginResMessage(&account));
    GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return Log::Warning("CreateWithRegisterOrLoginResMessage Failed!");
    // If a move to a new database was interrupted, the account has the former game already, but no name.
    const bool isNew = account.TimeStamp == 0;
    if (isNew) SetStartingBalances(*savedGame);
    SaveToUserSaveFile(account.UserID);
}

} // namespace game
