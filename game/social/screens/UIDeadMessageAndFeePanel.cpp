#include "game/social/screens/UIDeadMessageAndFeePanel.h"

#include "engine/base/DeveloperMode.h"
#include "game/battle/BattleControl.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/items/Inventory.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/records/GameProgressData.h"
#include "game/social/HaterPublishing.h"
#include "game/social/screens/UIBarrageTextPanel.h"

namespace game {

REGISTER_COMPONENTS(UIDeadMessageAndFeePanel)

namespace {

UIManager& UI() {
    return UIManager::Inst();
}

BattleControl& Battle() {
    return *GlobalInstance::Instance()->battleField;
}

/// Returns the tip that says why the mushrooms or the words are refused, or an empty text.
std::string FindObjection(const HaterPublication& publication) {
    const int mushrooms = int(publication.mushroomIDs.size());
    if (mushrooms < 1 || mushrooms > MushroomToggleControl::kMostChosen)
        return Localization::TEXT_MUSHROOMCOUNTMUSTBETWEEN1ANDS();
    std::string word;
    if (GlobalVariables::Instance().textFilter.ShouldFilt(publication.lastWords, word))
        return Format(Localization::TEXT_TEXTHASSENSITIVEWORD(), word);
    return "";
}

void ShowLastWords(const HaterPublication& publication) {
    GameProgressData& savedGame = *GameProgressData::Instance();
    const DeadMessageInfo words{savedGame.UserID, savedGame.Name.value_or(""), savedGame.CurrentRole()->curLevel,
                                publication.lastWords, publication.position};
    savedGame.DeadMessageDatas.push_back(words);
    UI().ShowBarrageTextPanel(true);
    UI().BarrageTextPanelUI->AddDeadMessageInfo(words);
}

void RefuseFee(FeeProblem problem) {
    const std::string reason = problem == FeeProblem::TooLow ? Format(Localization::UI_FEETOOLOW(), MIN_FEE)
                                                             : Localization::UI_COINNOTENOUGH();
    UI().ShowDialogOKPanel(true, reason, [] { UI().ShowDialogOKPanel(false); });
}

void GoToRoleManagement() {
    UI().RegisterUI->ShowRoleManagementPanel(true, RoleManagementStatus::RMS_DIE);
    GlobalVariables::Instance().status = GameStatus::GS_ROLEMANAGEMENT;
}

/// The role can't make room any more, so its last find goes where a restart would put it.
void StoreWaitingItem() {
    const ItemPointer item = std::exchange(UI().bagPanel->waiting, {}).item;
    if (item) Inventory().Storage().PutIntoOneCell(item);
}

void BecomeHater() {
    StoreWaitingItem();
    UI().ShowDeadMessageAndFeePanel(false);
    UI().ShowDialogRevivePanel(false);
    Battle().SwitchToExplore();
    BattleManager::Instance().player->ShowHaterNameText(true);
    UI().ShowDialogHaterPanel(true, Localization::UI_ISALREADYHATER(), GoToRoleManagement);
}

} // namespace

void UIDeadMessageAndFeePanel::OnCreated() {
    deadMessageInputField->limit = kLongestLastWords;
    OKButton->clicked.Add(*this, [this] { GenerateHater(false); });
    GenerateFakeHaterButton->clicked.Add(*this, [this] { GenerateHater(true); });
    RandomButton->clicked.Add(*this, [this] {
        haterPToggleControl->Randomize();
        mushroomToggleControl->Randomize();
    });
    CloseButton->clicked.Add(*this, [] { UI().ShowDeadMessageAndFeePanel(false); });
}

void UIDeadMessageAndFeePanel::OnShown() {
    haterMushroomTips->text.clear();
    GenerateFakeHaterButton->Owner()->SetActive(DeveloperMode::On());
}

void UIDeadMessageAndFeePanel::SetType(DeadMessageAndFeeType type) {
    type_ = type;
    const bool hasFee = type != DeadMessageAndFeeType::T_DEADMESSAGE;
    feeText->Owner()->SetActive(hasFee);
    feeInputField->Owner()->SetActive(hasFee);
}

HaterPublication UIDeadMessageAndFeePanel::ReadChoices(bool isFake) const {
    const PlayerControl& player = *BattleManager::Instance().player;
    const glm::vec3 place = player.Owner()->Place().Position();
    HaterPublication publication;
    publication.lastWords = Trim(deadMessageInputField->GetText());
    if (publication.lastWords.empty()) publication.lastWords = Localization::UI_THISGUYISLAZY();
    if (type_ == DeadMessageAndFeeType::T_DEADMESSAGEANDFEE)
        publication.fee = ParseNumber<int>(feeInputField->GetText()).value_or(0);
    publication.preset = haterPToggleControl->GetP();
    publication.mushroomIDs = mushroomToggleControl->ChosenIDs();
    publication.position = {place.x, place.y, place.z};
    publication.battlePower = player.BattlePower;
    publication.isFake = isFake;
    return publication;
}

void UIDeadMessageAndFeePanel::GenerateHater(bool isFake) {
    const HaterPublication publication = ReadChoices(isFake);
    if (const std::string objection = FindObjection(publication); !objection.empty())
        return UI().ShowTipPanel(true, objection);
    ShowLastWords(publication);
    if (const FeeProblem problem = CheckFee(publication, Battle().UnpaidLoss()); problem != FeeProblem::None)
        return RefuseFee(problem);

    if (!isFake) Battle().SendRequestAfterPlayerDie();
    GlobalInstance::Instance()->SaveStatus();
    if (!PublishHater(publication))
        UI().ShowTipPanel(true, Localization::UI_RETRY());
    else if (isFake)
        UI().ShowTipPanel(true, "Generate Fake Hater Succeeded!");
    else
        BecomeHater();
    // Also after a failure, since the lost fight may be paid for by then.
    GlobalInstance::Instance()->Save();
}

} // namespace game
