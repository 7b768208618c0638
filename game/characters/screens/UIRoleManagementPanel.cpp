/*
 * Shows the saved roles in their slots and lets the player make, delete, buy back or play one. A
 * slot's toggle leads to Select, which keeps the slot's index, decides what OKButton does and
 * fills in the figure and the numbers; the buttons then work on that kept index. For a dead role
 * the server is asked for news both before the question and after the answer, as the role may have
 * been freed meanwhile. Deleting and buying back end by saving, while entering the game first
 * sends the roles to the server.
 */
#include "game/characters/screens/UIRoleManagementPanel.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "game/characters/screens/Preview.h"
#include "game/characters/screens/Professions.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/FloorSnapshot.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/scene/LevelNews.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/items/QuickUseBar.h"
#include "game/items/Talents.h"
#include "game/net/AccountMessages.h"
#include "game/net/HaterMessages.h"
#include "game/net/ServerReply.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/screens/UIQuickTaskPanel.h"

#include <algorithm>
#include <ranges>

namespace game {

REGISTER_COMPONENTS(UIRoleManagementPanel)

static GameProgressData& SavedGame() {
    // Needs a loaded game. OnShown returns early without one, before anything here reads it.
    return *GameProgressData::Instance();
}

static void Save() {
    SaveToUserSaveFile(SavedGame().UserID);
}

/// Returns null if the slot is empty, or its role has no valid profession.
static RoleData* FindRole(int index) {
    RoleData* role = SavedGame().FindRole(index);
    return role && IsProfession(role->ID) ? role : nullptr;
}

// Slots

void UIRoleManagementPanel::OnCreated() {
    OKButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
    deleteButton->clicked.Add(*this, [this] { OnDeleteButtonClick(); });
    MakeSlots();
}

void UIRoleManagementPanel::MakeSlots() {
    // Slots are added in the order of their indices, so roleCreateOrChoiceList[i] is the slot of
    // role i. The other methods rely on this.
    for (int index = 0; index < MAX_ROLE; ++index) {
        RoleCreateOrChoice& slot = GetWorld()->InstanceOf(*roleCreateOrChoice, parentTrans);
        slot.Owner()->name = "Slot" + ToText(index);
        slot.LoadData(index);
        slot.chooseRole.Add(*this, [this](int chosen) { Select(chosen); });
        slot.createRole.Add(*this, [this](int chosen) { OnNewButtonClick(chosen); });
        slot.ChooseRoleTog->SetGroup(RoleCreateOrChoiceToggleGroup);
        slot.Owner()->SetActive(true);
        roleCreateOrChoiceList.push_back(&slot);
    }
}

void UIRoleManagementPanel::OnShown() {
    const bool hasSavedGame = GameProgressData::Instance();
    parentTrans->SetActive(hasSavedGame);
    if (!hasSavedGame) return ShowOrHideSimilarBehaviorThing(false);
    // Comes before Init, so that the slots are drawn, and the first living role chosen, with the
    // roles that have just come back.
    FetchFreedRoles(SavedGame());
    Init();
    EnablePreviewCamera(true);
    UIManager::Inst().quickTaskPanelUI->HideQuickTaskPanel();
}

void UIRoleManagementPanel::Init() {
    ShowSlots();
    // The choice is cleared and all toggles are turned off first, so that the toggle switched on
    // afterwards really changes and reports its slot.
    CurrentChooseRoleIdx = kNone;
    RoleCreateOrChoiceToggleGroup->allowAllOff = true;
    for (const auto& slot : roleCreateOrChoiceList) slot->ChooseRoleTog->Switch(false);
    RoleCreateOrChoiceToggleGroup->allowAllOff = false;
    ChooseFirstLiving();
    // ChooseFirstLiving sets no index itself. It switches a toggle, whose event calls Select, so
    // this test relies on the event arriving before Switch returns.
    if (CurrentChooseRoleIdx != kNone) return;
    // Reached only if no role lives, so a full screen means that all are dead. With one slot free
    // and the others dead, isFull is false and createHint is shown.
    const bool isFull = std::ranges::all_of(std::views::iota(0, MAX_ROLE), FindRole);
    createHint->SetActive(!isFull);
    noSlotHint->SetActive(isFull);
    ShowOrHideSimilarBehaviorThing(false);
}

void UIRoleManagementPanel::ShowSlots() {
    const bool isTutorialOver = GameProgressData::TutorialFinished(TutorialFlag::TF_BATTLE_TUTORIAL_FINISHED);
    for (int index = 0; index < int(roleCreateOrChoiceList.size()); ++index) {
        RoleData* role = FindRole(index);
        // Changes the saved role itself, not a copy. Once the battle tutorial is over, a floor of
        // -1 becomes 0, while floor 3 stays 3.
        if (role && isTutorialOver) role->curFloor = std::max(role->curFloor, 0);
        roleCreateOrChoiceList[index]->Show(role, role ? HeadOf(role->profession) : nullptr);
    }
}

void UIRoleManagementPanel::ChooseFirstLiving() {
    for (int index = 0; index < int(roleCreateOrChoiceList.size()); ++index) {
        const RoleData* role = FindRole(index);
        // Dead roles are passed over. If none lives, no toggle is switched and the choice stays
        // kNone.
        if (role && role->isAlive) return roleCreateOrChoiceList[index]->ChooseRoleTog->Switch(true);
    }
}

// The chosen role

void UIRoleManagementPanel::Select(int RoleIndex) {
    // Set before the calls below, because UpdatePlayerInfo takes the role from this field and not
    // from a parameter.
    CurrentChooseRoleIdx = RoleIndex;
    ShowOrHideSimilarBehaviorThing(true);
    if (const RoleData* role = FindRole(RoleIndex))
        SetOKBT(role->isAlive ? OKButtonText::OBT_ENTERGAME : OKButtonText::OBT_REDEEM);
    UpdateInfoPanel(RoleIndex);
    UpdatePlayerInfo();
}

void UIRoleManagementPanel::SetOKBT(OKButtonText text) {
    // The button's word and its action change together: OnOKButtonClick decides by okBT, never by
    // the text.
    okBT = text;
    OKBText->text = text == OKButtonText::OBT_REDEEM ? "赎回" : "进入游戏";
}

void UIRoleManagementPanel::ShowOrHideSimilarBehaviorThing(bool value) {
    for (Object* shown : {AvatorImage.Get(), registerAvatorControl->Owner(), deleteButton->Owner(), OKButton->Owner(),
                          PowerTextImage.Get()})
        shown->SetActive(value);
    // The hint takes the place of the details, so exactly one of the two is asked to show.
    NoRoleTipText->SetActive(!value);
}

void UIRoleManagementPanel::UpdateInfoPanel(int RoleIndex) {
    const RoleData* role = FindRole(RoleIndex);
    if (!role) return HidePreview();
    ShowPreview(*role, RoleIndex, !role->avatarData.Clothes.Path.empty());
}

void UIRoleManagementPanel::UpdatePlayerInfo() {
    const RoleData* role = FindRole(CurrentChooseRoleIdx);
    const auto info = role ? GetPlayerInfo(role->ID, role->curLevel) : std::nullopt;
    // The numbers need a role, an entry for its profession and level, and a bag. If one is
    // missing, the numbers shown before are left as they are.
    if (info && SavedGame().FindBag(CurrentChooseRoleIdx))
        registerAvatorControl->UpdatePlayerInfo(*info, GetEquipAttributes(CurrentChooseRoleIdx), role->curFloor);
}

bool UIRoleManagementPanel::LearnsOfFreedRoles() {
    // Needs a chosen slot for which FindRole returns a role. The index is copied because Init
    // resets it and may choose another: if slot 3 is chosen and the role in slot 1 comes back,
    // Init can select slot 1, and the last Switch returns to slot 3.
    const int chosen = CurrentChooseRoleIdx;
    // A living role ends the test here, so the server is asked only about dead ones.
    if (FindRole(chosen)->isAlive || !FetchFreedRoles(SavedGame())) return false;
    Init();
    roleCreateOrChoiceList[chosen]->ChooseRoleTog->Switch(true);
    return true;
}

// Making and deleting

void UIRoleManagementPanel::OnNewButtonClick(int Index) {
    // Role, bag and talents share one index and are made together, just as RemoveRole clears them
    // together. Whatever the slot held before is replaced.
    RoleData& role = SavedGame().Roles[Index].emplace();
    if (GameProgressData::TutorialFinished(TutorialFlag::TF_BATTLE_TUTORIAL_FINISHED)) role.curFloor = 0;
    SavedGame().BagItems[Index].emplace();
    SavedGame().TalentProgress[Index].emplace();
    // The saved floor belongs to the role that had this slot before.
    if (Index == SavedGame().CurrentRoleIdx) ForgetFloor(SavedGame());
    CurrentChooseRoleIdx = Index;
    UIRegister& screens = *UIManager::Inst().RegisterUI;
    screens.ShowRoleCreationProfessionPanel(Index, true);
    screens.ShowRoleManagementPanel(false, RoleManagementStatus::RMS_STARTGAME);
}

void UIRoleManagementPanel::RemoveRole(int Index) {
    // An index outside the slots, such as kNone, is ignored. Nothing is saved here; DeleteRole
    // does that itself.
    if (Index < 0 || Index >= MAX_ROLE) return;
    SavedGame().Roles[Index].reset();
    SavedGame().BagItems[Index].reset();
    SavedGame().TalentProgress[Index].reset();
}

static void CloseQuestion() {
    UIManager::Inst().ShowDialogYesNoPanel(false);
}

void UIRoleManagementPanel::OnDeleteButtonClick() {
    // The test for kNone has to come first, since LearnsOfFreedRoles looks at the chosen role. If
    // roles came back, the question is dropped, as the player should first see the new state.
    if (CurrentChooseRoleIdx == kNone || LearnsOfFreedRoles()) return;
    const std::string question = FindRole(CurrentChooseRoleIdx)->isAlive
                                     ? Localization::TEXT_DELETEROLE()
                                     : LocalizationMgr::Get("TEXT_DELETEFALLENROLE");
    UIManager::Inst().ShowDialogYesNoPanel(
        true, question, [this] { DeleteRole(); }, CloseQuestion);
}

/// Asks the server to withdraw a dead role. Returns the reply with the role's coins, or nothing if the request fails.
static std::optional<BaseResMessage> RemoveHaterTask(int roleIdx) {
    RemoveHaterTaskReqMessage request;
    request.UserID = SavedGame().UserID;
    request.CurrentRoleIdx = roleIdx;
    const auto reply = AskServer(request);
    if (reply) return *reply;
    reply.LogFailure();
    return std::nullopt;
}

void UIRoleManagementPanel::DeleteRole() {
    const RoleData* role = SavedGame().FindRole(CurrentChooseRoleIdx);
    if (!role) return;
    CloseQuestion();
    // The question can have been open for a while.
    if (LearnsOfFreedRoles()) return;
    // A living role is deleted without asking the server. A dead one must first be withdrawn
    // there; if that fails, the role stays in its slot and a tip says so.
    if (!role->isAlive && !RemoveHaterTask(CurrentChooseRoleIdx))
        return UIManager::Inst().ShowTipPanel(true, Localization::TEXT_CANNOTDELETEROLE());
    RemoveRole(CurrentChooseRoleIdx);
    // Redraws the slots and chooses anew, since the kept index now points to an empty slot. Saving
    // comes last, so that floors raised by ShowSlots are stored as well.
    Init();
    Save();
}

// Buying back

void UIRoleManagementPanel::OnOKButtonClick() {
    if (CurrentChooseRoleIdx == kNone) return;
    okBT == OKButtonText::OBT_REDEEM ? AskToRedeem() : EnterGame();
}

void UIRoleManagementPanel::AskToRedeem() {
    if (LearnsOfFreedRoles()) return;
    // The price is copied into the answer's handler, so the player pays exactly what the question
    // named. Without a COST_REDEEM entry it is a default Price.
    const Price price = GetOtherCost("COST_REDEEM").value_or(Price());
    UIManager::Inst().ShowDialogYesNoPanel(
        true, Format(Localization::TEXT_REDEEMROLECOST(), GenCostAndCostTypeString(price)),
        [this, price] { RedeemRole(price); }, CloseQuestion);
}

void UIRoleManagementPanel::RedeemRole(Price price) {
    CloseQuestion();
    UIManager& ui = UIManager::Inst();
    // Tested before the role's own coins are added below, so they can't help to pay. If the price
    // is 100 coins, the player has 80 and the role holds 50, the purchase is refused.
    if (!IsEnough(price))
        return ui.ShowDialogOKPanel(true,
                                    Format(Localization::TEXT_COSTNOTENOUGH(), GenCostTypeString(price.currency)));
    if (LearnsOfFreedRoles()) return;
    const auto result = RemoveHaterTask(CurrentChooseRoleIdx);
    // Up to here nothing has been paid or changed by the purchase, so a failed request can simply
    // end it.
    if (!result) return ui.ShowDialogOKPanel(true, Localization::TEXT_CANNOTDELETEROLE());

    // The reply carries the role's two balances, which go back to the player before the price is
    // taken off.
    AddBalance(CurrencyType::CT_COIN, result->IntArg);
    AddBalance(CurrencyType::CT_HATERCOIN, result->IntArg2);
    Revive(CurrentChooseRoleIdx);
    DecreaseCost(price);
    // Only this slot is redrawn. Init would choose the first living role, which may be another
    // one.
    RoleCreateOrChoice& slot = *roleCreateOrChoiceList[CurrentChooseRoleIdx];
    slot.ShowAlive(true);
    slot.ShowLevel(*FindRole(CurrentChooseRoleIdx));
    SetOKBT(OKButtonText::OBT_ENTERGAME);
    UpdatePlayerInfo();
    ui.ShowDialogOKPanel(true, Format(Localization::TEXT_REDEEMTIP(), result->IntArg, result->IntArg2));
    Save();
}

// Entering the game

/// All roles share the quick-use bar, so it is filled anew with what this one carries.
static void ChangeTo(int roleIdx) {
    // Stores the new index and compares the old one in a single step. Going from role 1 to role 3
    // refills the bar; entering with role 3 again returns here and leaves the bar alone.
    if (std::exchange(SavedGame().CurrentRoleIdx, roleIdx) == roleIdx) return;
    SavedGame().UpdateItemCountDict();
    QuickUseBar quickUse;
    quickUse.ForgetMissingItems();
    quickUse.FillFreeSlots();
}

void UIRoleManagementPanel::EnterGame() {
    UIManager& ui = UIManager::Inst();
    GlobalVariables& variables = GlobalVariables::Instance();
    ui.josystickPanel->ResetBuffStatus();
    // Comes before the conversion below, so that the account, and the request made from it, carry
    // the index of the role that is entering.
    ChangeTo(CurrentChooseRoleIdx);
    auto account = ToRegisterOrLoginResMessage(SavedGame());
    if (!account) return Log::Warning("Failed to convert from GameProgressData to RegisterOrLoginResMessage");
    variables.userData = account;

    UpdateRoleInfoReqMessage request;
    request.UserID = SavedGame().UserID;
    // An account without roles or bags sends empty text in their place.
    request.Roles = account->Roles.value_or("");
    request.BagItems = account->BagItems.value_or("");
    request.CurrentRoleIdx = account->CurrentRoleIdx;
    // The screen is closed only after the server has accepted the roles. On failure it stays open,
    // and the player can try again.
    if (const auto reply = AskServer(request); !reply) return reply.ShowFailure();

    EnablePreviewCamera(false);
    ui.RegisterUI->ShowRoleManagementPanel(false, RoleManagementStatus::RMS_STARTGAME);
    ui.ShowLoadingPanel(true);
    // If Status is RMS_STARTGAME here, shoulLoadSave keeps its value and the game starts with
    // GS_INIT. For the other three it is cleared and GS_INITROLE is used.
    if (Status != RoleManagementStatus::RMS_STARTGAME) variables.shoulLoadSave = false;
    variables.status = Status == RoleManagementStatus::RMS_STARTGAME ? GameStatus::GS_INIT : GameStatus::GS_INITROLE;
}

} // namespace game
