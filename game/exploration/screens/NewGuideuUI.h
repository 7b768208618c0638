#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "game/exploration/screens/guide/ExploreGuide.h"

#include <map>

// The overlay on which every guide shows its steps, in battle and outside of it. A step darkens the screen except for
// one widget, its target, and explains that widget on a small page.
//
// The order of events in a step:
//   1. All input is blocked and a spotlight closes in on the target.
//   2. Half a second later the page appears and types its text.
//   3. When the text is complete, input comes back.
//   4. The player presses the target, whose own handler advances the guide. In a step that only explains something, a
//      tap anywhere does that.
//
// Which step comes next is decided by ExploreGuide and, in battle, by BattleLessons. The steps are the rows of
// content/tables/Tutorial_BattleGuide.tsv.

namespace engine {
class RectTransform;
}

namespace game {

class CircleGuidanceController;
class GuideDetailIntrolControl;
class RectGuidanceController;
class Spotlight;
struct Tutorial_BattleGuide;

class NewGuideuUI final : public Component {
public:
    ExploreGuide exploreGuide;

    /// Returns the shown widget that a step points at, or null.
    RectTransform* FindTarget(const Tutorial_BattleGuide& step) const;
    /// Replaces the step on the screen.
    void ShowStep(const Tutorial_BattleGuide& step, RectTransform& target);
    /// Hides both spotlights and all pages.
    void HideStep();
    /// Keeps further taps out of the hole. A target that advances the guide only after its window has opened calls
    /// this, or the second half of a double tap would land in that window and skip a step.
    void CloseHole();
    /// Returns the spotlight that is on the screen, or null.
    const Spotlight* ShownSpotlight() const;

    /// Passing false blocks all input of the interface; true gives it back.
    void ControlCanvasRayCast(bool takesInput);

    FIELDS(NewGuideuUI, circleGuidanceController, rectGuidanceController, pageTemplate, professionPageTemplate, TestC,
           TestR)

private:
    void ShowCirclrNewGuide(RectTransform& target, bool closesOnAnyTap, int GuideChildEnum);
    void ShowRectNewGuide(RectTransform& target, bool closesOnAnyTap, int GuideChildEnum);
    void HideCircleNewGuide();
    void HideRectNewGuide();
    void HideGuideDetailIntrol();
    Routine ShowGuideDetailIntrol(int GuideChildEnum, const Spotlight& spotlight);

    Ref<CircleGuidanceController> circleGuidanceController;
    Ref<RectGuidanceController> rectGuidanceController;
    Ref<GuideDetailIntrolControl> pageTemplate, professionPageTemplate;
    /// Have no action, so the template hides them.
    Ref<Button> TestC, TestR;
    /// By GuideChildEnum. A page is made when it is first shown.
    std::map<int, GuideDetailIntrolControl*> GuideDetailIntrolControlList;
};

} // namespace game
