#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "game/items/Storage.h"

// The count chooser: asks how many units of a stack, or how many coins, to move between bag and storage.
//
// The action panel stays usable while it is open, so the stack may have been used, tidied away or deselected by the
// time OK is pressed. Then nothing moves.

namespace game {

class BagTweakNumPanel final : public Component {
public:
    FIELDS(BagTweakNumPanel, LeftArrow, RightArrow, CoinIcon, IconImage, ArrowImage, PlusButton, MinusButton, OKButton,
           CloseButton, NumInputfield)

    /// A null item chooses coins.
    void Init(int num, ItemPointer data, std::shared_ptr<const Sprite> icon, MoveDirection dir);

    void OnCreated() override;

private:
    /// Cuts the count to what can move right now, and shows it.
    void SetNum(long long num);
    /// Returns whether the role could carry no more of the item than the count already adds.
    bool IsAtCarryLimit() const;
    void OnPlusButtonClick();
    void OnNumInputFieldValueChanged(const std::string& text);
    void OnOKButtonClick();
    void MoveSelectedItem();

    std::shared_ptr<const Sprite> LeftArrow, RightArrow, CoinIcon;
    Ref<Image> IconImage, ArrowImage;
    Ref<Button> PlusButton, MinusButton, OKButton, CloseButton;
    Ref<InputField> NumInputfield;

    int num_ = 0;
    MoveDirection dir_ = MoveDirection::MD_LEFT;
    ItemPointer data_;
};

} // namespace game
