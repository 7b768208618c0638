#include "game/exploration/screens/guide/Spotlights.h"

#include "engine/base/Smooth.h"
#include "engine/ui/Button.h"
#include "engine/ui/HoleMask.h"
#include "engine/ui/Interface.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/NewGuideuUI.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace game {

REGISTER_COMPONENTS(GuidanceEventPenetrate, RectGuidanceController, CircleGuidanceController)

static constexpr float kShrinkTime = 0.2f;
/// A tap that was meant for the previous step must not close this one.
static constexpr float kCloseDelay = 5 * kShrinkTime;

bool GuidanceEventPenetrate::CatchesPointerAt(glm::vec2 screenPoint) const {
    return !targetImage_ || !targetImage_->Owner()->ActiveInHierarchy() || !targetImage_->Contains(screenPoint);
}

// The hole

void Spotlight::Show(RectTransform& target, bool closesOnAnyTap) {
    IsCanClickHideTog = closesOnAnyTap;
    waitsForTarget_ = !closesOnAnyTap;
    outOfReachTime_ = 0;
    target_ = &target;
    // In a step that closes on any tap, the filter keeps its previous target.
    if (waitsForTarget_) Owner()->Get<GuidanceEventPenetrate>()->SetTargetImage(&target);
    FollowTarget();
    const glm::vec2 farthestCorner = RectTransform::Of(Owner())->Size() / 2.0f + glm::abs(resting_.center);
    Owner()->Get<HoleMask>()->halfSize = glm::vec2(glm::length(farthestCorner));
    Owner()->SetActive(true);
}

void Spotlight::FollowTarget() {
    if (!target_) return;
    const auto cornerAt = [this](glm::vec2 share) {
        return RectTransform::Of(Owner())->FromScreen(target_->ToScreen((share - target_->Pivot()) * target_->Size()));
    };
    const glm::vec2 lower = cornerAt({0, 0}), upper = cornerAt({1, 1});
    resting_ = {(lower + upper) / 2.0f, HoleAround(glm::abs(upper - lower) / 2.0f)};
    Owner()->Get<HoleMask>()->center = resting_.center;
}

void Spotlight::OnFrame(float seconds) {
    FollowTarget();
    glm::vec2& halfSize = Owner()->Get<HoleMask>()->halfSize;
    for (const int axis : {0, 1})
        halfSize[axis] = Smooth(halfSize[axis], resting_.halfSize[axis], shrinkVelocity_[axis], kShrinkTime, seconds);
    CountDelay(seconds);
    outOfReachTime_ = waitsForTarget_ && IsTargetOutOfReach() ? outOfReachTime_ + seconds : 0;
}

void CircleGuidanceController::ShowCircleGuide(RectTransform& target, bool closesOnAnyTap) {
    IsCanClickHide = false;
    StartComputationTime = 0;
    Show(target, closesOnAnyTap);
}

glm::vec2 CircleGuidanceController::HoleAround(glm::vec2 halfSize) const {
    return glm::vec2(glm::length(halfSize));
}

// Taps on the mask

void Spotlight::CountDelay(float seconds) {
    if (!IsCanClickHideTog) return;
    StartComputationTime += seconds;
    if (StartComputationTime < kCloseDelay) return;
    IsCanClickHide = true;
    IsCanClickHideTog = false;
    StartComputationTime = 0;
}

static bool IsWithin(const Object* object, const Object& ancestor) {
    while (object && object != &ancestor) object = object->Parent();
    return object;
}

/// True if the target has been hidden, disabled or covered by another window since the step began.
bool Spotlight::IsTargetOutOfReach() const {
    if (!target_ || !target_->Owner()->ActiveInHierarchy()) return true;
    const Object& target = *target_->Owner();
    if (const Button* button = target.Get<Button>(); button && !button->interactable) return true;
    const Object* hit = GetWorld()->Get<Interface>().HitAt(RectTransform::Of(Owner())->ToScreen(resting_.center));
    return hit && !IsWithin(hit, target);
}

/// A step whose target can't be pressed closes on a tap too, or the player would be locked in behind the mask.
bool Spotlight::ClosesOnTap() const {
    return IsCanClickHide || outOfReachTime_ >= kCloseDelay;
}

void Spotlight::Handle(PointerAction, const PointerEvent&) {
    if (!ClosesOnTap()) return;
    IsCanClickHide = false;
    UIManager& ui = UIManager::Inst();
    ui.newGuideuUI->HideStep();
    RunningBattle() ? JudgeBattleGuideProgress() : ui.JudgeBattleNewGuideProgress();
}

} // namespace game
