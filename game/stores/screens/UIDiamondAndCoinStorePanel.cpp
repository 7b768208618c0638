/*
 * Sells diamond packs and coin packs and offers a rewarded video. Each pack card finds its row by
 * Key, fills itself from it when shown, and on a press passes it to BuyDiamonds or OfferCoins. The
 * toggle control decides which of two contents the scroll view holds. At opening, the panel starts
 * the purchase service before it selects the diamond tab.
 */
#include "game/stores/screens/UIDiamondAndCoinStorePanel.h"

#include "engine/resources/Resources.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/StoreRows.h"
#include "game/items/screens/BagWindow.h"
#include "game/stores/scene/AdsManager.h"
#include "game/stores/scene/IAPManager.h"

namespace game {

REGISTER_COMPONENTS(UIDiamondStoreDiamondGrid, UIDiamondStoreCoinGrid, UIAdGrid, DiamondStoreToggleControl,
                    UIDiamondAndCoinStorePanel)

namespace {

// Only starts the purchase: nothing here adds diamonds or saves. A product that isn't available
// gets a tip instead.
void BuyDiamonds(const InAppPurchase_Diamond& pack) {
    IAPManager& purchases = IAPManager::Instance();
    if (purchases.IsAvailable(pack.ProductID)) return purchases.BuyConsumable(pack.ProductID);
    UIManager::Inst().ShowTipPanel(true, "测试期间内购功能尚未开放");
}

void OfferCoins(const InAppPurchase_Coin& pack) {
    // The callback runs after the player's answer, so it keeps a copy of the ID, not the reference
    // to the row.
    AskInBag(Format(Localization::TEXT_WHETHERBUYCOINS(), pack.CoinNum, pack.Price), [key = pack.ID] {
        UIManager& ui = UIManager::Inst();
        ui.ShowDialogYesNoPanel(false);
        if (!BuyCoinPack(key)) return ui.ShowDialogOKPanel(true, Localization::UI_DIAMONDNOTENOUGH());
        ui.ShowTipPanel(true, Localization::TEXT_PURCHASECOINSUCCEEDED());
        SavePurchase();
    });
}

} // namespace

// The cards

void PackCard::ShowPack(const std::string& iconPath, const std::string& nameTerm, int amount, std::string price) {
    Icon->sprite = Resources::Load<Sprite>(iconPath);
    NameText->text = LocalizationMgr::Get(nameTerm);
    AmountText->text = ToText(amount);
    // The price arrives as text, because a diamond pack's row holds it ready to show, while a coin
    // pack's is a number that its card converts.
    PriceText->text = std::move(price);
}

void UIDiamondStoreDiamondGrid::OnCreated() {
    // The row is looked up inside the handler, at each press. A Key without a row makes the press
    // do nothing.
    OnPress(*this, *button, [this] {
        if (const auto* pack = InAppPurchase_Diamond::GetData(Key)) BuyDiamonds(*pack);
    });
}

void UIDiamondStoreDiamondGrid::OnShown() {
    if (const auto* pack = InAppPurchase_Diamond::GetData(Key))
        ShowPack(pack->IconPath, pack->NameTerm, pack->DiamondNum, pack->PriceText);
}

void UIDiamondStoreCoinGrid::OnCreated() {
    OnPress(*this, *button, [this] {
        if (const auto* pack = InAppPurchase_Coin::GetData(Key)) OfferCoins(*pack);
    });
}

void UIDiamondStoreCoinGrid::OnShown() {
    if (const auto* pack = InAppPurchase_Coin::GetData(Key))
        ShowPack(pack->IconPath, pack->NameTerm, pack->CoinNum, ToText(pack->Price));
}

void UIAdGrid::OnCreated() {
    button->clicked.Add(*this, [] { AdsManager::Find().ShowRewardedVideo(AdsAwardType::diamond); });
}

void UIAdGrid::OnShown() {
    NameText->text = Format("{0} {1}", AdsManager::RewardDiamonds(), Localization::TEXT_DIAMONDSUFFIX());
}

// The tabs

void DiamondStoreToggleControl::OnCreated() {
    StoreToggleControl::OnCreated();
    changeType.Add(*this, [this](int tab) { ShowPacks(DiamondAndCoinStoreCategory(tab)); });
}

void DiamondStoreToggleControl::SetCategory(DiamondAndCoinStoreCategory category) {
    StoreToggleControl::SetCategory(category);
    // Called directly, so that the packs match the tab even if the base call doesn't fire
    // changeType. Calling ShowPacks twice changes nothing more.
    ShowPacks(category);
}

void DiamondStoreToggleControl::ShowPacks(DiamondAndCoinStoreCategory category) {
    const bool showDiamonds = category == DiamondAndCoinStoreCategory::SC_DIAMOND;
    DiamondScrollContent->Owner()->SetActive(showDiamonds);
    CoinScrollContent->Owner()->SetActive(!showDiamonds);
    // The scroll view must hold the content that was just activated, or dragging would move the
    // hidden one.
    scrollRect->content = showDiamonds ? DiamondScrollContent : CoinScrollContent;
}

// The window

void UIDiamondAndCoinStorePanel::OnCreated() {
    OnClosePress(*this, *closeButton, [this] { OnCloseButtonClick(); });
    OnPress(*this, *PayAreaCloseButton, [this] { ShowPayArea(false); });
    // No payment method is connected, so this button only makes its sound.
    OnPress(*this, *PayButton, [] {});
}

void UIDiamondAndCoinStorePanel::OnShown() {
    ShowPayArea(false);
    // Returning here leaves the purchase service unstarted and the tabs as they were.
    if (!UIManager::initialized) return;
    // The busy area comes first, because the service's answer hides it.
    ShowBusyArea(!IAPManager::Instance().IsInitialized());
    IAPManager::Instance().Init();
    if (!HasCustomer()) return;
    storeToggleControl->SetCategory(DiamondAndCoinStoreCategory::SC_DIAMOND);
}

void UIDiamondAndCoinStorePanel::ShowBusyArea(bool isShow) {
    BusyArea->SetActive(isShow);
}

void UIDiamondAndCoinStorePanel::ShowPayArea(bool isShow) {
    WechatAndAlipayArea->SetActive(isShow);
    // The text is written only at opening, so RMBPrice must be set before this call.
    if (isShow) PayAreaPriceText->text = Format("支付金额：￥{0}", RMBPrice / 100);
}

void UIDiamondAndCoinStorePanel::OnCloseButtonClick() const {
    if (ShowOtherUIsAfterHide) UIManager::Inst().UIBagPanelShow(true);
    UIManager::Inst().ShowDiamondAndCoinStorePanel(false, true);
}

} // namespace game
