/*
 * Runs the achievement tab: a grid of icons, the pane for the selected goal and the panel for
 * sharing. A tapped icon raises its ID, the grid stores it as the selection, reloads its lines and
 * passes the goal to the pane. A claim goes from the pane to Achievements, and only a paid one
 * leads to saving and refreshing. Sharing opens a panel that photographs itself and then offers
 * the file.
 */
#include "game/social/screens/AchievementPage.h"

#include "engine/base/Files.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TextConversion.h"
#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/social/screens/UIIntegrated.h"

namespace game {

REGISTER_COMPONENTS(AchievementContent, AchievementLine, AchievementScroRect, AchievementControl, AchSharePanel)

// The grid

void AchievementContent::OnCreated() {
    // The ID is read at the moment of the tap, so the icon reports the goal it shows then, even if
    // it was loaded with another one before.
    button->clicked.Add(*this, [this] { changedAchievementID.Raise(CurrentAchievementID); });
}

void AchievementContent::LoadData(const Goal& goal, bool isSelected) {
    const AchievementState state = Achievements().State(goal);
    CurrentAchievementID = goal.ID;
    LabText->text = goal.achievement->ConditionContent;
    badge->LoadData(goal, state != AchievementState::Locked);
    CheckImg->SetActive(isSelected);
    isFinishImg->SetActive(state == AchievementState::Claimable);
    claimedImg->SetActive(state == AchievementState::Claimed);
}

void AchievementScroRect::LoadData(bool isFirst) {
    // The goals are fetched once and kept; later loads reuse them and leave the selection alone.
    // An empty list is asked for again next time.
    if (goals_.empty()) {
        goals_ = Goal::All();
        if (!goals_.empty()) CurrentID = goals_.front().ID;
    }
    if (isFirst) InitView();
    // Rounds up, so that a part-filled last line counts: 9 goals give (9 + 3) / 4 = 3 lines, 8
    // give 2 and none give 0.
    Reload((int(goals_.size()) + DataLineCount - 1) / DataLineCount);
    if (const auto selected = Goal::Find(CurrentID)) achievementControl->LoadData(*selected);
}

void AchievementScroRect::InitRow(Object& row) {
    // The handler takes the ID from the event and not from the row, so one subscription serves
    // whatever goals the row shows later.
    for (AchievementContent* icon : row.Get<AchievementLine>()->AchievementList)
        icon->changedAchievementID.Add(*this, [this](int id) { ChangedID(id); });
}

void AchievementScroRect::LoadRow(Object& row, int index) {
    std::size_t position = index * DataLineCount;
    for (AchievementContent* icon : row.Get<AchievementLine>()->AchievementList) {
        icon->Owner()->SetActive(position < goals_.size());
        if (position < goals_.size()) icon->LoadData(goals_[position], goals_[position].ID == CurrentID);
        ++position;
    }
}

void AchievementScroRect::ChangedID(int id) {
    CurrentID = id;
    // The reload moves the check mark from the old icon to the new one and fills the detail pane,
    // without going back to the top.
    LoadData(false);
    UIIntegrated::AdvanceAchievementGuide();
}

// The detail pane

void AchievementControl::OnCreated() {
    CommitBtn->clicked.Add(*this, [this] {
        BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
        FinishAchievement(false);
    });
    ShareBtn->clicked.Add(*this, [this] { OpenSharePanel(); });
}

void AchievementControl::LoadData(const Goal& goal) {
    const Achievements achievements;
    ShowGoal(goal, achievements.Count(goal), achievements.State(goal), "\n");
    titleText->text = goal.achievement->ConditionContent;
    // Sharing is another way to claim the same reward, so its button follows the claim button,
    // which ShowGoal has just set.
    ShareBtn->interactable = CommitBtn->interactable;
}

void AchievementControl::FinishAchievement(bool isShare) {
    // Nothing comes back if no goal is shown or the claim is refused; then nothing is saved or
    // refreshed.
    const auto paid = goal_ ? Achievements().Claim(*goal_, isShare) : std::nullopt;
    if (!paid) return;
    CompleteClaim(*paid);
    UIManager::Inst().IntegratedUI->DetectionIsHasFinsihAchievement();
}

void AchievementControl::OpenSharePanel() {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    // Without room the claim after the sharing would be refused.
    if (goal_ && goal_->CheckRoom(true)) achSharePanel->LoadAchievement(goal_->condition->ConditionContent);
}

// Sharing

void AchSharePanel::LoadAchievement(std::string text) {
    GameProgressData& savedGame = *GameProgressData::Instance();
    const std::string name = savedGame.Name.value_or("");
    shareDynamicControl->LoadData(TextConversion::Verbatim(name), std::move(text), savedGame.CurrentRole()->profession);
    // The panel must be visible before the capture, because the picture is taken from the screen.
    Owner()->SetActive(true);

    // The buttons stay out of the picture.
    ShowShareStaticControl(false);
    const auto path = CaptureAchievementPicture(name);
    // Done before the result is looked at, so that a failed capture doesn't leave the buttons
    // hidden.
    ShowShareStaticControl(true);
    if (!path) {
        Owner()->SetActive(false);
        return UIManager::Inst().ShowTipPanel(true, LocalizationMgr::Get("TEXT_SHAREPICTUREFAILED"));
    }
    shareStaticControl->LoadSharePlatform(*path);
    pathText->text = Format(LocalizationMgr::Get("TEXT_SHAREPICTUREPATH"), TextConversion::Verbatim(*path));
}

std::optional<std::string> AchSharePanel::CaptureAchievementPicture(std::string_view playerName) const {
    // Takes the whole screen, from the origin to its full size, and not just the card.
    const auto png = GetWorld()->Get<Interface>().CapturePng({glm::vec2(0), Screen::Size()});
    const std::string file = HeadPictures::PlayerHeadFolder(playerName) + "Achievement.png";
    // The write uses the path without its first character, while PathForFile gets it whole. The
    // file name is fixed, so a player's pictures share one path whichever achievement they show.
    if (!png || !Files::Write(file.substr(1), *png)) return std::nullopt;
    return HeadPictures::PathForFile(file);
}

} // namespace game
