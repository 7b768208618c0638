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
    slot.SetData(currency ? nullptr : GenerateBagItemDataWithID(reward.ID));
    if (const auto icon = currency ? CurrencyIcon(*currency) : ResManager::GetSignSprite(reward.ID))
        slot.SetImage(icon);
    slot.SetNumText(Format("×{0}", reward.Num));
}

void DaySignContent::OnCreated() {
    FinishBtn->clicked.Add(*this, [this] { OnDaySign(); });
}

void DaySignContent::SetDayNumber(int number) {
    titleText->text = Format(LocalizationMgr::Get("SIGN_DAY"), number);
}

void DaySignContent::LoadData(DailyBonus rewards, int signNum) {
    rewards_ = std::move(rewards);
    SignId = signNum;
    for (std::size_t i = 0; i < UIBagGridLists.size(); ++i) {
        UIBagGridLists[i]->Owner()->SetActive(i < rewards_.size());
        if (i < rewards_.size()) ShowReward(*UIBagGridLists[i], rewards_[i]);
    }
}

void DaySignContent::ShowState(const SignInState& state, int day) {
    day_ = day;
    ShowOpen(state.openDay == day && !rewards_.empty());
    SignImg->SetActive(std::ranges::count(state.signedDays, day) > 0);
    OutDataText->SetActive(state.isOver);
}

void DaySignContent::ShowOpen(bool isOpen) {
    FinishBtn->Owner()->SetActive(isOpen);
    highlight->SetActive(isOpen);
}

void DaySignContent::OnDaySign() {
    if (!SignToday(SignId, day_, rewards_, claim_)) return;
    GlobalInstance::Instance()->Save();
    ShowOpen(false);
    SignImg->SetActive(true);
    UIManager::Inst().keysPanel->ShowSign(false);
}

// The window

void ActivityUI::OnCreated() {
    OnClosePress(*this, *CloseBtn, [] { UIManager::Inst().ShowActivityUI(false); });
}

void ActivityUI::LoadSignData() {
    for (std::size_t day = 0; day < caySignContent.size(); ++day) caySignContent[day]->SetDayNumber(int(day) + 1);
    hintText->text = LocalizationMgr::Get(LoadData() ? "SIGN_HINT" : "SIGN_UNAVAILABLE");
}

bool ActivityUI::LoadData() {
    const auto settings = RequestSignInSettings();
    if (!settings) return false;
    for (std::size_t day = 0; day < std::min(caySignContent.size(), settings->Bonus.size()); ++day)
        caySignContent[day]->LoadData(settings->Bonus[day], settings->SettingID);
    return RefreshData(settings->SettingID);
}

bool ActivityUI::RefreshData(int settingID) {
    const auto state = RequestSignInState(settingID);
    if (!state) return false;
    for (std::size_t day = 0; day < caySignContent.size(); ++day) caySignContent[day]->ShowState(*state, int(day));
    // The red dot is shown only on the first day of a period.
    if (state->openDay) UIManager::Inst().keysPanel->ShowSign(state->openDay == 0);
    return true;
}

} // namespace game
