#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Object.h"
#include "game/stores/WheelAwards.h"
#include "game/stores/screens/StoreWidgets.h"

// The dog's lucky wheel. A spin costs coins, or a video once the day's coin turns are used up.
//
//     1 the award is picked; without room for it the spin ends here
//     2 the interface is locked, and the coins are paid or the video is shown
//     3 the clip "LuackyAward<n>" turns the wheel to the award's cell
//     4 the clip's end event grants the award, saves and unlocks the interface
//
// If the game loses the focus or quits during step 3, step 4 happens at once: the game saves then, and the saved
// game must not hold the payment without the award.

namespace game {

/// One cell of the wheel.
class LuckyAward final : public Component {
public:
    FIELDS(LuckyAward, cell)

    void LoadData(const WheelAward& award);

private:
    Ref<UIBagGrid> cell;
};

class LuckyWheelControl final : public Component, public ClipListener {
public:
    FIELDS(LuckyWheelControl, LuckyAwardList, LuckyBtn, AdsBtn, AdsText, CostNum, turnsText, LuckyWheelAnim)

    /// Fetches the awards. After a failure the wheel stays as it was.
    void GetLuckyWheelData();
    /// Offers the turns that are left today.
    void ShowTurns();
    bool IsBusy() const { return state_ != State::Idle; }

    /// The video of a turn was watched to the end.
    void AdsCallBack();
    /// The video was skipped, has failed or couldn't be shown.
    void AdsFile();

    void OnCreated() override;
    void OnShown() override;
    void OnClipEvent(std::string_view operation) override;
    void OnFocusLost() override { FinishSpinAtOnce(); }
    void OnQuit() override { FinishSpinAtOnce(); }

private:
    enum class State { Idle, WaitingForVideo, Spinning };

    void Init(std::string_view data);
    void ControlLuckyWheelConsume();
    /// Returns whether a spin can start, having picked its award. If not, a tip says why.
    bool PickAward();
    void SetState(State state);
    void StartLuckyWheel();
    void AdsBtnClick();
    void Spin();
    void FinishSpinAtOnce();
    void OnAnimComplete();

    /// The cells, clockwise from the top.
    std::vector<Ref<LuckyAward>> LuckyAwardList;
    Ref<Button> LuckyBtn, AdsBtn;
    Ref<Text> AdsText, CostNum, turnsText;
    Ref<ClipPlayer> LuckyWheelAnim;

    WheelAwards awards_;
    State state_ = State::Idle;
    ClipState* LuckyAnimState = nullptr;
};

/// The balances and the close button in the window's title strip.
class WheelControl final : public BalanceBar {
public:
    FIELDS_AFTER(BalanceBar, WheelControl, CloseBtn)

    void OnCreated() override;

private:
    static void HidePanel();

    Ref<Button> CloseBtn;
};

/// The panel is always active; its window comes and goes.
class Panel_LuckyWheel final : public Component {
public:
    Ref<LuckyWheelControl> luckyWheelControl;

    FIELDS(Panel_LuckyWheel, luckyWheelControl, window)

    void Show() { window->SetActive(true); }
    void Hide() { window->SetActive(false); }

private:
    Ref<Object> window;
};

} // namespace game
