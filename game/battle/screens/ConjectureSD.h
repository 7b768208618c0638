#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

// The mathematician's bet. The fight has drawn the result before the panel opens. The player bets on single or double,
// the wheel spins to the result, and 0.3 s after it has stopped the panel reports the outcome and closes.

namespace game {

class ConjectureSD final : public Component, public ClipListener {
public:
    FIELDS(ConjectureSD, SingleBtn, DoubleBtn, BackGroundImg, WheelRotation)

    /// Opens the panel for one bet. The result is 1 for single and 0 for double.
    void Show(Callback right, Callback wrong, int result);
    /// Closes the panel without an outcome.
    void Cancel();

    void OnCreated() override;
    void OnClipEvent(std::string_view operation) override;

private:
    void StartPlayWheelAnim(int bet);
    Routine ClosePanel();

    Ref<Button> SingleBtn, DoubleBtn;
    /// All that is visible. The panel's own object stays active, or ClosePanel would be stopped.
    Ref<Object> BackGroundImg;
    Ref<ClipPlayer> WheelRotation;
    int CurrentResult = 0, CurrentChooseResult = 0;
    Callback trueAction, falseAction;
};

} // namespace game
