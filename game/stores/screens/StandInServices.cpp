/*
 * Runs purchases and video ads inside the game, for as long as no other service is set with Use. A
 * purchase goes from InitiatePurchase to the sheet, and the player's answer reaches the listener a
 * moment later as ProcessPurchase or OnPurchaseFailed. A product that can't be bought fails
 * without a sheet. A video goes from Show to PosterVideo, which reports through the result
 * callback whether it was finished or skipped. Listeners are held by reference, so they must
 * outlive every answer still on its way.
 */
#include "game/stores/screens/StandInServices.h"

#include "engine/base/DeveloperMode.h"
#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(PurchaseSheet, PosterVideo)

// The screens

void PurchaseSheet::Ask(const Product& product, std::function<void(bool)> answer) {
    productText->text = Format("{0}　{1}", product.localizedDescription, product.localizedPriceString);
    // Each button's handler gets its own copy of this and of the answer, so nothing here depends
    // on the caller's function object.
    const auto answerWith = [this, answer](bool confirmed) {
        Owner()->Destroy();
        answer(confirmed);
    };
    confirmButton->clicked.Add(*this, [answerWith] { answerWith(true); });
    declineButton->clicked.Add(*this, [answerWith] { answerWith(false); });
}

void PosterVideo::Play(std::function<void(ShowResult)> resultCallback) {
    resultCallback_ = std::move(resultCallback);
    skipButton->clicked.Add(*this, [this] { End(ShowResult::Skipped); });
}

void PosterVideo::OnFrame(float seconds) {
    time_ += seconds;
    // With 2 seconds per poster and 3 posters, 3.5 seconds give index 1 and a progress of 3.5 / 6.
    // At 6 seconds the index is 3, which is past the last poster, and the video is finished.
    const auto current = std::size_t(time_ / secondsPerPoster);
    // Without posters this ends the video on the first frame, before the division below could have
    // a total of zero.
    if (current >= posters.size()) return End(ShowResult::Finished);
    for (std::size_t i = 0; i < posters.size(); ++i) posters[i]->SetActive(i == current);
    progress->fillAmount = time_ / (secondsPerPoster * float(posters.size()));
}

void PosterVideo::End(ShowResult result) {
    // Finishing and skipping both end here. Play must have run before, since it sets the callback
    // that is called next.
    Owner()->Destroy();
    resultCallback_(result);
}

// The services

namespace {

// The template's root must carry the Screen component. The screen survives a scene change, so a
// purchase or video in progress can still report its result.
template <class Screen> Screen& OpenScreen(const std::string& name) {
    Object& root = World::Current().Instance(Resources::Load<Template>(Path_Blueprint_UI + name)->Root());
    root.SurviveScenes();
    return *root.Get<Screen>();
}

// Delays the answer by 0.2 seconds, so the caller has returned from its request before the
// listener hears of the result. The interface root must exist by then, since the delay runs on it.
void AnswerLater(std::function<void()> answer) {
    constexpr float kDelay = 0.2f;
    Tween::For(*UIManager::Inst().UIRoot).Hold(kDelay).Then(std::move(answer));
}

// Looks the id up among the diamond packs. If no pack has it, only the definition and the store id
// are filled in, which is enough to report a failure.
Product Describe(const ProductDefinition& definition) {
    Product product;
    product.definition = definition;
    product.storeSpecificId = definition.id;
    InAppPurchase_Diamond::Foreach([&](int, const InAppPurchase_Diamond& pack) {
        if (pack.ProductID != definition.id) return;
        // Developer mode is read when the product is described, so a listed product keeps the
        // value from when its store was made.
        product.availableToPurchase = DeveloperMode::On();
        product.localizedTitle = LocalizationMgr::Get(pack.NameTerm);
        product.localizedDescription = Format("{0} {1}", pack.DiamondNum, Localization::TEXT_DIAMONDSUFFIX());
        product.localizedPriceString = pack.PriceText;
    });
    return product;
}

/// The products and the open purchase of one listener.
class StandInStore final : public PurchaseController, public PurchaseExtensions {
public:
    StandInStore(PurchaseListener& listener, const std::vector<ProductDefinition>& definitions) : listener_(listener) {
        for (const ProductDefinition& definition : definitions) products_.push_back(Describe(definition));
    }

    const std::vector<Product>& Products() const override { return products_; }

