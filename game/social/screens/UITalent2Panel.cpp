/*
 * Runs the talent window from tab to tree to icon. A tab change drops the selection and swaps in
 * the current role's tree for that category; an icon click selects a node, and the operation
 * button awakens it, refreshes everything that depends on it and saves. Trees are built on first
 * need and kept in areas_. Counting for the red points uses the same lookup, so it can build trees
 * that haven't been shown yet.
 */
#include "game/social/screens/UITalent2Panel.h"

#include "engine/scene/World.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/items/Prices.h"

namespace game {

REGISTER_COMPONENTS(Talent2ToggleControl, UITalent2Panel)

using enum TalentCategory;

// Tabs

Toggle& Talent2ToggleControl::ToggleOf(TalentCategory category) const {
    // The order must match the values of TalentCategory. A value outside the three makes at()
    // throw instead of reading past the array.
    return *std::array{BattleTalentTog, ExploreTalentTog, PropTalentTog}.at(int(category));
}

void Talent2ToggleControl::OnCreated() {
    for (const TalentCategory category : {TC_BATTLE, TC_EXPLORE, TC_PROP})
        ToggleOf(category).changed.Add(*this, [this, category](bool isOn) {
            if (!isOn) return;
            BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
            changeType.Raise(category);
        });
}

// Reads the answer from the toggles, so there is no second copy to keep in step. Prop is what
// remains when neither of the other two is on.
TalentCategory Talent2ToggleControl::Category() const {
    if (BattleTalentTog->On()) return TC_BATTLE;
    return ExploreTalentTog->On() ? TC_EXPLORE : TC_PROP;
}

void Talent2ToggleControl::SetCategory(TalentCategory category) {
    ToggleOf(category).Switch(true);
}

void Talent2ToggleControl::ShowRedPoint(TalentCategory category, bool isShow) {
    std::array{BattleRedPointImage, ExploreRedPointImage, PropRedPointImage}.at(int(category))->SetActive(isShow);
}

// What the window shows

static void Close() {
    UIManager& ui = UIManager::Inst();
    BattleManager::Instance().PlayUISFX(UISFXType::UIClose);
    ui.ShowTalent2Panel(false);
    ui.UIBagPanelShow(true);
    ui.JudgeBattleNewGuideProgress();
}

void UITalent2Panel::OnCreated() {
    closeButton->clicked.Add(*this, Close);
    operationButton->clicked.Add(*this, [this] { OnOperationButtonClick(); });
    resetButton->clicked.Add(*this, [this] { OnResetButtonClick(); });
    talentToggleControl->changeType.Add(*this, [this](TalentCategory category) { ShowIconArea(category); });
}

void UITalent2Panel::Init() {
    talentToggleControl->SetCategory(TC_BATTLE);
    UpdateTalentPoint();
    // Called here as well, so that the tree is refreshed for the current role whether or not
    // selecting the tab raises a change.
    ShowIconArea(TC_BATTLE);
    UpdateRedPoints();
}

Talent2IconArea* UITalent2Panel::FindIconArea(int professionID, TalentCategory category) {
    const Trees* professions[] = {&balancerTalentIconAreas,  &attackerTalentIconAreas, &defenderTalentIconAreas,
                                  &indignantTalentIconAreas, &luckydogTalentIconAreas, &collectorTalentIconAreas};
    // The IDs are taken as consecutive from BALANCER_ID, in the order of the table above:
    // BALANCER_ID + 2 gives index 2, the defender's trees. A new profession needs its entry at the
    // matching place.
    const int profession = professionID - int(AvatarProfessionID::BALANCER_ID);
    if (profession < 0 || profession >= int(std::size(professions))) return nullptr;

    const Template& tree = *professions[profession]->at(int(category));
    // A reference into the map, so assigning area below also stores it. The key is the template,
    // so professions that name the same one share a single tree.
    Talent2IconArea*& area = areas_[&tree];
    if (area) return area;
    area = GetWorld()->Instance(tree.Root(), scrollArea->Owner()).Get<Talent2IconArea>();
    // Starts hidden, because a count for the red points may create it while another tab is
    // showing. ShowIconArea activates it.
    area->Owner()->SetActive(false);
    area->Build(*lineTemplate);
    // Connected only at creation. The tree is kept, so doing this on each visit would make one
    // click run the handler several times.
    for (Talent2Icon* icon : area->Icons()) icon->clicked.Add(*this, [this, icon] { OnIconClick(*icon); });
    return area;
}

void UITalent2Panel::ShowIconArea(TalentCategory category) {
    // The selected icon belongs to the tree that is about to be hidden, so it is dropped first,
    // and the tip and the operation button with it.
    Select(nullptr);
    if (CurrentIconArea) CurrentIconArea->Owner()->SetActive(false);
    const auto talents = RoleTalents::OfCurrentRole();
    CurrentIconArea = talents ? FindIconArea(talents->Role().ID, category) : nullptr;
    // The old tree is hidden by now, so without a current role or with an unknown profession the
    // area stays empty.
    if (!CurrentIconArea) return;
    CurrentIconArea->Owner()->SetActive(true);
    CurrentIconArea->Init(*talents);
    scrollArea->content = RectTransform::Of(CurrentIconArea->Owner());
}

void UITalent2Panel::UpdateTalentPoint() {
    const auto talents = RoleTalents::OfCurrentRole();
    talentPointText->text = Format(Localization::TEXT_AVAILABLE_TALENT_POINTS(), talents ? talents->Points() : 0);
    resetButton->interactable = talents && talents->AnyAwakened();
}

int UITalent2Panel::IconAreaCanAwakeNum(const RoleTalents& talents, TalentCategory category) {
    const Talent2IconArea* area = FindIconArea(talents.Role().ID, category);
    return area ? area->CanAwakeNum(talents) : 0;
}

void UITalent2Panel::UpdateRedPoints() {
    const auto talents = RoleTalents::OfCurrentRole();
    // Summed anew each time. Counts of 2, 0 and 1 mark the first and the last tab, give
    // canAwakeNum 3 and light the talent button.
    canAwakeNum = 0;
    for (const TalentCategory category : {TC_BATTLE, TC_EXPLORE, TC_PROP}) {
        const int count = talents ? IconAreaCanAwakeNum(*talents, category) : 0;
        talentToggleControl->ShowRedPoint(category, count > 0);
        canAwakeNum += count;
    }
    UIManager::Inst().keysPanel->ShowTalentRedPoint(canAwakeNum > 0);
}

// Null clears the selection. The old icon is unmarked before the new one is marked, so selecting
// the same icon twice leaves it marked. A non-null icon presumes a current role.
void UITalent2Panel::Select(Talent2Icon* icon) {
    if (currentTalentIcon) currentTalentIcon->SetSelected(false);
    currentTalentIcon = icon;
    if (icon) icon->SetSelected(true);
    operationButton->interactable = icon && RoleTalents::OfCurrentRole()->CanAwaken(icon->Node());
    UpdateInfo();
}

void UITalent2Panel::UpdateInfo() {
    tipIcon->Owner()->SetActive(currentTalentIcon);
    noSelectionHint->SetActive(!currentTalentIcon);
    if (!currentTalentIcon) {
        tipTitle->text = tipText1->text = tipText2->text = "";
        return;
    }
    const TalentNode& node = currentTalentIcon->Node();
    tipTitle->text = LocalizationMgr::Get(currentTalentIcon->TitleTerm);
    tipText1->text = RoleTalents::OfCurrentRole()->Describe(node);
    tipText2->text = FindTalentData(node.Type)->Desc;
    tipIcon->Mirror(*currentTalentIcon);
}

// What the player does

/// The role in play has a copy of its energy.
static void UpdateLiveEnergy(const RoleData& role) {
    BattleManager::Instance().playerInfo.maxEnergyCnt = role.maxEnergyCnt;
    UIManager::Inst().playerBattleStatusPanel->UpdatePlayerInfo();
}

void UITalent2Panel::OnIconClick(Talent2Icon& icon) {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    Select(&icon);
    UIManager::Inst().JudgeBattleNewGuideProgress();
}

void UITalent2Panel::OnOperationButtonClick() {
    UIManager& ui = UIManager::Inst();
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    auto talents = RoleTalents::OfCurrentRole();
    // Awaken tells whether it succeeded. If not, nothing is refreshed or saved, and the selection
    // stays as it was.
    if (currentTalentIcon && talents->Awaken(currentTalentIcon->Node())) {
        if (currentTalentIcon->Node().Type == TalentType::TT_ENERGY) UpdateLiveEnergy(talents->Role());
        // The node has just been awakened. Select decides about the button again at the next icon.
        operationButton->interactable = false;
        UpdateTalentPoint();
        UpdateRedPoints();
        CurrentIconArea->Init(*talents);
        UpdateInfo();
        GlobalInstance::Instance()->Save();
        // The tip is optional: an icon may lack the trigger, and an ID of -1 also means that there
        // is none to show.
        const auto* tip = currentTalentIcon->Owner()->Get<ITipTrigger>();
        if (tip && tip->GetTipID() != -1) ui.ShowTipWithTextAndImagePanel(true, tip->GetTipID());
    }
    // Outside the block above, so the guide is asked even if nothing was awakened.
    if (!GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_TALENT)) ui.JudgeBattleNewGuideProgress();
}

