#pragma once

#include "engine/ui/Button.h"
#include "game/records/Engine.h"
#include "game/stores/scene/PurchaseService.h"

// The scene TestStore, and two minimal examples of the purchase service's interfaces, which the game doesn't use.

namespace game {

/// The demo pack of 100 diamonds. The game's own store has no card for it.
inline constexpr const char* kDemoProductID = "varnholt.diamonds.100";

/// One button updates the catalogue, the other buys the demo pack.
class UIStorePanel final : public Component {
public:
    FIELDS(UIStorePanel, storeTestButton, purchaseTestButton)

    void OnStoreTestButtonClick();
    void OnPurchaseTestButtonClick();
    /// These two only log.
    void OnDiamondPurchaseSucceeded(int diamond);
    void OnDiamondPurchaseFailed(int diamond);

    void OnCreated() override;

private:
    Ref<Button> storeTestButton, purchaseTestButton;
};

/// Starts the service with the demo pack alone, and grants nothing for it. It must outlive the service's answers.
class IAPMgr final : public PurchaseListener {
public:
    IAPMgr();

    /// These two do nothing before the service has started.
    void TraverseAllProducts() const;
    void OnPurchaseClicked(const std::string& productId);

    void OnInitializeFailed(const std::string&) override {}
    PurchaseProcessingResult ProcessPurchase(const Product&) override { return PurchaseProcessingResult::Complete; }
    void OnPurchaseFailed(const Product&, const std::string&) override {}
    void OnInitialized(std::shared_ptr<PurchaseController> controller,
                       std::shared_ptr<PurchaseExtensions> extensions) override;

private:
    std::shared_ptr<PurchaseController> controller_;
    std::shared_ptr<PurchaseExtensions> extensions_;
};

/// A store that sells nothing.
class MyStore final : public StoreBackend {
public:
    PurchaseListener* callback = nullptr;

    void Initialize(PurchaseListener& listener) override { callback = &listener; }
    void RetrieveProducts(const std::vector<ProductDefinition>&) override {}
    void Purchase(const ProductDefinition&, const std::string&) override {}
    void FinishTransaction(const ProductDefinition&, const std::string&) override {}
};

} // namespace game
