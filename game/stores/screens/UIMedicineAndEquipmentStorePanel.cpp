/*
 * Lists the merchant's goods for the current role's floor, one category at a time. Opening the
 * window and switching tabs both lead to InitWithData, which picks the category from the offers
 * that GetStoreData keeps.
 */
#include "game/stores/screens/UIMedicineAndEquipmentStorePanel.h"

#include "game/core/screens/UIManager.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UIMedicineAndEquipmentStorePanel)

using Category = MedicineAndEquipmentStoreCategory;

void UIMedicineAndEquipmentStorePanel::OnCreated() {
    OfferWindow::OnCreated();
    storeToggleControl->changeType.Add(*this, [this](int category) { InitWithData(Category(category)); });
}

void UIMedicineAndEquipmentStorePanel::OnShown() {
    OfferWindow::OnShown();
    if (!HasCustomer()) return;
    storeToggleControl->SetCategory(Category::SC_MEDICINE);
    InitWithData(Category::SC_MEDICINE);
}

void UIMedicineAndEquipmentStorePanel::Hide() {
    UIManager::Inst().ShowMedicineAndEquipmentStorePanel(false);
}

void UIMedicineAndEquipmentStorePanel::InitWithData(Category category) {
    // Tab changes arrive here too, so the customer is checked again before the role is read.
    if (HasCustomer()) ShowOffers(GetStoreData(GameProgressData::Instance()->CurrentRole()->curFloor).Of(category));
}

const MedicineAndEquipmentStoreItemData& UIMedicineAndEquipmentStorePanel::GetStoreData(int level) {
    // Opened on floor 3, it generates once and reuses that for both tabs. On floor 4 it generates
    // anew, which overwrites what earlier returned references point to.
    if (level != curLevel || !maesid) maesid = MedicineAndEquipmentStoreDataManager::Instance().GenerateData(level);
    curLevel = level;
    return *maesid;
}

} // namespace game
