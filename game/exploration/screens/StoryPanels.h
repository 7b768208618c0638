#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// The two panels on which UIDialogManager shows the pages of a story. It hands a panel the lines of one page, at
// least one, and the panel calls UIDialogManager::Next when the last of them has been read.

namespace game {

/// A speech box that shows one line or picture after the other, a tap each.
class UIStoryDialogPanel final : public Component {
public:
    /// Starts a page. Only a page on the right shows the portrait, which may be null.
    void Init(bool left, std::shared_ptr<const Sprite> portrait, std::vector<std::string> messages);

    void OnCreated() override;

    FIELDS(UIStoryDialogPanel, transparent, backgroundImage, headRightImage, messageLeftText, messageRightText,
           touchAreaImage, messageLeftImage, messageRightImage, letterbox)

private:
    void OnNextButtonClick();
    void SetIsLeft(bool isLeft);
    void ShowLine();
    void SwitchSize(bool isFullscreen);
    void UpdateImage();

    std::shared_ptr<const Sprite> transparent;
    Ref<RectTransform> backgroundImage;
    /// Covers what a full-screen picture leaves free on a wide screen.
    Ref<Object> letterbox;
    Ref<Image> headRightImage, messageLeftImage, messageRightImage;
    Ref<Text> messageLeftText, messageRightText;
    Ref<Object> touchAreaImage;

    bool isLeft_ = false;
    std::vector<std::string> messages_;
    std::size_t curMessageIdx_ = 0;
};

/// A notice that slides in, shows each line for a second and slides out. A tap ends the current phase.
class UIStoryMessagePanel final : public Component {
public:
    /// Starts a notice. The photo may be null.
    void Init(std::shared_ptr<const Sprite> photo, const std::string& name, std::vector<std::string> messages,
              bool slide);

    void OnCreated() override;
    void OnFrame(float seconds) override;

    FIELDS(UIStoryMessagePanel, photoImage, nameText, messageImage, messageText, touchAreaImage)

private:
    enum class Status { HIDE, ENTER, STAY, EXIT };

    void OnTouchAreaClick();
    /// Returns the length of the current phase, in seconds.
    float Duration() const;
    void EndPhase();
    void PlaceBox();

    Ref<Image> photoImage;
    Ref<Text> nameText, messageText;
    Ref<RectTransform> messageImage;
    Ref<Object> touchAreaImage;

    std::vector<std::string> messages_;
    std::size_t curMsgIdx_ = 0;
    bool slideInOut_ = false;
    Status curStatus_ = Status::HIDE;
    /// Seconds in the current phase.
    float timer_ = 0;
};

} // namespace game
