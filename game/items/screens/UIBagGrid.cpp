#include "game/items/screens/UIBagGrid.h"

#include "engine/scene/Object.h"
#include "game/core/resources/ResManager.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UIBagGrid)

/// Clothes and leg guards look different on women.
static bool UsesMaleSprite(const BagItemData& item) {
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    const bool isCut = item.enumType == EnumType::Clothes || item.enumType == EnumType::LegGuard;
    return !isCut || !role || role->gender != AvatarGender::FEMALE;
}

void UIBagGrid::SetData(ItemPointer data) {
    data_ = std::move(data);
    filled->SetActive(data_ != nullptr);
    if (!data_) return;
    itemImage->sprite = ResManager::GetSprite(data_->ID, UsesMaleSprite(*data_));
    itemImage->SetEnabled(itemImage->sprite != nullptr);
    numText->text = data_->num > 1 ? std::to_string(std::min(data_->num, 99)) : "";
    const auto* equipment = dynamic_cast<const EquipmentData*>(data_.get());
    qualityBorderImage->color = qualityColors.at(equipment ? std::size_t(equipment->Q) : 0);
}

} // namespace game
