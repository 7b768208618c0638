/*
 * Types a guide step's text and keeps its page beside the spotlight's hole. LoadIntroText picks
 * the sheet, starts the typewriter and places the page; from then on UpdateLook runs every frame,
 * since the hole follows its target. When the typewriter raises FinishShowText, the page gives
 * input back, and the arrow or the tap note may appear.
 */
#include "game/exploration/screens/guide/IntroPage.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/ui/Text.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/guide/Spotlights.h"
#include "game/records/GameProgressData.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(TypewriterEffect, GuideDetailIntrolControl)

// The typewriter

/// Returns where the character, or the pair of tags, that begins at `position` ends.
static std::size_t EndOfPiece(std::string_view words, std::size_t position) {
    // Lets empty words finish too: the first step finds position 0 at size 0 and completes the
    // text.
    if (position >= words.size()) return words.size();
    // In "a<b>hi</b>c", position 1 finds "</" at 6 and its '>' at 9, so the piece ends at 10.
    // Without a closing tag both searches give npos, and the '<' is typed as a plain character.
    const std::size_t end = words[position] == '<' ? words.find('>', words.find("</", position)) : words.npos;
    if (end != words.npos) return end + 1;
    NextCharacter(words, position);
    return position;
}

void TypewriterEffect::StartEffect(std::string text) {
    words = std::move(text);
    currentPos = 0;
    timer = 0;
    isActive = true;
    Owner()->Get<Text>()->text.clear();
}

void TypewriterEffect::OnFrame(float seconds) {
    if (!isActive) return;
    timer += seconds;
    if (timer < charsPerSecond) return;
    // The excess is dropped, so a frame shows at most one piece. At 60 frames a second, 0.02
    // seconds take two frames, which makes 30 pieces a second.
    timer = 0;
    currentPos = EndOfPiece(words, currentPos);
    Owner()->Get<Text>()->text = words.substr(0, currentPos);
    if (currentPos < words.size()) return;
    // Cleared before the event, so a listener can call StartEffect without having it switched off
    // again.
    isActive = false;
    FinishShowText.Raise();
    Log::Info("Finish");
}

// Where the page stands

namespace {

struct Side {
    /// From the hole toward the page.
    glm::vec2 direction;
    /// Turns the arrow toward the hole, in degrees.
    float arrowAngle;
};

// A quarter turn of 90 degrees makes the downward arrow point right, which is toward the hole for
// a page on its left.
constexpr Side kAbove{{0, 1}, 0}, kLeft{{-1, 0}, 90}, kRight{{1, 0}, -90}, kBelow{{0, -1}, 180};
constexpr float kScreenMargin = 16;
constexpr float kGap = 22;

} // namespace

void GuideDetailIntrolControl::UpdateLook() {
    if (!spotlight_) return;
    const bool pointsAtTarget = spotlight_->WaitsForTarget();
    RectTransform* arrow = nextGuideImageAnim;
    // The arrow and the note exclude each other. If the target stays out of reach, ClosesOnTap
    // becomes true and the note replaces the arrow.
    arrow->Owner()->SetActive(isTyped_ && pointsAtTarget && !spotlight_->ClosesOnTap());
    tapNote->SetActive(isTyped_ && spotlight_->ClosesOnTap());

    const Spotlight::Hole& hole = spotlight_->RestingHole();
    const glm::vec2 halfSheet = sheet->Size() / 2.0f;
    // The farthest that the sheet's center may lie from the middle. A 400 x 200 sheet on a 1280 x
    // 720 page gives 424 and 244.
    const glm::vec2 limit = RectTransform::Of(Owner())->Size() / 2.0f - halfSheet - kScreenMargin;
    const float gap = kGap + (pointsAtTarget ? arrow->Size().y : 0);
    const auto placeOn = [&](const Side& side) {
        return hole.center + side.direction * (hole.halfSize + gap + halfSheet);
    };
    // How far the screen's edge pushes the page back toward the hole.
    const auto lackOfRoom = [&](const Side& side) {
        // With a limit of 244, a page above that would be centered at height 272 lacks 28. A side
        // with room gives 0, and min takes the first of equal sides, so the order of each list is
        // its preference.
        return std::max(0.0f, glm::dot(placeOn(side) - side.direction * limit, side.direction));
    };
    // The first side with room wins. A dialog's buttons lie low, and a page above them would cover its message.
    const Side side = hole.center.y < 0 ? std::ranges::min({kBelow, kAbove, kLeft, kRight}, {}, lackOfRoom)
                                        : std::ranges::min({kAbove, kLeft, kRight, kBelow}, {}, lackOfRoom);
    // If no side has room, this keeps the sheet on the screen, even over the hole.
    const glm::vec2 sheetCenter = glm::clamp(placeOn(side), -limit, limit);
    sheet->SetAnchoredPosition(sheetCenter);
    // Swings by 6 units either way, about once in 0.8 seconds.
    const float nudge = 6 * float(std::sin(Clock::GameTime() * 8));
    // The arrow is placed relative to the sheet, so the sheet's clamped center is subtracted. It
    // thus stays at the hole even when the sheet was pushed aside.
    arrow->SetAnchoredPosition(hole.center + side.direction * (hole.halfSize + gap / 2 + nudge) - sheetCenter);
    arrow->Owner()->Place().SetLocalAngles({0, 0, side.arrowAngle});
}

// The page

void GuideDetailIntrolControl::OnCreated() {
    // Each sub-page can have a typewriter of its own, so all of them are connected.
    for (TypewriterEffect* typewriter : Owner()->GetAllBelow<TypewriterEffect>(true))
        typewriter->FinishShowText.Add(*this, [this] { ShowNextGuideImage(); });
}

/// An unknown profession keeps the previous sub-page.
void GuideDetailIntrolControl::ShowProfessionPage() {
    using enum AvatarProfession;
    constexpr std::pair<AvatarProfession, const char*> kSubPages[] = {{BALANCER, "Balance"}, {ATTACKER, "Attack"},
                                                                      {DEFENDER, "Defense"}, {INDIGNANT, "Indignant"},
                                                                      {LUCKYDOG, "Lucky"},   {COLLECTOR, "Collector"}};
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    // Hidden first, so that two sub-pages never show after a change of profession.
    Profession->SetActive(false);
    for (const auto& [profession, name] : kSubPages)
        if (role && role->profession == profession) Profession = Owner()->Find(name);
    Profession->SetActive(true);
}

void GuideDetailIntrolControl::LoadIntroText(const std::string& key, const Spotlight& spotlight) {
    // Only the pointer is kept, so the spotlight must outlive its use here. It should already be
    // showing its target, because UpdateLook below reads its hole.
    spotlight_ = &spotlight;
    isTyped_ = false;
    if (Profession) ShowProfessionPage();
    Object* image = (Profession ? Profession.Get() : Owner())->Find("Image");
    sheet = RectTransform::Of(image);
    nextGuideImageAnim = RectTransform::Of(image->Find("AnimImage"));
    tapNote = image->Find("TapNote");
    Owner()->SetActive(true);
    image->Find("Text")->Get<TypewriterEffect>()->StartEffect(LocalizationMgr::Get(key));
    // Places the page now, as it would otherwise stand at its old place until the next OnFrame.
    UpdateLook();
}

void GuideDetailIntrolControl::ShowNextGuideImage() {
    isTyped_ = true;
    UIManager::Inst().newGuideuUI->ControlCanvasRayCast(true);
}

} // namespace game
