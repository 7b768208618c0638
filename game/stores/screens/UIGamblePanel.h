#pragma once

#include "game/stores/GambleStore.h"
#include "game/stores/screens/OfferWindow.h"

namespace game {

/// The game machine's window, whose equipment shows its attributes only once it is bought. It asks the server at every
/// opening, since each day has new offers and free re-rolls.
class UIGamblePanel final : public OfferWindow {
public:
    UIGamblePanel() : OfferWindow(CarryRule::Plain, CurrencyType::CT_HATERCOIN) {}
    FIELDS_AFTER(OfferWindow, UIGamblePanel, refreshButton, refreshTipText)

    /// Offers rolled on the device, and their floor. The window shows the server's instead.
    std::optional<Offers> maesid;
    int curLevel = -1;
    /// Rolls `maesid` for a floor.
    void GetStoreData(int level);

    void OnCreated() override;
    void OnShown() override;

private:
    void Hide() override;
    /// Fetches and shows offers. Returns false, with a tip, if the old ones stay.
    bool RequestData(bool isRefresh);
    void OnRefreshButtonClick();
    void PayAndRefresh(Price price);

    Ref<Button> refreshButton;
    Ref<Text> refreshTipText;

    std::optional<GambleStock> stock_;
};

} // namespace game
