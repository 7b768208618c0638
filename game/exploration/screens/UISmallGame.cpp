/*
 * Runs a small game in which the player picks one of two circles by the number or the size that
 * the prompt asks for. SmallGameTipImgControl explains it and starts SmallGameControl, which shows
 * the window and has GameControl begin a new count. The rules, the clock and the counts live in
 * play_: GameControl passes the answers to it and copies its state back to the widgets. When play_
 * holds an outcome, the result image appears, and PayOutcome closes the window, pays and saves.
 */
#include "game/exploration/screens/UISmallGame.h"

#include "engine/scene/Object.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/Jigsaw.h"
#include "game/exploration/RandomEvent.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/player/Death.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"

namespace game {

REGISTER_COMPONENTS(CircleChoice, ResultAnim, Menu, GameControl, SmallGameControl, SmallGameTipImgControl, UISmallGame)

using namespace FindSmallOrBig;

static void DisposeResult(const Result_ResultData& result) {
    UIManager& ui = UIManager::Inst();
    // RAndP changes its meaning with the type: an amount of coins, a change of HP, or the ID of an
    // item, whose number is then in RAndPCount.
    switch (ResultType(result.ResultEnumType)) {
    case ResultType::Coin:
        AddBalance(CurrencyType::CT_COIN, result.RAndP);
        return ui.ShowTipPanel(true, result.ResultContent);
    case ResultType::Hp:
        // A false return means that the player didn't survive the change. The HP display is
        // updated in either case.
        if (!ChangeHP(BattleManager::Instance().playerInfo, result.RAndP)) AskHowToGoOn();
        return ui.playerBattleStatusPanel->UpdateHP();
    case ResultType::Item:
        // If no item can be made from the ID, nothing is shown or put into the bag.
        if (const ItemPointer item = GenerateBagItemDataWithID(result.RAndP)) {
            ui.ShowItemInfoPanel(true, item);
            Inventory().PutRewardBagItemsIntoBagWithCheck(item, result.RAndPCount);
        }
    }
}

/// Writes the whole seconds as hours, minutes and seconds: "00:00:24".
static std::string ClockText(int seconds) {
    const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
    // For 3661 seconds the parts are 3661 / 3600 = 1, 61 % 60 = 1 and 3661 % 60 = 1, which gives
    // "01:01:01". The hours are not wrapped, so 100 hours show three digits.
    return Format("{0}:{1}:{2}", twoDigits(seconds / 3600), twoDigits(seconds / 60 % 60), twoDigits(seconds % 60));
}

void CircleChoice::OnCreated() {
    // LoadData shows just one of the two buttons, so both can share a handler. It reads circle_ at
    // the time of the click and needs no new binding for each round.
    for (Button* button : {bigButton.Get(), smallButton.Get()})
        button->clicked.Add([this] { result.Raise(circle_.type, circle_.num); });
}

void CircleChoice::LoadData(Circle circle) {
    circle_ = circle;
    bigButton->Owner()->SetActive(IsBig(circle.type));
    smallButton->Owner()->SetActive(!IsBig(circle.type));
    numText->text = ToText(circle.num);
}

void ResultAnim::LoadResult(bool isRight) {
    ResultText->text = isRight ? "√" : "×";
    ResultText->color = isRight ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1};
    // Answers can come faster than the clip ends.
    resultAnim->State("AnswerMark")->time = 0;
    resultAnim->Play();
}

// The menu only reports its clicks; GameControl decides what they do.
void Menu::OnCreated() {
    backToGameBtn->clicked.Add([this] { BackToGame.Raise(); });
    reStartBtn->clicked.Add([this] { ReStart.Raise(); });
    helpBtn->clicked.Add([this] { OpenHelp.Raise(); });
}

// The board

void GameControl::OnCreated() {
    for (CircleChoice* side : {leftChoose.Get(), rightChoose.Get()})
        side->result.Add([this](ButtonType type, int num) { Answer(type, num); });
    pauseBtn->clicked.Add([this] { Pause(true); });
    menu->BackToGame.Add([this] { Pause(false); });
    menu->ReStart.Add([this] { ReStartGame(); });
    menu->OpenHelp.Add([this] { helpPanel->SetActive(true); });
    helpBackBtn->clicked.Add([this] { helpPanel->SetActive(false); });
    // In spite of its name, this button starts no new round: it ends the game and pays the result.
    ReStartBtn->clicked.Add([this] { PayOutcome(); });
}

void GameControl::ReStartGame() {
    // The new count has to exist before ShowRound and ShowClockAndResult copy it to the widgets.
    play_.NewCount();
    Pause(false);
    ShowRound();
    ShowClockAndResult();
}

void GameControl::Pause(bool isPaused) {
    // OnFrame goes on calling Advance during a pause, so this flag is what tells play_ that the
    // clock stands still.
    play_.isTiming = !isPaused;
    menu->Owner()->SetActive(isPaused);
}

void GameControl::OnFrame(float seconds) {
    play_.Advance(seconds);
    ShowClockAndResult();
}

void GameControl::Answer(ButtonType type, int num) {
    // Judging the answer changes play_, so the round and the counts are shown again only after it.
    resultAnim->LoadResult(play_.Result(type, num));
    ShowRound();
    ShowClockAndResult();
}

void GameControl::ShowRound() {
    leftChoose->LoadData(play_.left);
    rightChoose->LoadData(play_.right);
    finishText->text = ToText(play_.totalCount);
    errorText->text = ToText(play_.errorCount);
    conditionText->text = Format("根据提示选择最大的:<color=red><size=70>{0}</size></color>",
                                 play_.trueResult == PlayControl::ResultType::num ? "数字" : "圆");
}

void GameControl::ShowClockAndResult() {
    // The fraction is cut off, so 24.9 seconds are shown as 24.
    timeText->text = ClockText(int(play_.timer));
    // IsSucces is empty while the game is undecided, and the result image stays hidden until it
    // has a value.
    ImageScore->SetActive(play_.IsSucces.has_value());
    if (play_.IsSucces) ResulText->text = *play_.IsSucces ? "成功" : "失败";
}

void GameControl::PayOutcome() {
    // The window closes before the result opens panels of its own.
    UIManager::Inst().SmallGameUI->smallGameControl->HidePanel();
    // The challenge is marked as done after a loss as well as after a win.
    MarkChallengeDone(GameProgressData::Instance()->AchievementFlagData);
    // A game without an outcome is paid as a loss.
    const int resultID = play_.IsSucces.value_or(false) ? kWinResultID : kLossResultID;
    if (const Result_ResultData* result = Result_ResultData::GetData(resultID)) DisposeResult(*result);
    GlobalInstance::Instance()->Save();
}

// The window

void SmallGameControl::OnCreated() {
    CloseButton->clicked.Add([this] { HidePanel(); });
}

void SmallGameControl::StartSmallGame() {
    Owner()->SetActive(true);
    // Each start begins a new count, so nothing is left from a game that was closed halfway.
    gameControl->ReStartGame();
}

void SmallGameControl::HidePanel() {
    Owner()->SetActive(false);
}

// The explanation before it

void SmallGameTipImgControl::OnCreated() {
    DetemineBtn->clicked.Add([this] { StartGame(); });
}

void SmallGameTipImgControl::LoadData() {
    Owner()->SetActive(true);
}

void SmallGameTipImgControl::StartGame() {
    smallGameControl->StartSmallGame();
    Owner()->SetActive(false);
}

} // namespace game
