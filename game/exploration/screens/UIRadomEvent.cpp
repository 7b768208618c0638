/*
 * Leads a random event from opening the dialog to paying its result. UIRadomEvent has
 * RadomEventPanel load the event and then scales the dialog up; the panel copies the state of its
 * RandomEvent to the widgets and passes the chosen condition IDs back. Confirming, or taking a
 * branch that ends in a result, yields a settlement. The panel closes first and presents that
 * settlement afterwards, and the event's object is settled before the game is saved. Closing
 * always goes through HidePanel, whose event makes UIRadomEvent play the clip backwards.
 */
#include "game/exploration/screens/UIRadomEvent.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/ui/Interface.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/resources/ResManager.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/objects/RadomEventBox.h"
#include "game/exploration/scene/player/Death.h"
#include "game/items/screens/ItemIntake.h"

namespace game {

REGISTER_COMPONENTS(SingleChoice, RadomEventPanel, UIRadomEvent)

// Results

/// Does nothing if the event's object is gone.
static void SettleAndSave(const Ref<RadomEventBox>& source) {
    if (!source) return;
    source->Settle();
    GlobalInstance::Instance()->Save();
}

static void PresentItem(const EventSettlement& settlement, const Ref<RadomEventBox>& source) {
    // A settlement without an item ends here, before the event's object is settled.
    if (!settlement.item) return;
    UIManager::Inst().ShowItemInfoPanel(true, settlement.item);
    if (settlement.leftOver) AskToMakeRoom(settlement.leftOver);
    // The event doesn't wait for the answer: its price is paid, and part of its reward may be in the bag.
    SettleAndSave(source);
}

static void PresentHP(const EventSettlement& settlement) {
    UIManager& ui = UIManager::Inst();
    ui.playerBattleStatusPanel->UpdateHP();
    if (settlement.isDeadly) AskHowToGoOn();
    const int change = settlement.result.RAndP;
    // A gain is drawn as a cure and a loss without an element: 15 uses E_CURE, -15 uses E_NONE.
    // Zero counts as no cure.
    ui.PopHurtText(BattleManager::Instance().player->Owner()->Place().Position(), change, BattleRoleType::Player,
                   HurtType::HT_NORMAL, change >= 1 ? Element::E_CURE : Element::E_NONE);
}

static void Present(const EventSettlement& settlement, const Ref<RadomEventBox>& source) {
    const auto type = ResultType(settlement.result.ResultEnumType);
    // PresentItem settles the event itself, so this path must not reach the call at the end.
    if (type == ResultType::Item) return PresentItem(settlement, source);
    if (type == ResultType::Hp) PresentHP(settlement);
    if (type == ResultType::Coin) UIManager::Inst().ShowTipPanel(true, settlement.result.ResultContent);
    SettleAndSave(source);
}

// Choices

void SingleChoice::OnCreated() {
    singleChoiceTog->changed.Add([this](bool on) {
        // Only switching on counts as a choice. LoadConditionData can therefore switch the toggle
        // off without reporting anything.
        if (on) choiceResult.Raise(conditionID_);
    });
}

void SingleChoice::LoadConditionData(int conditionID) {
    conditionID_ = conditionID;
    ConditionContentText->text = Condition_Condition::GetData(conditionID)->ConditionContent;
    singleChoiceTog->Switch(false);
}

/// Shows one widget for each condition, and hides the rest.
template <class Choice>
static void LoadChoices(const std::vector<Choice*>& widgets, const std::vector<int>& conditions) {
    // With four widgets and two conditions, the first two are loaded and the other two hidden.
    // Conditions beyond the last widget are not shown.
    for (std::size_t i = 0; i < widgets.size(); ++i) {
        widgets[i]->Owner()->SetActive(i < conditions.size());
        if (i < conditions.size()) widgets[i]->LoadConditionData(conditions[i]);
    }
}

// The dialog

void RadomEventPanel::OnCreated() {
    ChooseGroup = ChooseGroupTran->GetAllBelow<SingleChoice>(true);
    BranchChoiceGroup = BranchChoiceGroupTran->GetAllBelow<BranchChoice>(true);
    // The toggles only record a choice, which ConfirmBtn settles later. A branch button acts at
    // once.
    for (SingleChoice* toggle : ChooseGroup)
        toggle->choiceResult.Add([this](int conditionID) { radomEvent.DisposeSingleChoice(conditionID); });
    for (BranchChoice* button : BranchChoiceGroup)
        button->choiceResult.Add([this](int conditionID) { DisposeBranchChoice(conditionID); });
    ConfirmBtn->clicked.Add([this] { DisposeResult(); });
    CloseBtn->clicked.Add([this] { HidePanel(); });
}

bool RadomEventPanel::LoadData(int eventID, RadomEventBox& source) {
    // An unknown event leaves the source and the widgets as they were, and the caller then doesn't
    // open the dialog.
    if (!radomEvent.LoadData(eventID)) return false;
    TriggerGameObject = &source;
    // The dialog borrows its picture from the object in the scene, which needs a child named
    // "Picture" with a SpriteRenderer.
    EventImg->sprite = source.Owner()->Find("Picture")->Get<SpriteRenderer>()->sprite;
    LoadDataToUI();
    return true;
}

void RadomEventPanel::LoadDataToUI() {
    const RadomEventType type = radomEvent.CurrentType();
    EventNameText->text = radomEvent.Row()->EventName;
    EventContentText->text = radomEvent.Row()->EventContent;
    NeedGroup->SetActive(type == RadomEventType::ImageAndButton);
    ChooseGroupTran->SetActive(type == RadomEventType::ChooseGroupAndButton);
    BranchChoiceGroupTran->SetActive(type == RadomEventType::BranchChoiceGroup);
    // Tapping a branch is already the decision, so there is nothing to confirm.
    ConfirmBtn->Owner()->SetActive(type != RadomEventType::BranchChoiceGroup);

    const std::vector<int>& choices = radomEvent.Choices();
    // Both groups are filled whatever the type is; the one that doesn't fit is hidden through its
    // parent above.
    LoadChoices(ChooseGroup, choices);
    LoadChoices(BranchChoiceGroup, choices);
    if (const auto itemID = radomEvent.NeedItemID()) {
        NeedImg->sprite = ResManager::GetSprite(*itemID, true);
        // The text comes from the first condition, so an event that needs an item must have at
        // least one.
        NeedText->text = Condition_Condition::GetData(choices.front())->ConditionContent;
    }
    ShowNeededItem();
}

void RadomEventPanel::ShowNeededItem() {
    const bool isLacking = radomEvent.LacksNeededItem();
    NeedImg->color = Color{}.WithAlpha(isLacking ? 0.5f : 1);
    ConfirmBtn->interactable = !isLacking;
}

/// The game goes on while the dialog is open: the player can eat the needed item, or use a return card.
void RadomEventPanel::OnFrame(float) {
    // The panel stays active while it is closed, so this runs without a loaded event too.
    if (!radomEvent.Row()) return;
    if (!TriggerGameObject) return HidePanel();
    ShowNeededItem();
}

void RadomEventPanel::DisposeBranchChoice(int conditionID) {
    // A button can still be tapped while the dialog shrinks, when its event has already been
    // cleared.
    if (!radomEvent.Row()) return;
    // A branch has three outcomes: it leads to a result, it ends the event without one, or it
    // loads a further step that this same dialog shows.
    if (radomEvent.DisposeBranchChoice(conditionID)) return DisposeResult();
    if (!radomEvent.Row()) return HidePanel();
    LoadDataToUI();
    // The same buttons now carry new choices, and the second tap of a double tap must not pick one
    // of them.
    GetWorld()->Get<Interface>().IgnoreDoubleTap();
}

void RadomEventPanel::DisposeResult() {
    const auto settlement = radomEvent.DisposeResult(BattleManager::Instance().playerInfo);
    // Without a settlement the dialog stays open and nothing is paid.
    if (!settlement) return;
    // HidePanel clears TriggerGameObject, so the reference is copied first for Present.
    const Ref<RadomEventBox> source = TriggerGameObject;
    // Closing shows the joystick, which the question about a full bag has to hide again.
    HidePanel();
    Present(*settlement, source);
}

void RadomEventPanel::HidePanel() {
    hideRadomEventPanel.Raise();
    radomEvent.InitData();
    TriggerGameObject = nullptr;
}

// Opening and closing

void UIRadomEvent::OnCreated() {
    radomEventPanel->hideRadomEventPanel.Add([this] { HideRadomEventPanel(); });
}

void UIRadomEvent::ShowRadomEventPanel(int eventID, RadomEventBox& source) {
    if (radomEventPanel->LoadData(eventID, source)) Animate(true);
}

void UIRadomEvent::HideRadomEventPanel() {
    // The shade is active only while the dialog is open, so closing it twice doesn't replay the
    // clip.
    if (shade->ActiveInHierarchy()) Animate(false);
}

void UIRadomEvent::Animate(bool isOpening) {
    ClipState& clip = *RadomEventAnim->State("CommonScaleAnim");
    // Closing starts at the clip's end and runs backwards at double speed, so a clip of 0.4
    // seconds takes 0.2. The shade and the joystick switch at once, without waiting for it.
    clip.time = isOpening ? 0 : clip.Length();
    clip.speed = isOpening ? 1 : -2;
    RadomEventAnim->Play();
    shade->SetActive(isOpening);
    UIManager::Inst().ShowJoystick(!isOpening);
}

} // namespace game
