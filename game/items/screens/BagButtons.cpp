/*
 * Turns clicks on the tab and the delete switch into events, and paints the state that the page
 * sets. A tab sends two different events, depending on whether its button or the lock that covers
 * it was hit.
 */
#include "game/items/screens/BagButtons.h"

#include "game/core/screens/UIUtil.h"
#include "game/exploration/scene/BattleManager.h"

namespace game {

REGISTER_COMPONENTS(UIBagTab, UIBagDelButton)

// UIBagTab

void UIBagTab::OnCreated() {
    tabButton->clicked.Add(*this, [this] {
        BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
        clicked.Raise();
    });
    // The lock's parent covers the whole tab, so that the thumb need not hit the small picture.
    UIUtil::AddEventTrigger(*lockImage->Owner()->Parent(), PointerAction::Click, [this] { lockClicked.Raise(); });
}

void UIBagTab::SetState(State state) {
    constexpr Color kGray{0.5f, 0.5f, 0.5f, 1};
    const bool locked = state == State::Locked || state == State::CanUnlock;
    // Switches the whole cover, not just the picture, because the click area from OnCreated() lies
    // on it and must not stay over an unlocked tab.
    lockImage->Owner()->Parent()->SetActive(locked);
    lockImage->color = state == State::CanUnlock ? Color() : kGray;
    tabText->Owner()->SetActive(!locked);
    // Only an open tab reacts to its button. The current and the blocked one are both disabled and
    // differ just in their disabled colours.
    tabButton->interactable = state == State::Open;
    tabButton->disabledColor = state == State::Current ? currentColor : lockedColor;
    tabButton->disabledTextColor = state == State::Current ? currentTextColor : blockedTextColor;
}

// UIBagDelButton

void UIBagDelButton::OnCreated() {
    Owner()->Get<Button>()->clicked.Add(*this, [this] { OnClick(); });
}

// Does not raise `toggled`, so a page can set the switch without starting its own handler.
void UIBagDelButton::SetPressed(bool pressed) {
    pressed_ = pressed;
    icon->sprite = pressed ? redSprite : greenSprite;
}

void UIBagDelButton::Enable(bool enable) {
    Owner()->Get<Button>()->interactable = enable;
}

void UIBagDelButton::OnClick() {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    SetPressed(!pressed_);
    toggled.Raise();
}

} // namespace game
