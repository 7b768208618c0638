#pragma once

#include <optional>

// The rules of the angel's reaction game. Each round shows a big and a small circle with a digit in each, and asks for
// either the larger digit or the big circle. Twenty right answers win; the third wrong one or the clock loses.
//
//     PlayControl play;
//     play.NewCount();
//     play.Result(play.left.type, play.left.num);
//     play.Advance(seconds);
//     if (play.IsSucces) ShowResult(*play.IsSucces);

namespace game::FindSmallOrBig {

/// The rows of Result_ResultData that a game pays.
constexpr int kWinResultID = 1019, kLossResultID = 1020;

enum class ButtonType { LeftBig, RightBig, RightSmall, LefTSmall };

constexpr bool IsBig(ButtonType type) {
    return type == ButtonType::LeftBig || type == ButtonType::RightBig;
}

struct Circle {
    ButtonType type = ButtonType::LeftBig;
    int num = 0;
};

struct PlayControl {
    /// What a round asks for: the big circle, or the larger digit.
    enum class ResultType { Button, num };

    static constexpr float kSeconds = 25;
    static constexpr int kAnswersToWin = 20, kErrorsToLose = 3;

    Circle left, right;
    ResultType trueResult = ResultType::Button;
    int totalCount = 0, errorCount = 0;
    /// Seconds left. They run only while `isTiming` is set.
    float timer = kSeconds;
    bool isTiming = true;
    /// Empty until the game is decided.
    std::optional<bool> IsSucces;

    /// Starts a game with a full clock and no answers.
    void NewCount();
    /// Deals a round.
    void NewGame();
    /// Judges a tap and returns whether it was right. Taps after the time is up still count.
    bool Result(ButtonType type, int num);
    void Advance(float seconds);
};

} // namespace game::FindSmallOrBig
