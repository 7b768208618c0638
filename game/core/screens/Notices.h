#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// Short texts that go away by themselves, and the sign that the player has to wait.

namespace game {

/// The one tip, on top of everything. A text that replaces a visible one only gets the rest of its time.
class UITipPanel final : public Component {
public:
    static constexpr float SHOW_DURATION = 3;

    const std::string& Tip() const { return tipText->text; }
    void SetTip(std::string tip) { tipText->text = std::move(tip); }

    void OnShown() override { timer_ = 0; }
    void OnFrame(float seconds) override;

    FIELDS(UITipPanel, tipText)

private:
    Ref<Text> tipText;
    float timer_ = 0;
};

/// Several can be seen at once. Those that are stacked find their places below each other.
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

/// The game stands still while the player waits for the server; only this goes on.
class UIBusyPanel final : public Component {
public:
    /// Draws the screen anew with the sign turned further, if it is shown.
    void GoOn(float seconds);

    FIELDS(UIBusyPanel, animation)

private:
    Ref<ClipPlayer> animation;
};

} // namespace game
