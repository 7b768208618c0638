/*
 * Hides the reward dialog when OK is clicked and passes the item, which the item view has kept
 * since `SetData`, to `ReceiveItem`.
 */
#include "game/items/screens/UIItemRewardPanel.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"

namespace game {

REGISTER_COMPONENTS(UIItemRewardPanel)

void UIItemRewardPanel::OnCreated() {
    okButton->clicked.Add(*this, [this] { OnOKButtonClick(); });
}

void UIItemRewardPanel::OnOKButtonClick() {
    UIManager::Inst().ShowItemRewardPanel(false);
    ReceiveItem(itemView->Data());
}

} // namespace game