void UITalent2Panel::OnResetButtonClick() {
    UIManager& ui = UIManager::Inst();
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    // Without an entry for this cost, a default Price is used.
    const Price price = GetOtherCost("COST_RESET_TALENT").value_or(Price());
    // Runs only when the player confirms, after this method has returned, so it keeps its own copy
    // of the price. That is the price shown in the question, and so the one that is charged.
    const auto reset = [this, &ui, price] {
        ui.ShowDialogYesNoPanel(false);
        // The payment comes first, and the talents are reset only if it succeeds. Otherwise a
        // message names the missing currency.
        if (DecreaseCost(price)) return ResetTalentPoints();
        ui.ShowDialogOKPanel(true, Format(Localization::TEXT_COSTNOTENOUGH(), GenCostTypeString(price.currency)),
                             [&ui] { ui.ShowDialogOKPanel(false); });
    };
    ui.ShowDialogYesNoPanel(true, Format(Localization::TEXT_RESETTALENTCOST(), GenCostAndCostTypeString(price)), reset,
                            [&ui] { ui.ShowDialogYesNoPanel(false); });
}

void UITalent2Panel::ResetTalentPoints() {
    auto talents = RoleTalents::OfCurrentRole();
    talents->Reset();
    // Done without asking for node types, unlike after an awakening, since an energy talent may
    // have been among those reset.
    UpdateLiveEnergy(talents->Role());
    UpdateTalentPoint();
    // Takes the category from the tabs, so the player stays on the same one. This also clears the
    // selection, whose tip would still describe the state before the reset.
    ShowIconArea(talentToggleControl->Category());
    UpdateRedPoints();
    GlobalInstance::Instance()->Save();
}

} // namespace game
