/*
 * Moves the item popup in and out by the time since `Init`. `OnFrame` works out the position from
 * that time alone, and `Leave` hides the popup at the end. A popup that does not disappear by
 * itself is put in its final place at once and ignores frames. While the return guide is pending,
 * a timed popup also blocks input, and `OnHidden` lifts the block.
 */
#include "game/items/screens/UIItemInfoPanel.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIItemInfoPanel)

namespace {

constexpr float kSlideTime = 0.25f;
constexpr float kStayTime = 2;
constexpr int kReturnGuideStage = 10;

/// Returns whether the guide for the return card still has to run. Outside the tutorial floors it is marked finished.
bool CheckReturnGuidePending() {
    GameProgressData& savedGame = *GameProgressData::Instance();
    if (GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_BackToRoom)) return false;
    if (savedGame.CurrentRole()->curFloor < 0) return true;
    // Asking changes the saved game: after one call on floor 0 or above, later calls already stop
    // at the flag.
    savedGame.TutorialFlagData[TutorialFlag::TF_GUIDE_BackToRoom] = true;
    return false;
}

} // namespace

void UIItemInfoPanel::Init(ItemPointer data, bool autoDisappear, bool IsMine) {
    details->SetData(std::move(data), IsMine);
    autoDisappear_ = autoDisappear;
    time_ = 0;
    SlideTo(autoDisappear ? 0 : 1);
    BlockInput(CheckReturnGuidePending() && autoDisappear);
}

void UIItemInfoPanel::BlockInput(bool block) {
    // Unblocking is passed on only if this popup had blocked before, so hiding one that never did
    // leaves the raycast setting alone.
    if (std::exchange(blocksInput_, block) || block) UIManager::Inst().newGuideuUI->ControlCanvasRayCast(!block);
}

/// At a share of 0 the popup is outside the screen, at 1 it is fully visible.
void UIItemInfoPanel::SlideTo(float share) {
    RectTransform& place = RectTransform::In(*Owner());
    place.SetAnchoredPosition({place.Size().x * share, place.AnchoredPosition().y});
}

void UIItemInfoPanel::OnFrame(float seconds) {
    if (!autoDisappear_) return;
    time_ += seconds;
    const float timeLeft = kSlideTime + kStayTime + kSlideTime - time_;
    if (timeLeft <= 0) return Leave();
    // The smallest of the three shares wins. The whole run takes 2.5 seconds: at 0.125 the share
    // is 0.5, from 0.25 to 2.25 it is 1, and at 2.375 it is 0.5 again.
    SlideTo(std::min({time_ / kSlideTime, timeLeft / kSlideTime, 1.0f}));
}

void UIItemInfoPanel::Leave() {
    const bool isReturnCard = details->Data() && details->Data()->ID == EnumID::Card_ReturnCard_ID;
    Owner()->SetActive(false);
    if (isReturnCard && CheckReturnGuidePending()) UIManager::Inst().LoadExploreNewGuide(kReturnGuideStage);
}

void UIItemInfoPanel::OnHidden() {
    BlockInput(false);
}

} // namespace game
