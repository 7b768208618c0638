#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

/// Explains something new with a title, a text and a picture, until the player presses its button.
class UITipWithTextAndImagePanel final : public Component {
public:
    /// Shows a row of Tutorial_TipUI. A row without a picture that loads keeps the previous picture.
    void InitWithID(int ID);

    void OnCreated() override;

    FIELDS(UITipWithTextAndImagePanel, titleText, tipImage, tipText, OKButton)

private:
    void OnOKButtonClick();

    Ref<Text> titleText, tipText;
    Ref<Image> tipImage;
    Ref<Button> OKButton;
};

} // namespace game
