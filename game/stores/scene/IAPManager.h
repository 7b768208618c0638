#pragma once

#include "game/stores/scene/PurchaseService.h"

// Sells diamond packs through the purchase service, and credits what the service delivers.
//
// A purchase is reported complete only once its diamonds are in the save file. Until then it stays pending and
// nothing is credited, so that a second delivery pays once.

namespace game {

class IAPManager final : public PurchaseListener {
public:
    static IAPManager& Instance();

    /// Starts the service, unless it runs or is starting.
    void Init();
    bool IsInitialized() const { return m_StoreController && m_StoreExtensionProvider; }
    bool IsAvailable(const std::string& productID) const;

    void BuyConsumable(const std::string& productID) { BuyProductID(productID); }
    void BuyProductID(const std::string& productID);
    void RestorePurchases();

    void OnInitializeFailed(const std::string& reason) override;
    PurchaseProcessingResult ProcessPurchase(const Product& product) override;
    void OnPurchaseFailed(const Product& product, const std::string& reason) override;
    void OnInitialized(std::shared_ptr<PurchaseController> controller,
                       std::shared_ptr<PurchaseExtensions> extensions) override;

private:
    std::shared_ptr<PurchaseController> m_StoreController;
    std::shared_ptr<PurchaseExtensions> m_StoreExtensionProvider;
    bool isStarting_ = false;
};

} // namespace game
