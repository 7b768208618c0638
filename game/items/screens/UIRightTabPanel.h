#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/core/screens/UIManager.h"

// The action panel that lies over the bag window: its title, the player's money, and the buttons that close it, tidy,
// and act on the selected item.
//
// There is one action button. Whoever selects a cell or changes the mode sets its caption, and the caption decides
// what a click does.

namespace game {

enum class UseButtonText : int { UB_USE, UB_TAKEOFF, UB_PURIFY, UB_STRENGTHEN, UB_REFINE };

/// Returns whether the mode has a page with a slot that the put-in button fills.
constexpr bool IsUpgradeMode(PanelType mode) {
    return mode == PanelType::PT_PURIFY || mode == PanelType::PT_STRENGTHEN || mode == PanelType::PT_REFINE;
}

class UIRightTabPanel final : public Component {
public:
    FIELDS(UIRightTabPanel, closeButton, bagButton, weaponButton, useButton, textUseButton, putinButton, IntroText,
           CoinText, DiamondText, haterCoinText, PackUpButton)

    /// Sets the buttons for a mode. With `changeShowState` it also opens the bag window in that mode.
    void SetPanelType(PanelType mode, bool changeShowState);
    void SetUseButtonText(UseButtonText caption);
    void SetIntroText(std::string title) { IntroText->text = std::move(title); }
    /// Refreshes the three currencies and the storage's deposit.
    void UpdateCoin();

    void ShowUseButton(bool isShow) { useButton->Owner()->SetActive(isShow); }
    void ShowPackUpButton(bool isShow) { PackUpButton->Owner()->SetActive(isShow); }
    void ShowBagButton(bool isShow) { bagButton->Owner()->SetActive(isShow); }
    void EnableWeaponButton(bool enable) { weaponButton->interactable = enable; }
    void EnablePutInButton(bool enable) { putinButton->interactable = enable; }
    void EnableCloseButton(bool enable) { closeButton->interactable = enable; }
    /// Greys the action and the tidy button while they have nothing to do. Called after every change of the selection.
    void UpdateButtons();

    void OnCreated() override;
    void OnShown() override { SetPanelType(PanelType::PT_BAG, false); }

private:
    /// Returns whether a press of the action button would do or say something.
    bool CanAct() const;
    void OnButtonCloseClick();
    void OnButtonUseClick();
    void OnPutInButtonClick();

    Ref<Button> closeButton, bagButton, weaponButton, useButton, putinButton, PackUpButton;
    Ref<Text> textUseButton, IntroText, CoinText, DiamondText, haterCoinText;

    PanelType panelType_ = PanelType::PT_BAG;
    UseButtonText action_ = UseButtonText::UB_USE;
};

} // namespace game
