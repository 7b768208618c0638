#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/social/Achievements.h"

// What task rows and the achievement window show in the same way: a goal's badge, and its reward with the claim button.

namespace game {

/// A medal with the picture of the counted deed. Its colour tells how far up among the goals of its kind this one is.
class GoalBadge final : public Component {
public:
    /// A goal that isn't reached yet is pale.
    void LoadData(const Goal& goal, bool isReached);

    FIELDS(GoalBadge, medal, picture, pictures, tierColors, lockedColor)

private:
    Ref<Image> medal, picture;
    std::map<AchievementFlag, std::shared_ptr<const Sprite>> pictures;
    /// The easiest goal's first. The last colour serves all further ones.
    std::vector<Color> tierColors;
    Color lockedColor;
};

/// A goal with its progress, its reward and the claim button.
class GoalDetails : public Component {
public:
    FIELDS(GoalDetails, badge, ConditionText, progressBar, ResultText, ResultImag, CommitBtn, ButtonText)

    /// Stores a won item, and asks the player to make room if the bag is full. `IsRepeat` leaves out the item popup.
    /// A claim does not use it: its reward goes on to the storage instead.
    static void UpdateBagInfo(const ItemPointer& data, bool IsRepeat);

protected:
    /// `separator` stands between the condition and its numbers.
    void ShowGoal(const Goal& goal, int count, AchievementState state, std::string_view separator);
    /// Saves the game, shows an item that was won, and refreshes every view of tasks and achievements.
    static void CompleteClaim(const PaidReward& paid);

    /// Nothing before the first load.
    std::optional<Goal> goal_;
    Ref<Button> CommitBtn;

private:
    Ref<GoalBadge> badge;
    Ref<Text> ConditionText, ResultText, ButtonText;
    Ref<Image> progressBar, ResultImag;
};

/// Returns the condition with its numbers, as in "反击20次   3 / 20".
std::string DescribeProgress(const Goal& goal, int count, std::string_view separator);

} // namespace game
