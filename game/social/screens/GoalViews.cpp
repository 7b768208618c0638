/*
 * Holds the display code that views of a goal share: badge, progress line, reward and claim
 * button. ShowGoal fills the pane and remembers the goal, so that a later claim knows which one is
 * meant. CompleteClaim follows a paid claim: it saves the game first and then brings the screens
 * up to date.
 */
#include "game/social/screens/GoalViews.h"

#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/items/screens/ItemIntake.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/screens/UIIntegrated.h"
#include "game/social/screens/UIQuickTaskPanel.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(GoalBadge)

/// Returns how many goals of the same kind have a lower threshold.
static std::size_t TierOf(const Goal& goal) {
    // With thresholds 10, 50 and 100 of one kind, the goal of 50 has tier 1. Equal thresholds
    // don't count, so such goals share a tier.
    std::size_t tier = 0;
    Condition_AchievementCondition::Foreach([&](int, const Condition_AchievementCondition& other) {
        if (other.CountType == goal.condition->CountType && other.Count < goal.condition->Count) ++tier;
    });
    return tier;
}

void GoalBadge::LoadData(const Goal& goal, bool isReached) {
    // Tiers past the last color reuse it: with three colors, tier 5 takes index 2. The list needs
    // at least one color.
    medal->color = isReached ? tierColors.at(std::min(TierOf(goal), tierColors.size() - 1)) : lockedColor;
    const auto found = pictures.find(goal.Kind());
    // A kind without a picture hides the image, which would otherwise still show the previous
    // goal's.
    picture->SetEnabled(found != pictures.end());
    if (found != pictures.end()) picture->sprite = found->second;
    picture->color.a = isReached ? 1 : 0.55f;
}

std::string DescribeProgress(const Goal& goal, int count, std::string_view separator) {
    const int wanted = goal.condition->Count;
    // The count stops at the threshold, so 12 of 10 reads "10 / 10".
    return Format("{0}{1}{2} / {3}", goal.condition->ConditionContent, separator, std::min(count, wanted), wanted);
}

static std::shared_ptr<const Sprite> RewardIcon(const Goal& goal) {
    if (goal.RewardsCoins()) return Resources::Load<Sprite>(Path_Sprite_BagUI + std::string("HuoBi_JinBi"));
    const auto* item = goal.RewardsItem() ? Medicine_Medicine::GetData(goal.reward->RAndP) : nullptr;
    // Null, for a reward that is neither coins nor a known item, makes ShowGoal hide the image.
    return item ? Resources::Load<Sprite>(item->Path) : nullptr;
}

static const char* CaptionOf(AchievementState state) {
    if (state == AchievementState::Claimed) return "已 领 取";
    return state == AchievementState::Claimable ? "领 取" : "未 完 成";
}

void GoalDetails::ShowGoal(const Goal& goal, int count, AchievementState state, std::string_view separator) {
    goal_ = goal;
    const bool isReached = state != AchievementState::Locked;
    // The pane shows the medal in its tier color even for a locked goal, unlike a badge loaded
    // with the real state.
    badge->LoadData(goal, true);
    ConditionText->text = DescribeProgress(goal, count, separator);
    // A reached goal fills the bar whatever its count says. Otherwise 3 of 10 gives 0.3, a
    // negative count gives 0, and a threshold of 0 is divided by as 1.
    progressBar->fillAmount = isReached ? 1 : float(std::max(0, count)) / float(std::max(1, goal.condition->Count));
    ResultText->text = goal.reward ? goal.reward->ResultContent : "";
    ResultImag->sprite = RewardIcon(goal);
    ResultImag->SetEnabled(ResultImag->sprite != nullptr);
    // A goal without a reward can't be claimed, though its caption may still say that it can.
    CommitBtn->interactable = goal.reward && state == AchievementState::Claimable;
    ButtonText->text = CaptionOf(state);
}

void GoalDetails::UpdateBagInfo(const ItemPointer& data, bool IsRepeat) {
    // The flag only suppresses the info panel; the item is received in both cases.
    if (!IsRepeat) UIManager::Inst().ShowItemInfoPanel(true, data);
    ReceiveItem(data);
}

void GoalDetails::CompleteClaim(const PaidReward& paid) {
    // The reward has been paid by now, so it is saved before any screen is touched.
    GlobalInstance::Instance()->Save();
    UIManager& ui = UIManager::Inst();
    // Only an item gets a panel of its own; without one, the refreshes below are the whole
    // response.
    if (paid.item) ui.ShowItemInfoPanel(true, paid.item, true, true);
    ui.IntegratedUI->UpdataData();
    ui.quickTaskPanelUI->ShowQuickTaskPanel();
}

} // namespace game
