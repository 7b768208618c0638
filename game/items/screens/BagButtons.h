#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

// The tab and the delete switch that the bag page and the storage page both have. They only show a state and raise
// events; their page decides what a click does.

namespace game {

/// A tab that shows its label, or a lock while its page is not bought.
class UIBagTab final : public Component {
public:
    enum class State {
        Locked,
        /// Locked, and the next one that can be bought.
        CanUnlock,
        Open,
        Current,
        /// Bought, but not clickable while the page is in delete mode.
        Blocked,
    };

    Event<> clicked, lockClicked;

    FIELDS(UIBagTab, tabButton, lockImage, tabText, currentColor, lockedColor, currentTextColor, blockedTextColor)

    void SetLabel(std::string label) { tabText->text = std::move(label); }
    void SetState(State state);

    void OnCreated() override;

private:
    Ref<Button> tabButton;
    Ref<Image> lockImage;
    Ref<Text> tabText;
    Color currentColor, lockedColor, currentTextColor, blockedTextColor;
};

/// Switches delete mode on and off.
class UIBagDelButton final : public Component {
public:
    /// Raised by a click, after `Pressed` has changed.
    Event<> toggled;

    FIELDS(UIBagDelButton, icon, greenSprite, redSprite)

    bool Pressed() const { return pressed_; }
    void SetPressed(bool pressed);
    void Enable(bool enable);
    void OnClick();

    void OnCreated() override;

private:
    Ref<Image> icon;
    std::shared_ptr<const Sprite> greenSprite, redSprite;

    bool pressed_ = false;
};

} // namespace game
