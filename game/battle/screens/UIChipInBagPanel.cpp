/*
 * Lists the chips of the bag in a grid and shows the name and tips of the chosen one. Each time
 * the panel is shown, the bag is read anew into merged copies, the cells are filled from them and
 * the selection is cleared. A click on a cell goes through SetCurChipGrid, which also refreshes
 * the status panel.
 */
#include "game/battle/screens/UIChipInBagPanel.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIManager.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"

#include <map>

namespace game {

REGISTER_COMPONENTS(UIChipGrid, UIChipInBagPanel, UIChipSelectPanel)

void UIChipGrid::SetData(ItemPointer data, std::shared_ptr<const Sprite> emptyImage) {
    data_ = std::move(data);
    // A cell without an item shows `emptyImage`. If that is null too, the picture is hidden.
    itemImage->sprite = data_ ? ResManager::GetSprite(data_->ID, true) : std::move(emptyImage);
    itemImage->Owner()->SetActive(itemImage->sprite != nullptr);
    // A single chip shows no number; the count appears from 2 on.
    numText->text = data_ && data_->num >= 2 ? ToText(data_->num) : "";
}

void UIChipGrid::SetSelected(bool selected) {
    selectBorderImage->SetActive(selected);
}

/// Returns one copy of each kind of chip in the bag, by sub type, with the units of all its stacks.
static std::map<int, ItemPointer> ChipsInBag() {
    std::map<int, ItemPointer> chips;
    if (!GameProgressData::Instance()) return chips;
    Inventory().Bag().ForEachItem([&](const BagItemData& item) {
        if (item.enumType != EnumType::Chip) return;
        // The map holds clones, so adding up the stacks leaves the bag unchanged. Stacks of 5 and
        // 3 with the same sub type become one entry of 8.
        const auto [entry, isNew] = chips.emplace(item.enumSubType, item.Clone());
        if (isNew)
            UpdateInfo(*entry->second, true);
        else
            entry->second->num += item.num;
    });
    return chips;
}

void UIChipInBagPanel::OnCreated() {
    chipGrids = grid->GetAllBelow<UIChipGrid>();
    for (UIChipGrid* cell : chipGrids)
        cell->Owner()->Get<Button>()->clicked.Add([this, cell] {
            Log::Info("ChipGrid clicked:{0}", cell->Owner()->name);
            SetCurChipGrid(cell);
        });
    closeButton->clicked.Add([this] { Owner()->SetActive(false); });
}

void UIChipInBagPanel::OnShown() {
    UpdateChipInfo();
    SetCurChipGrid(nullptr);
}

void UIChipInBagPanel::UpdateChipInfo() {
    const std::map<int, ItemPointer> chips = ChipsInBag();
    // The first cell is reserved for no chip, so chips start at the second. The grid needs at
    // least one cell, both here and for the subspan below.
    chipGrids.front()->SetData(nullptr, noneImage);
    // The map is sorted, so chips appear by ascending sub type. Cells left over are emptied, and
    // chips beyond the last cell aren't shown.
    auto chip = chips.begin();
    for (UIChipGrid* cell : std::span(chipGrids).subspan(1))
        cell->SetData(chip != chips.end() ? (chip++)->second : nullptr);
}

void UIChipInBagPanel::SetCurChipGrid(const UIChipGrid* chosen) {
    // Null matches no cell, so it removes every border and empties both texts. The first cell
    // empties the texts too, but gets the border.
    for (UIChipGrid* cell : chipGrids) cell->SetSelected(cell == chosen);
    const ItemPointer chip = chosen ? chosen->Data() : nullptr;
    propnameText->text = chip ? chip->name.value_or("") : "";
    proptipsText->text = chip ? chip->tips.value_or("") : "";
    if (UIManager::initialized) UIManager::Inst().playerBattleStatusPanel->UpdateChipInfo();
}

} // namespace game
