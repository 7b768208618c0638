/*
 * Puts one guide step at a time on the screen: a circular or rectangular spotlight on the target
 * and, after a short wait, the page that explains it. ShowStep clears the old step, then starts
 * the matching spotlight and a routine that loads the page. Which spotlight's object is active is
 * the only record of what is shown, and the routine consults it after its wait. Pages are kept by
 * GuideChildEnum and used again.
 */
#include "game/exploration/screens/NewGuideuUI.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/TutorialRows.h"
#include "game/exploration/screens/guide/IntroPage.h"
#include "game/exploration/screens/guide/Spotlights.h"

namespace game {

REGISTER_COMPONENTS(NewGuideuUI)

/// The page waits until the spotlight has nearly settled.
static constexpr float kPageDelay = 0.5f;

/// The two pages about the energy talent have a sub-page for each profession.
static bool HasProfessionPages(int guideChildEnum) {
    return guideChildEnum == 55 || guideChildEnum == 58;
}

RectTransform* NewGuideuUI::FindTarget(const Tutorial_BattleGuide& step) const {
    return RectTransform::Of(GetWorld()->Find(step.GuideTarget));
}

void NewGuideuUI::ShowStep(const Tutorial_BattleGuide& step, RectTransform& target) {
    // Clearing first leaves at most one spotlight active, which ShownSpotlight relies on when it
    // tests the circle before the rectangle.
    HideStep();
    const bool closesOnAnyTap = step.GuideCloseType != 0;
    if (GuideType(step.GuideType) == GuideType::circle)
        ShowCirclrNewGuide(target, closesOnAnyTap, step.GuideChildEnum);
    else
        ShowRectNewGuide(target, closesOnAnyTap, step.GuideChildEnum);
}

void NewGuideuUI::ShowCirclrNewGuide(RectTransform& target, bool closesOnAnyTap, int GuideChildEnum) {
    ControlCanvasRayCast(false);
    circleGuidanceController->ShowCircleGuide(target, closesOnAnyTap);
    StartRoutine(ShowGuideDetailIntrol(GuideChildEnum, *circleGuidanceController));
}

void NewGuideuUI::ShowRectNewGuide(RectTransform& target, bool closesOnAnyTap, int GuideChildEnum) {
    ControlCanvasRayCast(false);
    rectGuidanceController->ShowRectGuide(target, closesOnAnyTap);
    StartRoutine(ShowGuideDetailIntrol(GuideChildEnum, *rectGuidanceController));
}

void NewGuideuUI::HideStep() {
    HideCircleNewGuide();
    HideRectNewGuide();
    HideGuideDetailIntrol();
}

void NewGuideuUI::HideCircleNewGuide() {
    circleGuidanceController->Owner()->SetActive(false);
}

void NewGuideuUI::HideRectNewGuide() {
    rectGuidanceController->Owner()->SetActive(false);
}

void NewGuideuUI::HideGuideDetailIntrol() {
    for (const auto& [id, page] : GuideDetailIntrolControlList) page->Hide();
}

// Clears only the target image of the shown spotlight; the spotlight itself and the page stay on
// the screen.
void NewGuideuUI::CloseHole() {
    if (const Spotlight* spotlight = ShownSpotlight())
        spotlight->Owner()->Get<GuidanceEventPenetrate>()->SetTargetImage(nullptr);
}

const Spotlight* NewGuideuUI::ShownSpotlight() const {
    if (circleGuidanceController->Owner()->ActiveSelf()) return circleGuidanceController.Get();
    return rectGuidanceController->Owner()->ActiveSelf() ? rectGuidanceController.Get() : nullptr;
}

void NewGuideuUI::ControlCanvasRayCast(bool takesInput) {
    UIManager::Inst().canvasGroup->takesInput = takesInput;
}

Routine NewGuideuUI::ShowGuideDetailIntrol(int GuideChildEnum, const Spotlight& spotlight) {
    co_await Seconds(kPageDelay);
    // The guide has ended meanwhile, so nothing would ever hide the page.
    if (!ShownSpotlight()) co_return;
    const Tutorial_GuideChildIntro* row = Tutorial_GuideChildIntro::GetData(GuideChildEnum);
    // The spotlight has already blocked all input. Without a page to follow, the block is lifted
    // here, or the player could not go on.
    if (!row) {
        Log::Error("There is no guide page {0}; add its row to Tutorial_GuideChildIntro", GuideChildEnum);
        ControlCanvasRayCast(true);
        co_return;
    }
    // For a new id, [] inserts null, and the assignment through the reference below stores the
    // page in the map. The lookup comes after the row check, because a null entry left behind
    // would be dereferenced by HideGuideDetailIntrol.
    GuideDetailIntrolControl*& page = GuideDetailIntrolControlList[GuideChildEnum];
    const auto& model = HasProfessionPages(GuideChildEnum) ? professionPageTemplate : pageTemplate;
    if (!page) page = &GetWorld()->InstanceOf(*model, Owner());
    page->LoadIntroText(row->GuideContentKey, spotlight);
}

} // namespace game
