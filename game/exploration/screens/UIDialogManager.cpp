/*
 * Splits a script into pages and walks through them with curIdx_. StartDialog collects the names,
 * runs the start callback and shows the first page; each Next from a panel moves on by one, and
 * EndDialog hides the panels and runs the end callback. ShowFromCurrentPage is the common path: it
 * skips pages that ProcessDialog rejects and ends the script when none is left. All scripts share
 * the one instance, with its callbacks and its position.
 */
#include "game/exploration/screens/UIDialogManager.h"

#include "engine/base/Log.h"
#include "engine/graphics/TextConversion.h"
#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/designdata/rows/StoryRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/screens/StoryPanels.h"
#include "game/records/GameProgressData.h"

namespace game {

// Returns 0 when there is no current role.
static int CurrentRoleID() {
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    return role ? role->ID : 0;
}

// Leaves a player in battle alone, both when a story starts and when it ends.
static void SetPlayerInStory(bool isInStory) {
    PlayerControl* player = BattleManager::Instance().player;
    if (player && player->status != CharacterStatus::Battle) player->SetIsInStory(isInStory);
}

/// Runs a copy, because a callback may replace itself.
static void Run(Callback callback) {
    if (callback) callback();
}

UIDialogManager& UIDialogManager::Instance() {
    static UIDialogManager instance;
    return instance;
}

void UIDialogManager::StartDialog(int ID) {
    const Dialog_Dialog* row = Dialog_Dialog::GetData(ID);
    if (!row) return;
    // Recorded at the start, so a script that is replaced halfway still counts as viewed.
    if (row->OnlyOnce == 1) GameProgressData::Instance()->AddViewedDialogID(ID);
    // Must precede the call below: a script without a showable page ends inside it, and EndDialog
    // would then clear the flag before it was set.
    SetPlayerInStory(true);
    StartDialog(row->Dialog);
}

// The script's text must stay valid while the start callback runs, because it is split into own
// copies only afterwards.
void UIDialogManager::StartDialog(std::string_view script) {
    UpdatePlayerNameAndRoleName();
    Run(OnStartDialogCallback);
    dialogs_ = Split(script, Story_LR_Seperator);
    curIdx_ = 0;
    ShowFromCurrentPage();
}

void UIDialogManager::UpdatePlayerNameAndRoleName() {
    const Player_Player* role = Player_Player::GetData(CurrentRoleID());
    names_ = {TextConversion::Verbatim(GameProgressData::Instance()->Name.value_or("")), role ? role->Name : ""};
}

void UIDialogManager::Next() {
    ++curIdx_;
    ShowFromCurrentPage();
}

void UIDialogManager::ShowFromCurrentPage() {
    // The index stops on the page that is shown, not behind it, which is what lets Resume show the
    // same page again.
    for (; curIdx_ < dialogs_.size(); ++curIdx_) {
        if (ProcessDialog(dialogs_[curIdx_])) return;
        Log::Warning("Skipped a story page that can't be shown: {0}", dialogs_[curIdx_]);
    }
    EndDialog();
}

bool UIDialogManager::ProcessDialog(const std::string& text) {
    std::optional<StoryPage> page = ReadStoryPage(text, names_);
    if (!page) return false;
    const bool isMessage = page->kind == StoryPage::Kind::Message;
    // A page that names no portrait gets that of the current role. The kind of page decides which
    // set of sprites it comes from.
    const SpritePointer portrait =
        ResManager::GetPortraitSprite(page->portraitID.value_or(CurrentRoleID()),
                                      isMessage ? ResManager::PATH_MESSAGE_SPRITE : ResManager::PATH_DIALOG_SPRITE);
    UIManager& ui = UIManager::Inst();
    ui.ShowStoryMessagePanel(isMessage);
    ui.ShowStoryDialogPanel(!isMessage);
    if (isMessage)
        ui.storyMessagePanel->Init(portrait, page->speaker, std::move(page->lines), true);
    else
        ui.storyDialogPanel->Init(page->isLeft, portrait, std::move(page->lines));
    return true;
}

void UIDialogManager::EndDialog() {
    // The panels are hidden before the callback, which may start another script and show its first
    // page on them.
    UIManager::Inst().ShowStoryMessagePanel(false);
    UIManager::Inst().ShowStoryDialogPanel(false);
    Run(OnEndDialogCallback);
    SetPlayerInStory(false);
}

void UIDialogManager::OnStartDialogWhenExploring() {
    UIManager::Inst().ShowJoystick(false);
    UIManager::Inst().ShowKeysPanel(false);
}

void UIDialogManager::OnEndDialogWhenExploring() {
    UIManager::Inst().ShowJoystick(true);
    UIManager::Inst().ShowKeysPanel(true);
}

void UIDialogManager::StartDialogWhenExploring(int ID) {
    // Checked before the callbacks are replaced, so an unknown ID leaves those of other scripts
    // untouched.
    if (!Dialog_Dialog::Exists(ID)) return;
    UIDialogManager& dialogs = Instance();
    // Both are set before the start, since StartDialog runs the first one, and may even run the
    // second, before it returns.
    dialogs.OnStartDialogCallback = OnStartDialogWhenExploring;
    dialogs.OnEndDialogCallback = OnEndDialogWhenExploring;
    dialogs.StartDialog(ID);
}

} // namespace game
