/*
 * Runs the daily sign-in window, which shows each day's rewards and lets the player claim the open
 * day. Opening it through LoadSignData fetches the settings first and then the sign-in state,
 * which is read against those settings. A press on a day's button refreshes the state, claims
 * through SignToday, and then saves and redraws from the local copy. The members settings_, state_
 * and claim_ link these steps, and days are counted from 0 except in the titles.
 */
#include "game/stores/screens/ActivityUI.h"

#include "game/core/resources/ResManager.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/items/ItemFactory.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(DaySignContent, ActivityUI)

// A day

static void ShowReward(UIBagGrid& slot, const DailyBonusSettingItem& reward) {
    const auto currency = CurrencyOf(reward);
    // A currency has no bag item, so its slot gets null data and takes its picture from the
    // currency icon instead.
    slot.SetData(currency ? nullptr : GenerateBagItemDataWithID(reward.ID));
    if (const auto icon = currency ? CurrencyIcon(*currency) : ResManager::GetSignSprite(reward.ID))
        slot.SetImage(icon);
    slot.SetNumText(Format("×{0}", reward.Num));
}

void DaySignContent::SetDayNumber(int number) {
    titleText->text = Format(LocalizationMgr::Get("SIGN_DAY"), number);
}

void DaySignContent::LoadData(const DailyBonus& rewards) {
    for (std::size_t i = 0; i < UIBagGridLists.size(); ++i) {
        // Slots without a reward are hidden, and rewards beyond the last slot are not shown.
        UIBagGridLists[i]->Owner()->SetActive(i < rewards.size());
        if (i < rewards.size()) ShowReward(*UIBagGridLists[i], rewards[i]);
    }
}

void DaySignContent::ShowState(const SignInState& state, int day) {
    // openDay is optional. While it is empty it equals no day, so every button and highlight is
    // off.
    const bool isOpen = state.openDay == day;
    FinishBtn->Owner()->SetActive(isOpen);
    highlight->SetActive(isOpen);
    SignImg->SetActive(std::ranges::count(state.signedDays, day) > 0);
    OutDataText->SetActive(state.isOver);
}

// The window

void ActivityUI::OnCreated() {
    OnClosePress(*this, *CloseBtn, [] { UIManager::Inst().ShowActivityUI(false); });
    for (int day = 0; day < int(caySignContent.size()); ++day)
        caySignContent[day]->FinishBtn->clicked.Add(*this, [this, day] { OnDaySign(day); });
}

void ActivityUI::LoadSignData() {
    // The claim is reset before Update, because RefreshData keeps the old state for as long as a
    // claim is unanswered.
    claim_ = {};
    Update();
}

void ActivityUI::Update() {
    // The titles don't depend on the server, so they are set even if the request below fails.
    for (std::size_t day = 0; day < caySignContent.size(); ++day) caySignContent[day]->SetDayNumber(int(day) + 1);
    if (!LoadData()) hintText->text = LocalizationMgr::Get("SIGN_UNAVAILABLE");
}

bool ActivityUI::LoadData() {
    auto settings = RequestSignInSettings();
    if (!settings) return false;
    settings_ = std::move(*settings);
    for (std::size_t day = 0; day < std::min(caySignContent.size(), settings_.Bonus.size()); ++day)
        caySignContent[day]->LoadData(settings_.Bonus[day]);
    // The settings must be stored by now, as RefreshData uses their ID for its request and the
    // length of their bonus list to check the open day.
    return RefreshData();
}

bool ActivityUI::RefreshData() {
    // What the record gains in comparison with the old state is still to be paid.
    if (claim_.IsUnanswered()) return true;
    const auto state = RequestSignInState(settings_.SettingID);
    if (!state) return false;
    state_ = *state;
    // Valid days run from 0 to size - 1. With 7 bonus days an openDay of 7 is cleared, so no day
    // can be claimed.
    if (state_.openDay >= int(settings_.Bonus.size())) state_.openDay.reset();
    ShowState();
    // The red dot is shown only on the first day of a period.
    if (state_.openDay) UIManager::Inst().keysPanel->ShowSign(state_.openDay == 0);
    return true;
}

void ActivityUI::ShowState() {
    hintText->text = LocalizationMgr::Get("SIGN_HINT");
    for (std::size_t day = 0; day < caySignContent.size(); ++day) caySignContent[day]->ShowState(state_, int(day));
}

void ActivityUI::OnDaySign(int day) {
    if (!RefreshData()) return UIManager::Inst().ShowTipPanel(true, Localization::TEXT_CHECKNETWORK());
    // The refresh may have moved the open day since the button was drawn. In that case the press
    // claims nothing, and the window already shows the new state.
    if (state_.openDay != day) return;
    const std::vector<int> signedDays = SignToday(settings_, state_, claim_);
    if (signedDays.empty()) return;
    GlobalInstance::Instance()->Save();
    // The local state is brought up to date without another request. Clearing openDay also makes a
    // second press on the same button end at the test above, unless a refresh opens the day again.
    state_.openDay.reset();
    state_.signedDays.insert(state_.signedDays.end(), signedDays.begin(), signedDays.end());
    ShowState();
    UIManager::Inst().keysPanel->ShowSign(false);
}

} // namespace game
