/*
 * Drives the wheel through its states Idle, WaitingForVideo and Spinning. The coin button and the
 * ad button both start with PickAward, and both ways meet in Spin, which plays the clip of the
 * picked award. OnAnimComplete then grants the pick, saves and returns to Idle. Callbacks that
 * arrive in another state are ignored. The turn counters live in PlayerSet and are read again
 * whenever the buttons are refreshed.
 */
#include "game/stores/screens/LuckyWheel.h"

#include "game/core/save/PlayerSet.h"
#include "game/designdata/Localization.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/items/ItemFactory.h"
#include "game/items/screens/BagWindow.h"
#include "game/stores/scene/AdsManager.h"

namespace game {

REGISTER_COMPONENTS(LuckyAward, LuckyWheelControl, WheelControl, Panel_LuckyWheel)

void LuckyAward::LoadData(const WheelAward& award) {
    cell->SetData(GenerateBagItemDataWithID(award.ID));
    cell->SetNumText(Format("× {0}", award.count));
}

// The awards and the buttons

void LuckyWheelControl::GetLuckyWheelData() {
    if (const auto data = RequestWheelAwards()) Init(*data);
}

void LuckyWheelControl::Init(std::string_view data) {
    // An award's cell is used below as an index into LuckyAwardList, so it must be smaller than
    // the count passed here.
    const std::vector<WheelAward> awards = ParseWheelAwards(data, int(LuckyAwardList.size()));
    awards_ = WheelAwards(awards);
    for (const WheelAward& award : awards) LuckyAwardList[award.cell]->LoadData(award);
}

void LuckyWheelControl::OnCreated() {
    OnPress(*this, *LuckyBtn, [this] { StartLuckyWheel(); });
    OnPress(*this, *AdsBtn, [this] { AdsBtnClick(); });
}

void LuckyWheelControl::OnShown() {
    CostNum->text = ToText(WheelSpinPrice().amount);
    // The awards are fetched only while there are none, so a failed fetch is tried again the next
    // time the wheel is shown.
    if (awards_.Empty()) GetLuckyWheelData();
    ShowTurns();
}

void LuckyWheelControl::ShowTurns() {
    LuckyBtn->interactable = IsEnough(WheelSpinPrice());
    // This must come before ControlLuckyWheelConsume, which can turn the ad button off but never
    // on.
    AdsBtn->interactable = true;
    ControlLuckyWheelConsume();
}

// Exactly one of the two buttons is visible. With 2 coin turns and 5 video turns the coin button
// shows and the text says 2. With 0 and 5 the ad button shows and the text says 5. With 0 and 0
// the ad button stays visible but disabled, and the text says 0.
void LuckyWheelControl::ControlLuckyWheelConsume() {
    const int coinTurns = PlayerSet::GetLuckyWheelCoinNum();
    const int adTurns = PlayerSet::GetLuckyWheelAdsNum();
    LuckyBtn->Owner()->SetActive(coinTurns > 0);
    AdsBtn->Owner()->SetActive(coinTurns < 1);
    if (adTurns < 1) AdsBtn->interactable = false;
    AdsText->text = adTurns < 1 ? "今日已达上限" : LocalizationMgr::Get("WHEEL_WATCH");
    turnsText->text = Format(LocalizationMgr::Get("WHEEL_TURNS"), coinTurns > 0 ? coinTurns : std::max(0, adTurns));
}

// A spin

bool LuckyWheelControl::PickAward() {
    // A press during a video or a spin is dropped without a tip.
    if (IsBusy()) return false;
    if (!awards_.Empty()) return awards_.DetectionIsCanTurn();
    UIManager::Inst().ShowTipPanel(true, LocalizationMgr::Get("WHEEL_NOAWARDS"));
    return false;
}

void LuckyWheelControl::SetState(State state) {
    state_ = state;
    UIManager::Inst().newGuideuUI->ControlCanvasRayCast(!IsBusy());
}

void LuckyWheelControl::StartLuckyWheel() {
    // The award is picked before the payment, so no coins are taken when there is nothing to win
    // or no room for it.
    if (!PickAward() || !DecreaseCost(WheelSpinPrice())) return;
    LuckyBtn->interactable = false;
    Spin();
    PlayerSet::SetLuckyWheelCoinNum(PlayerSet::GetLuckyWheelCoinNum() - 1);
}

void LuckyWheelControl::AdsBtnClick() {
    if (!PickAward()) return;
    AdsBtn->interactable = false;
    SetState(State::WaitingForVideo);
    AdsManager::Find().ShowRewardedVideo(AdsAwardType::luckyWheelNum);
}

void LuckyWheelControl::AdsCallBack() {
    // The first call moves the state on to Spinning, so a second call for the same video can't
    // start another spin or use up another turn.
    if (state_ != State::WaitingForVideo) return;
    Spin();
    PlayerSet::SetLuckyWheelAdsNum(PlayerSet::GetLuckyWheelAdsNum() - 1);
}

void LuckyWheelControl::AdsFile() {
    if (state_ == State::WaitingForVideo) SetState(State::Idle);
}

void LuckyWheelControl::Spin() {
    SetState(State::Spinning);
    // The clips count from 1, so the award with the id 0 plays "LuackyAward1".
    const std::string clip = Format("LuackyAward{0}", awards_.CurrentId() + 1);
    LuckyAnimState = LuckyWheelAnim->State(clip);
    // The clip may have been left at its end by FinishSpinAtOnce, so it is wound back before it
    // plays.
    LuckyAnimState->time = 0;
    LuckyAnimState->speed = 1;
    LuckyWheelAnim->Play(clip);
}

void LuckyWheelControl::FinishSpinAtOnce() {
    if (state_ != State::Spinning) return;
    // Puts the wheel on the award's cell. If the clip still sends its end event, OnClipEvent drops
    // it, because the state is Idle by then.
    LuckyAnimState->time = LuckyAnimState->Length();
    OnAnimComplete();
}

void LuckyWheelControl::OnClipEvent(std::string_view operation) {
    if (operation == "OnAnimComplete" && state_ == State::Spinning) OnAnimComplete();
}

void LuckyWheelControl::OnAnimComplete() {
    if (IsEnough(WheelSpinPrice())) LuckyBtn->interactable = AdsBtn->interactable = true;
    if (const ItemPointer item = awards_.GrantPick()) UIManager::Inst().ShowItemInfoPanel(true, item, true, true);
    SavePurchase();
    SetState(State::Idle);
    // This comes after the buttons are enabled above, because it disables the ad button again when
    // no video turn is left.
    ControlLuckyWheelConsume();
}

// The panel

void WheelControl::OnCreated() {
    // This override replaces the base's, so without this call the bar would not follow changes of
    // the balances.
    BalanceBar::OnCreated();
    OnClosePress(*this, *CloseBtn, HidePanel);
}

void WheelControl::HidePanel() {
    Panel_LuckyWheel& panel = *UIManager::Inst().LuckyWheelPanel;
    // A finger that was already down gets past the lock, and a hidden wheel would never end its spin.
    if (panel.luckyWheelControl->IsBusy()) return;
    panel.Hide();
    UIManager::Inst().UIBagPanelShow(true);
}

} // namespace game
