#pragma once

#include "game/stores/DailySignIn.h"
#include "game/stores/screens/StoreWidgets.h"

// The window of the daily sign-in. It is filled whenever a role enters play, whether it is shown or not.

namespace game {

/// The card of one day.
class DaySignContent final : public Component {
public:
    FIELDS(DaySignContent, UIBagGridLists, FinishBtn, SignImg, OutDataText, titleText, highlight)

    void LoadData(DailyBonus rewards, int signNum);
    void ShowState(const SignInState& state, int day);
    void SetDayNumber(int number);

    void OnCreated() override;

private:
    void ShowOpen(bool isOpen);
    void OnDaySign();

    /// Rewards beyond the last slot are granted but not shown.
    std::vector<Ref<UIBagGrid>> UIBagGridLists;
    Ref<Button> FinishBtn;
    Ref<Object> SignImg, OutDataText, highlight;
    Ref<Text> titleText;

    int SignId = 0;
    int day_ = 0;
    DailyBonus rewards_;
    OneTimeClaim claim_;
};

class ActivityUI final : public Component {
public:
    /// The window itself. The panel is always active.
    Ref<Object> ActivityPanelUI;

    FIELDS(ActivityUI, ActivityPanelUI, caySignContent, CloseBtn, hintText)

    /// Fetches the rewards and then the record. A failed request leaves the cards as they were.
    void LoadSignData();

    void OnCreated() override;

private:
    /// Fetches the record and shows it. Returns false if the request fails.
    bool RefreshData(int settingID);
    bool LoadData();

    std::vector<Ref<DaySignContent>> caySignContent;
    Ref<Button> CloseBtn;
    Ref<Text> hintText;
};

} // namespace game
