/*
 * Starts the purchase service, passes purchase requests on to it and credits the diamond packs
 * that it delivers. IAPManager is the service's listener: Init registers it, and OnInitialized
 * hands over the controller and extensions that buying and restoring need. BuyProductID only
 * starts a purchase; the diamonds are credited in ProcessPurchase, which restored purchases reach
 * too. The save decides the answer there: a credited pack is reported complete if it was saved,
 * and is taken back and left pending if not.
 */
#include "game/stores/scene/IAPManager.h"

#include "engine/base/Log.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/Prices.h"
#include "game/net/StatAndAnalysisMgr.h"
#include "game/records/GameProgressData.h"
#include "game/stores/screens/UIDiamondAndCoinStorePanel.h"

namespace game {
namespace {

void Tip(const std::string& text) {
    UIManager::Inst().ShowTipPanel(true, text);
}

void LogAndTip(const std::string& text) {
    Log::Info("{0}", text);
    Tip(text);
}

void HideBusyArea() {
    UIManager::Inst().diamondAndCoinStorePanel->ShowBusyArea(false);
}

/// Writes the save file once. `GlobalInstance::Save` writes nothing before a role has entered the building, and a
/// purchase can arrive at any time.
bool SaveInAnyState() {
    if (BattleManager::Instance().player) return GlobalInstance::Instance()->Save();
    return SaveToUserSaveFile(GameProgressData::Instance()->UserID);
}

/// Returns false, and changes nothing, if the diamonds can't be saved.
bool CreditAndSave(int diamonds) {
    // SaveInAnyState uses both objects without a test. Leaving before the balance is touched keeps
    // the purchase pending until a delivery finds them.
    if (!GameProgressData::Instance() || !GlobalInstance::Instance()) return false;
    const int before = GetBalance(CurrencyType::CT_DIAMOND);
    AddBalance(CurrencyType::CT_DIAMOND, diamonds);
    if (SaveInAnyState()) return true;
    // The correction is measured from the current balance, not from the pack's size, so it leads
    // back to the old value. With 100 before and 160 now, it adds -60.
    AddBalance(CurrencyType::CT_DIAMOND, before - GetBalance(CurrencyType::CT_DIAMOND));
    return false;
}

} // namespace

IAPManager& IAPManager::Instance() {
    static IAPManager instance;
    return instance;
}

void IAPManager::Init() {
    // The flag covers the time between the request and its answer, when the controller is still
    // null and IsInitialized alone would let a second start through.
    if (IsInitialized() || isStarting_) return;
    isStarting_ = true;
    PurchaseService& service = PurchaseService::Current();
    service.Initialize(*this, service.DefaultCatalogue());
}

void IAPManager::OnInitialized(std::shared_ptr<PurchaseController> controller,
                               std::shared_ptr<PurchaseExtensions> extensions) {
    isStarting_ = false;
    // IsInitialized needs both pointers, so buying and restoring are refused until this point.
    m_StoreController = std::move(controller);
    m_StoreExtensionProvider = std::move(extensions);
    HideBusyArea();
    Log::Info("OnInitialized: PASS");
    Tip(Localization::TEXT_IAP_INITIALIZEDPASS());
}

void IAPManager::OnInitializeFailed(const std::string& reason) {
    // Clearing the flag lets a later Init try again; otherwise one failure would block every
    // further start.
    isStarting_ = false;
    HideBusyArea();
    Log::Info("OnInitializeFailed InitializationFailureReason:{0}", reason);
    Tip(Localization::TEXT_IAP_INITFAILED() + reason);
}

bool IAPManager::IsAvailable(const std::string& productID) const {
    // The controller may be dereferenced only after the initialization test. A product that the
    // service doesn't list gives null and counts as unavailable.
    const Product* product = IsInitialized() ? m_StoreController->FindProduct(productID) : nullptr;
    return product && product->availableToPurchase;
}

void IAPManager::BuyProductID(const std::string& productID) {
    if (!IsInitialized()) {
        Log::Info("BuyProductID FAIL. Not initialized.");
        return Tip(Localization::TEXT_IAP_NOTINIT());
    }
    // This test also fails before initialization, so that case is handled first to get its own
    // message.
    if (!IsAvailable(productID)) {
        Log::Info("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
        return Tip(Localization::TEXT_IAP_PURCHASEFAIL());
    }
    Log::Info("Purchasing product asychronously: '{0}'", productID);
    // Nothing is credited here. The outcome arrives later, through ProcessPurchase or
    // OnPurchaseFailed.
    m_StoreController->InitiatePurchase(productID);
}

PurchaseProcessingResult IAPManager::ProcessPurchase(const Product& product) {
    HideBusyArea();
    const std::string& id = product.definition.id;
    const auto& diamondsByID = GlobalVariables::Instance().IAPInfoDict();
    const auto pack = diamondsByID.find(id);
    if (pack == diamondsByID.end()) {
        Log::Info("ProcessPurchase: FAIL. Unrecognized product: '{0}'", id);
        Tip(Format(Localization::TEXT_IAP_UNRECOGNIZEDPRODUCT(), id));
        return PurchaseProcessingResult::Complete;
    }
    // This has to precede the success message and the analytics call. A delivery that couldn't be
    // saved reports neither, so a purchase that is delivered again is announced and counted only
    // once it is saved.
    if (!CreditAndSave(pack->second)) return PurchaseProcessingResult::Pending;
    Log::Info("ProcessPurchase: PASS. Product: '{0}'", id);
    Tip(Localization::TEXT_IAP_PURCHASEPASS());
    StatAndAnalysisMgr::IapTransaction(product.localizedPriceString, 0, id);
    return PurchaseProcessingResult::Complete;
}

// There is no balance to correct, since diamonds are added only while a delivered purchase is
// processed.
void IAPManager::OnPurchaseFailed(const Product& product, const std::string& reason) {
    HideBusyArea();
    Log::Info("OnPurchaseFailed: FAIL. Product: '{0}', PurchaseFailureReason: {1}", product.storeSpecificId, reason);
    Tip(Format(Localization::TEXT_IAP_PURCHASEFAILED(), product.storeSpecificId, reason));
}

void IAPManager::RestorePurchases() {
    if (!IsInitialized()) return LogAndTip("RestorePurchases FAIL. Not initialized.");
    PurchaseExtensions& store = *m_StoreExtensionProvider;
    if (!store.CanRestoreTransactions())
        return LogAndTip("RestorePurchases FAIL. Not supported on this platform. Current = " + store.PlatformName());
    LogAndTip("RestorePurchases started ...");
    // The flag is only logged and shown. This callback credits nothing, because the purchases
    // themselves come separately.
    store.RestoreTransactions([](bool result) {
        LogAndTip(Format("RestorePurchases continuing: {0}. If no further messages, no purchases available to restore.",
                         result ? "True" : "False"));
    });
}

} // namespace game
