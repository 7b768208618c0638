#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/core/screens/UIManager.h"
#include "game/social/screens/HaterPickers.h"

// The window in which a dead role is left behind as a hater, with last words and perhaps a bounty. It opens over
// the revive dialog, and closing it returns there. HaterPublishing.h has the charges.
//
// OK checks the mushrooms and the words, sends the words over the screen, checks the bounty, settles a lost hater
// fight, and publishes. After a failure the window stays open for another try.

namespace game {

struct HaterPublication;

class UIDeadMessageAndFeePanel final : public Component {
public:
    /// Shows or hides the input for the bounty.
    void SetType(DeadMessageAndFeeType type);
    /// Offers new mushrooms. The revive dialog calls it at every death.
    void RandomizeMushroomAndInitData() { mushroomToggleControl->RandomizeAndInitData(); }

    void OnCreated() override;
    void OnShown() override;

    FIELDS(UIDeadMessageAndFeePanel, haterMushroomTips, haterPToggleControl, mushroomToggleControl,
           deadMessageInputField, feeText, feeInputField, CloseButton, OKButton, RandomButton, GenerateFakeHaterButton)

private:
    void GenerateHater(bool isFake);
    HaterPublication ReadChoices(bool isFake) const;

    Ref<HaterPToggleControl> haterPToggleControl;
    Ref<MushroomToggleControl> mushroomToggleControl;
    Ref<InputField> deadMessageInputField, feeInputField;
    Ref<Text> feeText;
    /// A line for hints below the mushrooms. Each showing empties it.
    Ref<Text> haterMushroomTips;
    Ref<Button> CloseButton, OKButton, RandomButton, GenerateFakeHaterButton;

    DeadMessageAndFeeType type_ = DeadMessageAndFeeType::T_DEADMESSAGE;
};

} // namespace game
