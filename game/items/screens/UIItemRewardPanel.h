#pragma once

#include "engine/ui/Button.h"
#include "game/items/screens/ItemIntake.h"

// The dialog that presents one reward item. Its OK button stores the item.

namespace game {

class UIItemRewardPanel final : public Component {
public:
    FIELDS(UIItemRewardPanel, itemView, okButton)

    void SetData(ItemPointer data) { itemView->SetData(std::move(data)); }

    void OnCreated() override;

private:
    void OnOKButtonClick();

    Ref<RewardItemView> itemView;
    Ref<Button> okButton;
};

} // namespace game
