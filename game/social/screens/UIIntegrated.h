#pragma once

#include "engine/ui/Toggle.h"
#include "game/social/screens/AchievementPage.h"
#include "game/social/screens/TaskScrollRect.h"

// The window with the three tabs Task, Achievement and Rank. Its root is always active; `IntegratedPanel` is what
// opens and closes. The selected tab and the scroll positions stay as they are between openings.

namespace game {

enum class IntegratedType : int { Task, Achievement, Rank };

/// The tab bar, with the marks that tell of something to claim.
class IntegratedPanelControl final : public Component {
public:
    Event<IntegratedType> changedPanelType;

    /// Shows or hides a tab's mark.
    void ShowTipImg(IntegratedType type, bool isShow);
    /// Shows a red point on the button that opens the window while any tab has a mark.
    void HideOrShowIntegerImgIcon();

    void OnCreated() override;

    FIELDS(IntegratedPanelControl, TaskTog, AchievemntTog, RankTog, TaskSpr, AchievemntSpr, RankSpr, TaskTipImg,
           AchievementTipImg, TypeImg)

private:
    void OnTogValueChanged(bool isOn, IntegratedType type, std::shared_ptr<const Sprite> sprite);

    Ref<Toggle> TaskTog, AchievemntTog, RankTog;
    /// The picture that `TypeImg` shows in the title for each tab.
    std::shared_ptr<const Sprite> TaskSpr, AchievemntSpr, RankSpr;
    Ref<Object> TaskTipImg, AchievementTipImg;
    Ref<Image> TypeImg;
};

class UIIntegrated final : public Component {
public:
    Ref<IntegratedPanelControl> integratedPanelControl;
    Ref<TaskScrollRect> taskScrollRect;
    Ref<AchievementControl> achievementControl;
    Ref<AchSharePanel> achSharePanel;

    void OpenIntegrated();
    void Hide();

    /// Loads the achievement grid from its top. Called when a role enters play.
    void LoadAchievementData();
    /// Refreshes tasks and achievements after a deed or a claim.
    void UpdataData();
    /// Marks the Achievement tab if any achievement is claimable.
    void DetectionIsHasFinsihAchievement();

    /// Moves the running guide on while the achievement tutorial isn't finished.
    static void AdvanceAchievementGuide();

    void OnCreated() override;

    FIELDS(UIIntegrated, integratedPanelControl, taskScrollRect, achievementControl, achSharePanel, IntegratedBtn,
           CloseBtn, achievementScroRect, IntegratedPanel, AchievementPanel, TaskPanel)

private:
    void ChangedPanelType(IntegratedType type);

    Ref<Button> IntegratedBtn, CloseBtn;
    Ref<AchievementScroRect> achievementScroRect;
    Ref<Object> IntegratedPanel, AchievementPanel;
    /// The page of the Rank tab.
    Ref<Object> TaskPanel;
};

} // namespace game
