#pragma once

#include "engine/ui/ScrollView.h"
#include "game/stores/screens/StoreWidgets.h"

// The store behind the keys panel's button: diamond packs for money, coin packs for diamonds, and a video that pays
// diamonds. Each card fills itself from its row whenever it is shown: the tables are not loaded yet when it is made.

namespace game {

enum class DiamondAndCoinStoreCategory : int { SC_DIAMOND, SC_COIN };

/// What the cards of diamond and coin packs share.
class PackCard : public Component {
public:
    FIELDS(PackCard, Key, button, Icon, NameText, AmountText, PriceText)

protected:
    void ShowPack(const std::string& iconPath, const std::string& nameTerm, int amount, std::string price);

    /// The pack's row.
    int Key = 0;
    Ref<Button> button;

private:
    Ref<Image> Icon;
    Ref<Text> NameText, AmountText, PriceText;
};

class UIDiamondStoreDiamondGrid final : public PackCard {
public:
    FIELDS_AFTER(PackCard, UIDiamondStoreDiamondGrid)

    void OnCreated() override;
    void OnShown() override;
};

class UIDiamondStoreCoinGrid final : public PackCard {
public:
    FIELDS_AFTER(PackCard, UIDiamondStoreCoinGrid)

    void OnCreated() override;
    void OnShown() override;
};

class UIAdGrid final : public Component {
public:
    FIELDS(UIAdGrid, button, NameText)

    void OnCreated() override;
    void OnShown() override;

private:
    Ref<Button> button;
    Ref<Text> NameText;
};

/// The two tabs. They choose which packs the scroll view holds.
class DiamondStoreToggleControl final : public StoreToggleControl {
public:
    FIELDS_AFTER(StoreToggleControl, DiamondStoreToggleControl, scrollRect, DiamondScrollContent, CoinScrollContent)

    void SetCategory(DiamondAndCoinStoreCategory category);

    void OnCreated() override;

private:
    void ShowPacks(DiamondAndCoinStoreCategory category);

    Ref<ScrollView> scrollRect;
    Ref<RectTransform> DiamondScrollContent, CoinScrollContent;
};

class UIDiamondAndCoinStorePanel final : public Component {
public:
    /// Whether closing brings the exploration screen back. The revive dialog opens the store without.
    bool ShowOtherUIsAfterHide = true;

    FIELDS(UIDiamondAndCoinStorePanel, closeButton, storeToggleControl, WechatAndAlipayArea, PayAreaCloseButton,
           PayButton, PayAreaPriceText, RMBPrice, BusyArea)

    /// Covers the packs while the purchase service starts. The close button stays free.
    void ShowBusyArea(bool isShow);
    /// Shows the choice of a payment method. No purchase leads there yet.
    void ShowPayArea(bool isShow);

    void OnCreated() override;
    void OnShown() override;

private:
    void OnCloseButtonClick() const;

    Ref<Button> closeButton, PayAreaCloseButton, PayButton;
    Ref<DiamondStoreToggleControl> storeToggleControl;
    Ref<Object> WechatAndAlipayArea, BusyArea;
    Ref<Text> PayAreaPriceText;
    /// In hundredths of a yuan.
    int RMBPrice = 0;
};

} // namespace game
