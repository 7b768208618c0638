#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// Tips that hide themselves, and the busy indicator.

namespace game {

/// The single tip above all other panels. A text that replaces another stays for its own time.
class UITipPanel final : public Component {
public:
    static constexpr float SHOW_DURATION = 3;

    const std::string& Tip() const { return tipText->text; }
    void SetTip(std::string tip) {
        tipText->text = std::move(tip);
        timer_ = 0;
    }

    void OnFrame(float seconds) override;

    FIELDS(UITipPanel, tipText)

private:
    Ref<Text> tipText;
    float timer_ = 0;
};

/// Shows a text in the UITipPanel.
void ShowTip(std::string tip);

/// A floating tip. Several can be visible at once; popped ones are stacked below each other.
class UIFloatTipPanel final : public Component {
public:
    static constexpr float SHOW_DURATION = 5;

    bool IsPopped = false;

    void SetTip(std::string tip) { tipText->text = std::move(tip); }

    void OnFrame(float seconds) override;

    FIELDS(UIFloatTipPanel, tipText)

private:
    Ref<Text> tipText;
    float timer_ = 0;
};

/// The busy indicator, the only thing that moves while a request blocks the frame.
class UIBusyPanel final : public Component {
public:
    /// Advances the spinner and redraws the screen, if the panel is shown.
    void AnimateAndRedraw(float seconds);

    FIELDS(UIBusyPanel, animation)

private:
    Ref<ClipPlayer> animation;
};

} // namespace game
