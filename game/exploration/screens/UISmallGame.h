#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/exploration/SmallGame.h"
#include "game/records/Engine.h"

// The windows of the angel's game, whose rules are in game/exploration/SmallGame.h. In order:
//
// 1. The angel (scene/objects/SGAngel.h) shows `SmallGameTipImgControl`, which explains the game.
// 2. Its button opens `SmallGameControl` and starts `GameControl`: the board, with a pause menu and a help page.
// 3. The result picture covers the board. Its button pays the outcome and marks the challenge as done.
//
// The close button leaves at any time before that, without an outcome or a mark.

namespace game {

/// One side of the board: a big or a small circle with a digit.
class CircleChoice final : public Component {
public:
    Event<FindSmallOrBig::ButtonType, int> result;

    void LoadData(FindSmallOrBig::Circle circle);

    void OnCreated() override;

    FIELDS(CircleChoice, bigButton, smallButton, numText)

private:
    Ref<Button> bigButton, smallButton;
    Ref<Text> numText;

    FindSmallOrBig::Circle circle_;
};

/// The tick or cross that flashes after an answer.
class ResultAnim final : public Component {
public:
    void LoadResult(bool isRight);

    FIELDS(ResultAnim, resultAnim, ResultText)

private:
    Ref<ClipPlayer> resultAnim;
    Ref<Text> ResultText;
};

/// The buttons that show while the game is paused.
class Menu final : public Component {
public:
    Event<> BackToGame, ReStart, OpenHelp;

    void OnCreated() override;

    FIELDS(Menu, backToGameBtn, reStartBtn, helpBtn, BackToMenuBtn)

private:
    Ref<Button> backToGameBtn, reStartBtn, helpBtn;
    /// Has no action, so the template hides it.
    Ref<Button> BackToMenuBtn;
};

/// The board, with its clock and its result.
class GameControl final : public Component {
public:
    /// Starts a game with a full clock and no answers.
    void ReStartGame();
    const FindSmallOrBig::PlayControl& Play() const { return play_; }

    void OnCreated() override;
    void OnFrame(float seconds) override;

    FIELDS(GameControl, leftChoose, rightChoose, resultAnim, timeText, finishText, errorText, conditionText, pauseBtn,
           menu, helpPanel, helpBackBtn, ImageScore, ResulText, ReStartBtn)

private:
    void Pause(bool isPaused);
    void Answer(FindSmallOrBig::ButtonType type, int num);
    void ShowRound();
    void ShowClockAndResult();
    void PayOutcome();

    Ref<CircleChoice> leftChoose, rightChoose;
    Ref<ResultAnim> resultAnim;
    Ref<Text> timeText, finishText, errorText, conditionText, ResulText;
    Ref<Menu> menu;
    Ref<Object> helpPanel;
    Ref<Button> pauseBtn, helpBackBtn;
    /// The result picture, and its button, which ends the game.
    Ref<Object> ImageScore;
    Ref<Button> ReStartBtn;

    FindSmallOrBig::PlayControl play_;
};

/// The window around the board.
class SmallGameControl final : public Component {
public:
    Ref<GameControl> gameControl;

    void StartSmallGame();
    void HidePanel();

    void OnCreated() override;

    FIELDS(SmallGameControl, gameControl, CloseButton)

private:
    Ref<Button> CloseButton;
};

class SmallGameTipImgControl final : public Component {
public:
    void LoadData();

    void OnCreated() override;

    FIELDS(SmallGameTipImgControl, DetemineBtn, smallGameControl)

private:
    void StartGame();

    Ref<Button> DetemineBtn;
    Ref<SmallGameControl> smallGameControl;
};

struct UISmallGame final : Component {
    Ref<SmallGameControl> smallGameControl;
    Ref<SmallGameTipImgControl> smallGameTipImgControl;

    FIELDS(UISmallGame, smallGameControl, smallGameTipImgControl)
};

} // namespace game
