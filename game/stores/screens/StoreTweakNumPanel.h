#pragma once

#include "engine/ui/InputField.h"
#include "game/stores/screens/StoreWidgets.h"

namespace game {

/// A dialog that sells one item in a quantity that can be typed (the template "Panel_StoreTweakNum"). It stands by
/// itself: an opener calls `Init` and activates it. The store windows have quantity controls of their own.
class StoreTweakNumPanel final : public Component {
public:
    FIELDS(StoreTweakNumPanel, IconImage, PriceImage, PriceText, LeftText, PlusButton, MinusButton, OKButton,
           NumInputfield, CloseButton)

    void Init(StoreItemData offer, std::shared_ptr<const Sprite> icon, int wanted);

    void OnCreated() override;

private:
    /// Cuts the quantity to what can be bought right now, and shows it with its total and the money left.
    void SetNum(int wanted);
    void OnPlusButtonClick();
    void OnNumInputFieldValueChanged(const std::string& text);
    void OnOKButtonClick();

    Ref<Image> IconImage, PriceImage;
    Ref<Text> PriceText, LeftText;
    Ref<Button> PlusButton, MinusButton, OKButton, CloseButton;
    Ref<InputField> NumInputfield;

    StoreItemData offer_;
    int num = 0;
};

} // namespace game
