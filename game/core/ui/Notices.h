#pragma once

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

/// What turns in it comes from its template.
class UIBusyPanel final : public Component {
public:
    FIELDS(UIBusyPanel)
};

} // namespace game
