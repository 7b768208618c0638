/*
 * Puts handlers behind the two buttons of a store panel, and answers the purchase service for one
 * demo product. The store button updates the catalogue and, if that succeeds, initialises
 * IAPManager; the purchase button asks IAPManager for the demo pack. Separately, IAPMgr registers
 * that pack with the service in its constructor and keeps the controller it gets in OnInitialized,
 * which listing the products and buying depend on.
 */
#include "game/devtools/screens/TestStore.h"

#include "engine/base/Log.h"
#include "engine/scene/ComponentType.h"
#include "game/core/screens/UIManager.h"
#include "game/devtools/scene/StoreDataManager.h"
#include "game/net/scene/WebImageManager.h"
#include "game/stores/scene/IAPManager.h"

namespace game {

REGISTER_COMPONENTS(UIStorePanel)

void UIStorePanel::OnCreated() {
    storeTestButton->clicked.Add(*this, [this] { OnStoreTestButtonClick(); });
    purchaseTestButton->clicked.Add(*this, [this] { OnPurchaseTestButtonClick(); });
}

void UIStorePanel::OnStoreTestButtonClick() {
    UIManager& ui = UIManager::Inst();
    StoreDataManager& catalogue = StoreDataManager::Instance();
    ui.ShowBusyPanel(true);
    bool versionUpdated = false;
    const bool succeeded = catalogue.UpdateStoreData(versionUpdated);
    if (succeeded) IAPManager::Instance().Init();
    ui.ShowTipPanel(true, succeeded ? "UpdateStoreData Succeeded!" : "UpdateStoreData Failed!");
    // The flag starts as false, so an update that leaves it alone starts no download. It is tested
    // apart from the success of the update.
    if (versionUpdated) StartRoutine(WebImageManager::DownloadWebImages(catalogue.GetStoreDataImageURLs()));
    ui.ShowBusyPanel(false);
}

void UIStorePanel::OnPurchaseTestButtonClick() {
    IAPManager::Instance().BuyConsumable(kDemoProductID);
}

void UIStorePanel::OnDiamondPurchaseSucceeded(int diamond) {
    Log::Info("Purchase {0} Diamond Succeeded!", diamond);
}

void UIStorePanel::OnDiamondPurchaseFailed(int diamond) {
    Log::Info("Purchase {0} Diamond Failed!", diamond);
}

IAPMgr::IAPMgr() {
    // One ID serves as the product's own and as its name in both stores, so a purchase by
    // kDemoProductID needs no translation.
    const ProductDefinition pack{
        kDemoProductID, ProductType::Consumable, {{"GooglePlay", kDemoProductID}, {"AppleAppStore", kDemoProductID}}};
    PurchaseService::Current().Initialize(*this, {pack});
}

void IAPMgr::OnInitialized(std::shared_ptr<PurchaseController> controller,
                           std::shared_ptr<PurchaseExtensions> extensions) {
    // From here on controller_ is no longer null, which is what the two methods below test.
    controller_ = std::move(controller);
    extensions_ = std::move(extensions);
}

void IAPMgr::TraverseAllProducts() const {
    if (!controller_) return;
    for (const Product& product : controller_->Products())
        for (const std::string& text :
             {product.localizedTitle, product.localizedDescription, product.localizedPriceString})
            Log::Info("{0}", text);
}

void IAPMgr::OnPurchaseClicked(const std::string& productId) {
    if (controller_) controller_->InitiatePurchase(productId);
}

} // namespace game
