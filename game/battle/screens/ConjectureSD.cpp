/*
 * Takes one bet and reports whether it was right. Show stores the result and both callbacks, a
 * click locks the buttons and starts the wheel, and the event at the end of the clip starts
 * ClosePanel, which compares bet and result.
 */
#include "game/battle/screens/ConjectureSD.h"

#include "engine/motion/Colored.h"
#include "engine/scene/Object.h"

namespace game {

REGISTER_COMPONENTS(ConjectureSD)

void ConjectureSD::OnCreated() {
    SingleBtn->clicked.Add([this] { StartPlayWheelAnim(1); });
    DoubleBtn->clicked.Add([this] { StartPlayWheelAnim(0); });
}

void ConjectureSD::Show(Callback right, Callback wrong, int result) {
    CurrentResult = result;
    trueAction = std::move(right);
    falseAction = std::move(wrong);
    for (Button* button : {SingleBtn.Get(), DoubleBtn.Get()}) {
        button->interactable = true;
        // Removes the colour that the chosen button kept from an earlier bet.
        button->disabledColor.reset();
    }
    BackGroundImg->SetActive(true);
}

void ConjectureSD::Cancel() {
    WheelRotation->Stop();
    // This also drops a ClosePanel that is still waiting, which would otherwise report an outcome
    // after the cancel.
    StopRoutines();
    BackGroundImg->SetActive(false);
}

void ConjectureSD::StartPlayWheelAnim(int bet) {
    CurrentChooseResult = bet;
    SingleBtn->interactable = DoubleBtn->interactable = false;
    // The chosen button keeps its colour while the other one fades.
    Button& chosen = bet == 1 ? *SingleBtn : *DoubleBtn;
    chosen.disabledColor = chosen.Owner()->Get<Colored>()->GetColor();

    const char* clip = CurrentResult != 0 ? "MathManBig" : "MathManSmall";
    WheelRotation->State(clip)->time = 0;
    WheelRotation->Play(clip);
}

void ConjectureSD::OnClipEvent(std::string_view operation) {
    if (operation == "WheelAnimComplete") StartRoutine(ClosePanel());
}

Routine ConjectureSD::ClosePanel() {
    co_await Seconds(0.3f);
    BackGroundImg->SetActive(false);
    // The callback is copied before the call, because it may open the panel again and so replace
    // both members.
    const Callback outcome = CurrentResult == CurrentChooseResult ? trueAction : falseAction;
    outcome();
}

} // namespace game
