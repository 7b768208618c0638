#include "game/items/screens/UIItemInfoPanel.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIItemInfoPanel)

namespace {

constexpr float slideTime = 0.25f;
constexpr float stayTime = 2;

/// The way home is explained on the tutorial floors. Who finds something anywhere else knows it.
bool WayHomeIsToBeExplained() {
    GameProgressData& savedGame = *GameProgressData::Instance();
    if (GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_BackToRoom)) return false;
    if (savedGame.CurrentRole()->curFloor < 0) return true;
    savedGame.TutorialFlagData[TutorialFlag::TF_GUIDE_BackToRoom] = true;
    return false;
}

} // namespace

void UIItemInfoPanel::Init(ItemPointer data, bool autoDisappear, bool IsMine) {
    if (!details) return;
    details->SetData(std::move(data), IsMine);
    autoDisappear_ = autoDisappear;
    time_ = 0;
    SlideTo(autoDisappear ? 0 : 1);
    BlockInput(WayHomeIsToBeExplained() && autoDisappear);
}

void UIItemInfoPanel::BlockInput(bool block) {
    if (std::exchange(blocksInput_, block) || block) UIManager::Inst().newGuideuUI->ControlCanvasRayCast(!block);
}

/// From 0, outside the screen, to 1.
void UIItemInfoPanel::SlideTo(float share) {
    RectTransform& place = RectTransform::In(*Owner());
    place.SetAnchoredPosition({place.Size().x * share, place.AnchoredPosition().y});
}

void UIItemInfoPanel::OnFrame(float seconds) {
    if (!details || !autoDisappear_) return;
    time_ += seconds;
    const float timeLeft = slideTime + stayTime + slideTime - time_;
    if (timeLeft <= 0) return Leave();
    SlideTo(std::min({time_ / slideTime, timeLeft / slideTime, 1.0f}));
}

void UIItemInfoPanel::Leave() {
    const bool isReturnCard = details->Data() && details->Data()->ID == EnumID::Card_ReturnCard_ID;
    Owner()->SetActive(false);
    if (isReturnCard && WayHomeIsToBeExplained()) UIManager::Inst().LoadExploreNewGuide(10);
}

void UIItemInfoPanel::OnHidden() {
    BlockInput(false);
}

} // namespace game
