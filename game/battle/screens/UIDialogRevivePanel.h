#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

namespace game {

/// Offers a dead role three ways on: to revive for a price, to become a hater, or to become one with a bounty. It only
/// checks that the player can afford the price; whoever opens it carries the choice out.
class UIDialogRevivePanel final : public Component {
public:
    FIELDS(UIDialogRevivePanel, RestartText, diamondIcon, coinIcon, diamondNumText, reviveButtonRightText, reviveButton,
           haterButton, haterWithTaskButton)

    /// Replaces the caption of the revive button with a price.
    void SetCost(int cost);
    void SetReviveCallback(Callback callback) { reviveCallback_ = std::move(callback); }
    void SetHaterCallback(Callback callback) { haterCallback_ = std::move(callback); }
    void SetHaterWithTaskCallback(Callback callback) { haterWithTaskCallback_ = std::move(callback); }
    /// Shows the current number of diamonds. Purchases and ads call it while the dialog is open.
    void UpdateCoin();

    void OnCreated() override;
    void OnShown() override;

private:
    void OnReviveButtonClick();

    Ref<Text> RestartText, diamondNumText, reviveButtonRightText;
    /// One of them follows the price.
    Ref<Object> diamondIcon, coinIcon;
    Ref<Button> reviveButton, haterButton, haterWithTaskButton;
    Callback reviveCallback_, haterCallback_, haterWithTaskCallback_;
};

} // namespace game
