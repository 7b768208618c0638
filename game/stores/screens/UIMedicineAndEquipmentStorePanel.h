#pragma once

#include "game/stores/screens/OfferWindow.h"

namespace game {

/// The merchant's window. It keeps its offers until it is opened on another floor.
class UIMedicineAndEquipmentStorePanel final : public OfferWindow {
public:
    UIMedicineAndEquipmentStorePanel() : OfferWindow(CarryRule::DoubledUnlessCoins, CurrencyType::CT_COIN) {}
    FIELDS_AFTER(OfferWindow, UIMedicineAndEquipmentStorePanel, storeToggleControl)

    void OnCreated() override;
    void OnShown() override;

private:
    void Hide() override;
    void InitWithData(MedicineAndEquipmentStoreCategory category);
    const MedicineAndEquipmentStoreItemData& GetStoreData(int level);

    Ref<StoreToggleControl> storeToggleControl;

    int curLevel = -1;
    std::optional<MedicineAndEquipmentStoreItemData> maesid;
};

} // namespace game
