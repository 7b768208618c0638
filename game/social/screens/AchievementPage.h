#pragma once

#include "game/net/screens/SharePanel.h"
#include "game/social/screens/GoalViews.h"
#include "game/social/screens/RecycledScrollList.h"

// The Achievement tab: a grid with an icon for every achievement, and a pane with the details of the selected one.
// The player claims a reward with the claim button, or shares a picture of the achievement and gets it twice.

namespace game {

/// One icon of the grid.
class AchievementContent final : public Component {
public:
    /// Raised with the achievement's ID when the player taps the icon.
    Event<int> changedAchievementID;

    void LoadData(const Goal& goal, bool isSelected);

    void OnCreated() override;

    FIELDS(AchievementContent, badge, CheckImg, isFinishImg, claimedImg, LabText, button)

private:
    Ref<GoalBadge> badge;
    /// The marks of the selected icon, of a claimable achievement and of a claimed one.
    Ref<Object> CheckImg, isFinishImg, claimedImg;
    Ref<Text> LabText;
    Ref<Button> button;

    int CurrentAchievementID = 0;
};

/// One line of the grid.
struct AchievementLine final : Component {
    std::vector<Ref<AchievementContent>> AchievementList;

    FIELDS(AchievementLine, AchievementList)
};

/// The panel that photographs an achievement's card and offers the picture for sharing.
class AchSharePanel final : public Component {
public:
    void LoadAchievement(std::string text);
    void ShowShareStaticControl(bool isShow) { shareStaticControl->Owner()->SetActive(isShow); }

    FIELDS(AchSharePanel, shareDynamicControl, shareStaticControl, pathText)

private:
    /// Returns the path of the file, or nothing if it can't be written.
    std::optional<std::string> CaptureAchievementPicture(std::string_view playerName) const;

    Ref<ShareDynamicControl> shareDynamicControl;
    Ref<ShareStaticControl> shareStaticControl;
    /// Tells where the picture lies.
    Ref<Text> pathText;
};

/// The detail pane.
class AchievementControl final : public GoalDetails {
public:
    void LoadData(const Goal& goal);
    /// Claims the achievement that is shown. Does nothing unless it is claimable and its reward finds room.
    void FinishAchievement(bool isShare);

    void OnCreated() override;

    FIELDS_AFTER(GoalDetails, AchievementControl, titleText, ShareBtn, achSharePanel)

private:
    void OpenSharePanel();

    Ref<Text> titleText;
    Ref<Button> ShareBtn;
    Ref<AchSharePanel> achSharePanel;
};

/// The grid. Its records are lines of icons.
class AchievementScroRect final : public RecycledScrollList {
public:
    /// Shows all achievements, from the top if `isFirst`. The first load selects the first achievement.
    void LoadData(bool isFirst);

    FIELDS_AFTER(RecycledScrollList, AchievementScroRect, achievementControl)

private:
    static constexpr int DataLineCount = 4;

    void InitRow(Object& row) override;
    void LoadRow(Object& row, int index) override;
    void ChangedID(int id);

    Ref<AchievementControl> achievementControl;

    std::vector<Goal> goals_;
    /// The ID of the selected achievement.
    int CurrentID = 0;
};

} // namespace game
