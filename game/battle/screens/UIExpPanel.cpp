/*
 * Draws experience as a bar with a caption, pulses the bar when it is full, and dims it while a
 * shade behind it is shown.
 */
#include "game/battle/screens/UIExpPanel.h"

#include "engine/base/Text.h"
#include "engine/scene/ComponentType.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIExpPanel)

void UIExpPanel::SetValue(int current, int max) {
    current = std::max(current, 0);
    if (max < 0) max = 100;
    // A max of 0 counts as full, which also avoids dividing by zero; 30 of 120 fills a quarter.
    isBlink_ = current >= max;
    slider->SetValue(isBlink_ ? 1 : float(current) / float(max));
    text->text = Format("{0}/{1}", current, max);
    if (!isBlink_) sliderImg->color.a = 1;
}

void UIExpPanel::OnStarted() {
    // Only siblings before this one are drawn below it, so the search ends at itself.
    for (const auto& panel : Owner()->Parent()->Children()) {
        if (panel.get() == Owner()) return;
        if (Object* shade = panel->FindDeep("Shade")) shadesBelow_.push_back(shade);
    }
}

void UIExpPanel::OnFrame(float seconds) {
    const auto isShown = [](const Ref<Object>& shade) { return shade && shade->ActiveInHierarchy(); };
    group->opacity = std::ranges::any_of(shadesBelow_, isShown) ? 0.3f : 1;
    if (!isBlink_) return;
    moveTime_ += seconds;
    sliderImg->color.a = animationCurve.At(moveTime_);
    if (moveTime_ >= animationCurve.Length()) moveTime_ = 0;
}

} // namespace game