    void InitiatePurchase(const std::string& productID) override {
        // A request while a sheet is open is dropped, and the listener gets no answer. The
        // reference is not reset anywhere, so this relies on it becoming empty when the sheet
        // destroys itself.
        if (sheet_) return;
        const Product* listed = FindProduct(productID);
        // A product that isn't in the list is described on the spot, because the failure report
        // needs one.
        const Product product = listed ? *listed : Describe({productID});
        if (!listed || !product.availableToPurchase) return Fail(listener_, product, "TEXT_IAP_PURCHASEFAIL");
        sheet_ = &OpenScreen<PurchaseSheet>("Panel_PurchaseSheet");
        // The product is copied and the store itself isn't captured, so the answer doesn't depend
        // on the store still being there.
        sheet_->Ask(product, [&listener = listener_, product](bool confirmed) {
            if (!confirmed) return Fail(listener, product, "STORE_CANCELLED");
            AnswerLater([&listener, product] { Deliver(listener, product); });
        });
    }

    std::string PlatformName() const override { return "Linux"; }
    bool CanRestoreTransactions() const override { return false; }
    void RestoreTransactions(std::function<void(bool)> done) override {
        // There is nothing to restore, but the caller still gets its answer, after the usual
        // delay.
        AnswerLater([done] { done(false); });
    }

private:
    static void Fail(PurchaseListener& listener, const Product& product, const char* reasonTerm) {
        // The reason is kept as a bare pointer until the delay is over, so callers must pass a
        // string literal. Its text is looked up only then.
        AnswerLater([=, &listener] { listener.OnPurchaseFailed(product, LocalizationMgr::Get(reasonTerm)); });
    }

    static void Deliver(PurchaseListener& listener, const Product& product) {
        // The store keeps no list of open purchases, so one that the listener leaves pending is
        // not delivered again.
        if (listener.ProcessPurchase(product) == PurchaseProcessingResult::Pending)
            Log::Warning("The pending purchase of {0} is dropped, since no money was taken", product.definition.id);
    }

    PurchaseListener& listener_;
    std::vector<Product> products_;
    Ref<PurchaseSheet> sheet_;
};

class StandInPurchaseService final : public PurchaseService {
public:
    std::vector<ProductDefinition> DefaultCatalogue() const override {
        std::vector<ProductDefinition> catalogue;
        InAppPurchase_Diamond::Foreach([&](int, const auto& pack) { catalogue.push_back({pack.ProductID}); });
        return catalogue;
    }

    void Initialize(PurchaseListener& listener, const std::vector<ProductDefinition>& products) override {
        const auto store = std::make_shared<StandInStore>(listener, products);
        // The same object serves as the controller and as the extensions. The waiting answer
        // shares its ownership, which keeps it alive until the listener receives it.
        AnswerLater([&listener, store] { listener.OnInitialized(store, store); });
    }
};

class StandInAdService final : public AdService {
public:
    std::string Network() const override { return "HousePosters"; }
    bool IsSupported() const override { return true; }
    void Initialize(const std::string&, bool) override { isInitialized_ = true; }
    bool IsInitialized() const override { return isInitialized_; }
    // Only one video can be open at a time. As with the purchase sheet, the reference has to
    // become empty when the screen is destroyed.
    bool IsReady(const std::string&) const override { return !video_; }

    void Show(const std::string&, ShowOptions options) override {
        video_ = &OpenScreen<PosterVideo>("Panel_PosterVideo");
        video_->Play(std::move(options.resultCallback));
    }

private:
    bool isInitialized_ = false;
    Ref<PosterVideo> video_;
};

std::shared_ptr<PurchaseService> purchaseService;
std::shared_ptr<AdService> adService;

} // namespace

PurchaseService& PurchaseService::Current() {
    // Made at the first request, so a service that was set earlier keeps this one from being made
    // at all.
    if (!purchaseService) purchaseService = std::make_shared<StandInPurchaseService>();
    return *purchaseService;
}

// Passing null brings the built-in service back at the next call of Current. A reference obtained
// from Current before must not be used afterwards, unless something else keeps that service alive.
void PurchaseService::Use(std::shared_ptr<PurchaseService> service) {
    purchaseService = std::move(service);
}

AdService& AdService::Current() {
    if (!adService) adService = std::make_shared<StandInAdService>();
    return *adService;
}

// The same rules hold here as for the purchase service.
void AdService::Use(std::shared_ptr<AdService> service) {
    adService = std::move(service);
}

} // namespace game
