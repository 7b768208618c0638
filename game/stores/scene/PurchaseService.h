#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

// The platform's service for purchases with real money.
//
//     PurchaseService& service = PurchaseService::Current();
//     service.Initialize(listener, service.DefaultCatalogue());    // later: listener.OnInitialized(controller, ...)
//     controller->InitiatePurchase(productID);                     // later: listener.ProcessPurchase(product)
//
// Every answer comes on the main thread, in a later frame. Without a platform, the stand-in of
// screens/StandInServices.h answers.

namespace game {

enum class ProductType { Consumable, NonConsumable, Subscription };

struct ProductDefinition {
    std::string id;
    ProductType type = ProductType::Consumable;
    /// The product's identifier by store name, for stores that have their own.
    std::map<std::string, std::string> storeSpecificIds = {};
};

struct Product {
    ProductDefinition definition;
    /// The identifier in the store that is in use.
    std::string storeSpecificId;
    bool availableToPurchase = false;
    std::string localizedTitle, localizedDescription, localizedPriceString;
};

class PurchaseController {
public:
    virtual ~PurchaseController() = default;
    virtual const std::vector<Product>& Products() const = 0;
    virtual void InitiatePurchase(const std::string& productID) = 0;

    /// Returns null if the service doesn't list the product.
    const Product* FindProduct(const std::string& productID) const {
        for (const Product& product : Products())
            if (product.definition.id == productID) return &product;
        return nullptr;
    }
};

/// What only some stores can do.
class PurchaseExtensions {
public:
    virtual ~PurchaseExtensions() = default;
    virtual std::string PlatformName() const = 0;
    virtual bool CanRestoreTransactions() const = 0;
    /// Restored purchases arrive through `PurchaseListener::ProcessPurchase`.
    virtual void RestoreTransactions(std::function<void(bool)> done) = 0;
};

enum class PurchaseProcessingResult : int {
    Complete,
    /// The goods were not handed over, so the transaction stays open.
    Pending,
};

class PurchaseListener {
public:
    virtual ~PurchaseListener() = default;
    virtual void OnInitializeFailed(const std::string& reason) = 0;
    virtual PurchaseProcessingResult ProcessPurchase(const Product& product) = 0;
    virtual void OnPurchaseFailed(const Product& product, const std::string& reason) = 0;
    virtual void OnInitialized(std::shared_ptr<PurchaseController> controller,
                               std::shared_ptr<PurchaseExtensions> extensions) = 0;
};

/// A store that a service can sell through. It reports to the listener that it is initialized with.
class StoreBackend {
public:
    virtual ~StoreBackend() = default;
    virtual void Initialize(PurchaseListener& callback) = 0;
    virtual void RetrieveProducts(const std::vector<ProductDefinition>& products) = 0;
    virtual void Purchase(const ProductDefinition& product, const std::string& developerPayload) = 0;
    virtual void FinishTransaction(const ProductDefinition& product, const std::string& transactionID) = 0;
};

class PurchaseService {
public:
    virtual ~PurchaseService() = default;
    /// Returns the products that ship with the game.
    virtual std::vector<ProductDefinition> DefaultCatalogue() const = 0;
    /// The listener has to live as long as answers can come.
    virtual void Initialize(PurchaseListener& listener, const std::vector<ProductDefinition>& products) = 0;

    static PurchaseService& Current();
    /// Passing null restores the stand-in.
    static void Use(std::shared_ptr<PurchaseService> service);
};

} // namespace game
