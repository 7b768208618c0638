/*
 * Draws one cell from its item and routes clicks by `gridType`. `SetData` stores the item first,
 * because the border, the picture and the filled state are all derived from `data_`. Marks for
 * new, selected and to-be-deleted items are set from outside. Cells of the bag window pass a click
 * on to their listeners, while display cells open the item popup themselves.
 */
#include "game/items/screens/UIBagGrid.h"

#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/ItemActions.h"
#include "game/items/ItemFactory.h"
#include "game/items/ItemPlace.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UIBagGrid)

namespace {

bool UsesMaleSprite(const BagItemData& item) {
    GameProgressData* savedGame = GameProgressData::Instance();
    const RoleData* role = savedGame ? savedGame->CurrentRole() : nullptr;
    // The female picture needs both an item that has one and a female role. Without a saved game
    // or a role the male one is used.
    return !HasFemaleVariant(item) || !role || role->gender != AvatarGender::FEMALE;
}

std::string CornerText(const BagItemData& item, const EquipmentData* equipment) {
    // The level takes precedence over the count. A single item shows no number, and a count above
    // the stack limit is shown as the limit.
    if (equipment && equipment->ImprovedLevel > 0) return Format("+{0}", equipment->ImprovedLevel);
    return item.num > 1 ? ToText(std::min(item.num, ItemPlace::kStackLimit)) : "";
}

// Accepts null, so a cell may lack some of the badges.
void Show(Object* part, bool isShow) {
    if (part) part->SetActive(isShow);
}

} // namespace

void UIBagGrid::OnCreated() {
    if (Button* button = Owner()->Get<Button>()) button->clicked.Add(*this, [this] { OnPointerClick(); });
}

void UIBagGrid::SetData(ItemPointer data) {
    data_ = std::move(data);
    const auto* equipment = dynamic_cast<const EquipmentData*>(data_.get());
    UpdateQualityColor();
    SetImage(data_ ? ResManager::GetSprite(data_->ID, UsesMaleSprite(*data_)) : nullptr);
    SetNumText(data_ ? CornerText(*data_, equipment) : "");
    // The cell is reused, so the mark of the previous item has to go. Callers set it again after
    // `SetData`.
    SetNew(false);
    // An equipment slot shows no "worn" badge, since its item always is.
    Show(wornImage, equipment && gridType != GridType::GT_EQUIPMENT && IsWorn(*equipment));
    Show(purifiedImage, equipment && equipment->Purified);
}

void UIBagGrid::UpdateQualityColor() {
    const auto* equipment = dynamic_cast<const EquipmentData*>(data_.get());
    const auto quality = equipment ? std::size_t(equipment->Q) : 0;
    // A quality beyond the list falls back to entry 0, so the list needs at least one colour.
    qualityBorderImage->color = qualityColors.at(quality < qualityColors.size() ? quality : 0);
}

void UIBagGrid::SetImage(std::shared_ptr<const Sprite> sprite) {
    itemImage->SetEnabled(sprite != nullptr);
    itemImage->sprite = std::move(sprite);
    UpdateFilled();
}

void UIBagGrid::SetNumText(std::string text) {
    numText->text = std::move(text);
    UpdateFilled();
}

void UIBagGrid::UpdateFilled() {
    // A cell given only a picture or a text, without an item, counts as filled too.
    filled->SetActive(data_ || itemImage->sprite || !numText->text.empty());
}

void UIBagGrid::SetNew(bool isNew) {
    Show(newImage, isNew);
}

void UIBagGrid::Select(bool selected) {
    Show(selectBorderImage, selected);
}

void UIBagGrid::DelSelect(bool marked) {
    Show(delSelectImage, marked);
}

void UIBagGrid::OnPointerClick() {
    BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
    UIManager& ui = UIManager::Inst();
    switch (gridType) {
    case GridType::GT_EQUIPMENT:
    case GridType::GT_BAGITEM:
    case GridType::GT_STORAGEITEM:
        Log::Info("BagGrid clicked:{0}", Owner()->name);
        // Returns without the guide check below, which the pages make in their own `OnGridClick`
        // once the selection has changed.
        return clicked.Raise(*this);
    case GridType::GT_CalculateItem:
        if (data_) ui.ShowItemInfoPanel(true, data_, true, true);
        break;
    case GridType::GT_EXHIBITION:
    case GridType::GT_SystemCompensation:
        // An item with `ID` 0 is treated like an empty cell and opens no popup.
        if (data_ && data_->ID != 0) ui.ShowItemInfoPanel(true, data_, true, false);
        break;
    case GridType::GT_INFO:
        break;
    }
    ui.JudgeBattleNewGuideProgress();
}

} // namespace game
