/*
 * Drives a speech box that moves on with each tap and a notice that moves on by itself. Both get
 * the lines of one page through Init, keep an index into them and call UIDialogManager::Next after
 * the last one. The box redraws itself in ShowLine, on the side that isLeft_ selects. The notice
 * is a small state machine: OnFrame advances timer_, EndPhase picks the next phase, and PlaceBox
 * derives the position from both.
 */
#include "game/exploration/screens/StoryPanels.h"

#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIUtil.h"
#include "game/exploration/screens/UIDialogManager.h"

namespace game {

REGISTER_COMPONENTS(UIStoryDialogPanel, UIStoryMessagePanel)

// The speech box

void UIStoryDialogPanel::OnCreated() {
    UIUtil::AddEventTrigger(*touchAreaImage, PointerAction::Click, [this] { OnNextButtonClick(); });
    messageLeftImage->sprite = messageRightImage->sprite = transparent;
}

void UIStoryDialogPanel::Init(bool left, SpritePointer portrait, std::vector<std::string> messages) {
    // The side comes first, because ShowLine writes to the text and picture that isLeft_ selects.
    SetIsLeft(left);
    headRightImage->sprite = portrait ? portrait : transparent;
    messages_ = std::move(messages);
    curMessageIdx_ = 0;
    ShowLine();
}

void UIStoryDialogPanel::SetIsLeft(bool isLeft) {
    isLeft_ = isLeft;
    messageLeftText->Owner()->SetActive(isLeft);
    messageLeftImage->Owner()->SetActive(isLeft);
    headRightImage->Owner()->SetActive(!isLeft);
    messageRightText->Owner()->SetActive(!isLeft);
    messageRightImage->Owner()->SetActive(!isLeft);
}

void UIStoryDialogPanel::OnNextButtonClick() {
    // With three lines, the tap at index 2 ends the page. Next may call Init on this same panel,
    // so nothing here touches the lines or the index after it.
    if (curMessageIdx_ + 1 >= messages_.size()) return UIDialogManager::Instance().Next();
    ++curMessageIdx_;
    ShowLine();
}

void UIStoryDialogPanel::ShowLine() {
    const std::string& line = messages_.at(curMessageIdx_);
    SwitchSize(IsFullscreenLine(line));
    (isLeft_ ? messageLeftText : messageRightText)->text = IsPictureLine(line) ? "" : line;
    UpdateImage();
}

// A full-screen picture fills 1280 by 720 at the center of its anchor. Otherwise the picture area
// is 1000 by 180, shifted by 278 to the right for a left page and to the left for a right page.
void UIStoryDialogPanel::SwitchSize(bool isFullscreen) {
    letterbox->SetActive(isFullscreen);
    backgroundImage->SetSize({backgroundImage->Size().x, isFullscreen ? 720 : 202});
    const auto place = [isFullscreen](const Image& picture, float x) {
        RectTransform& rect = *RectTransform::Of(picture.Owner());
        rect.SetAnchoredPosition(isFullscreen ? glm::vec2(0) : glm::vec2(x, -20));
        rect.SetSize(isFullscreen ? glm::vec2(1280, 720) : glm::vec2(1000, 180));
    };
    place(*messageLeftImage, 278);
    place(*messageRightImage, -278);
}

void UIStoryDialogPanel::UpdateImage() {
    const std::optional<int> pictureID = PictureOf(messages_[curMessageIdx_]);
    // A line without a picture, or with one that fails to load, gets the transparent sprite, so
    // the picture of the line before does not linger.
    const SpritePointer picture = pictureID ? ResManager::GetDialogSprite(*pictureID) : nullptr;
    (isLeft_ ? messageLeftImage : messageRightImage)->sprite = picture ? picture : transparent;
}

// The notice

void UIStoryMessagePanel::OnCreated() {
    UIUtil::AddEventTrigger(*touchAreaImage, PointerAction::Click, [this] { OnTouchAreaClick(); });
}

void UIStoryMessagePanel::Init(SpritePointer photo, const std::string& name, std::vector<std::string> messages,
                               bool slide) {
    // The test must come before the move, which empties the pointer.
    photoImage->SetEnabled(photo != nullptr);
    photoImage->sprite = std::move(photo);
    nameText->text = "■" + name;
    messages_ = std::move(messages);
    curMsgIdx_ = 0;
    messageText->text = messages_.at(0);
    slideInOut_ = slide;
    curStatus_ = Status::ENTER;
    timer_ = 0;
    // Places the box for time 0 at once, so a sliding notice starts one box width to the side.
    // Without sliding, the phases take just as long but the box stays in place.
    PlaceBox();
}

// A notice with two lines takes about 0.5 + 1 + 1 + 0.5 = 3 seconds if nobody taps.
float UIStoryMessagePanel::Duration() const {
    constexpr float stayDuration = 1, slideDuration = 0.5f;
    return curStatus_ == Status::STAY ? stayDuration : slideDuration;
}

void UIStoryMessagePanel::OnTouchAreaClick() {
    // Makes the phase look complete, so the next OnFrame ends it.
    timer_ = Duration();
}

void UIStoryMessagePanel::OnFrame(float seconds) {
    if (curStatus_ == Status::HIDE) return;
    timer_ += seconds;
    if (timer_ >= Duration()) EndPhase();
    PlaceBox();
}

void UIStoryMessagePanel::EndPhase() {
    timer_ = 0;
    if (curStatus_ == Status::ENTER) {
        curStatus_ = Status::STAY;
    } else if (curStatus_ == Status::EXIT) {
        // Status and object are switched off before Next, which may start another notice on this
        // same panel. In the other order, that notice would be hidden again at once.
        curStatus_ = Status::HIDE;
        Owner()->SetActive(false);
        UIDialogManager::Instance().Next();
    } else if (curMsgIdx_ + 1 < messages_.size()) {
        // The status remains STAY and the timer is back at 0, so the new line gets its full
        // second.
        messageText->text = messages_[++curMsgIdx_];
    } else {
        curStatus_ = Status::EXIT;
    }
}

void UIStoryMessagePanel::PlaceBox() {
    const float progress = timer_ / Duration();
    float outside = 0;
    if (slideInOut_ && curStatus_ == Status::ENTER) outside = 1 - progress;
    if (slideInOut_ && curStatus_ == Status::EXIT) outside = progress;
    messageImage->SetAnchoredPosition({outside * messageImage->Size().x, messageImage->AnchoredPosition().y});
}

} // namespace game
