#pragma once

#include "game/stores/DailySignIn.h"
#include "game/stores/screens/StoreWidgets.h"

// The window of the daily sign-in. It is filled whenever a role enters play, for the red dot on its button, and at
// every opening. The day can change while it is open, so a press looks at the record again before it signs.

namespace game {

/// The card of one day.
class DaySignContent final : public Component {
public:
    Ref<Button> FinishBtn;

    FIELDS(DaySignContent, UIBagGridLists, FinishBtn, SignImg, OutDataText, titleText, highlight)

    void LoadData(const DailyBonus& rewards);
    void ShowState(const SignInState& state, int day);
    void SetDayNumber(int number);

private:
    /// Rewards beyond the last slot are granted but not shown.
    std::vector<Ref<UIBagGrid>> UIBagGridLists;
    Ref<Object> SignImg, OutDataText, highlight;
    Ref<Text> titleText;
};

class ActivityUI final : public Component {
public:
    /// The window itself. The panel is always active.
    Ref<Object> ActivityPanelUI;

    FIELDS(ActivityUI, ActivityPanelUI, caySignContent, CloseBtn, hintText)

    /// Fetches the rewards and the record of the player who enters play.
    void LoadSignData();
    /// Fetches them again. A failed request leaves the cards as they were.
    void Update();

    void OnCreated() override;

private:
    bool LoadData();
    /// Fetches the record and shows it. Returns false if the request fails.
    bool RefreshData();
    void ShowState();
    void OnDaySign(int day);

    std::vector<Ref<DaySignContent>> caySignContent;
    Ref<Button> CloseBtn;
    Ref<Text> hintText;

    SignInSettings settings_;
    SignInState state_;
    OneTimeClaim claim_;
};

} // namespace game
