/*
 * Turns the buttons around the bag window into actions. `SetPanelType` translates the mode into a
 * caption that is kept in `action_`, and both `CanAct` and `OnButtonUseClick` branch on it, so the
 * button's text, state and effect agree. For plain use, the type of the item decides what happens;
 * in an upgrade mode the click runs the page instead. After each click on the action button the
 * pages and the role's numbers are refreshed, whether or not the action succeeded.
 */
#include "game/items/screens/UIRightTabPanel.h"

#include "engine/ui/Interface.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/player/Death.h"
#include "game/exploration/screens/UIBack.h"
#include "game/items/Inventory.h"
#include "game/items/ItemActions.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/ItemIntake.h"
#include "game/items/screens/ItemPages.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UpgradePages.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIRightTabPanel)

namespace {

constexpr int kReturnGuideStage = 10;

UIManager& UI() {
    return UIManager::Inst();
}

const std::string& CaptionOf(UseButtonText action) {
    switch (action) {
    case UseButtonText::UB_TAKEOFF:
        return Localization::TEXT_TAKEOFF();
    case UseButtonText::UB_PURIFY:
        return Localization::TEXT_PURIFY();
    case UseButtonText::UB_STRENGTHEN:
        return Localization::TEXT_STRENGTHEN();
    case UseButtonText::UB_REFINE:
        return Localization::TEXT_REFINE();
    default:
        return Localization::TEXT_USE();
    }
}

// Storage mode shares the plain use action with the bag. `CanAct` then keeps the button off unless
// the selected cell is one of the bag's.
UseButtonText ActionOf(PanelType mode) {
    switch (mode) {
    case PanelType::PT_PURIFY:
        return UseButtonText::UB_PURIFY;
    case PanelType::PT_STRENGTHEN:
        return UseButtonText::UB_STRENGTHEN;
    case PanelType::PT_REFINE:
        return UseButtonText::UB_REFINE;
    default:
        return UseButtonText::UB_USE;
    }
}

// Cards

/// The card is not spent here: the return removes it with everything else that the role cannot keep.
void OfferReturnToHall() {
    UI().BackUI->Show(int(ItemsForHall().size()));
    UI().JudgeBattleNewGuideProgress();
}

void SwallowCapsule(const ItemPointer& capsule) {
    UI().ShowDialogYesNoPanel(false);
    // A false result stops here, before the role's HP is touched.
    if (!UpdateNumAndCheckZero(capsule)) return;
    BattleManager::Instance().playerInfo.curHP = 0;
    UI().playerBattleStatusPanel->UpdateHP();
    // Saved before the question, so that quitting there does not bring back the state from before
    // the capsule.
    GlobalInstance::Instance()->Save();
    AskHowToGoOn();
}

void UseCard(const ItemPointer& card) {
    // Any card other than the return card is treated as a capsule and needs a confirmation. The
    // handler keeps its own copy of the pointer, because it runs after this function has returned.
    if (GlobalEnums::CardType(card->enumSubType) != GlobalEnums::CardType::ReturnCard)
        return AskInBag(Localization::TEXT_SUICIDE(), [card] { SwallowCapsule(card); });
    // Floor 0 is the hall, where there is nowhere to return to, so the card only brings up a
    // message.
    const bool isInHall = GameProgressData::Instance()->CurrentRole()->curFloor == 0;
    isInHall ? ShowBagMessage(Localization::TEXT_BACKCARDCANNOTUSEINHALL()) : OfferReturnToHall();
}

// The actions on the selected item

/// Returns whether `UseItem` does something with the item, or says where it is used.
bool HasUse(const BagItemData& item) {
    using enum EnumType;
    // This list has to match the cases of `UseItem`, whose default branch treats everything else
    // as equipment to put on. A kind that is added there but not here leaves the button grey.
    constexpr EnumType kinds[] = {Medicine, Food, Chip, Mushroom, Card};
    return std::ranges::count(kinds, item.enumType) > 0 || dynamic_cast<const EquipmentData*>(&item);
}

void UseItem(const ItemPointer& item) {
    switch (item->enumType) {
    case EnumType::Medicine:
        UseMedicine(item, BattleManager::Instance().playerInfo);
        break;
    case EnumType::Food:
        EatFood(item);
        break;
    case EnumType::Chip:
        ShowBagMessage(Localization::TEXT_USECHIPONLYINBATTLE());
        break;
    case EnumType::Mushroom:
        ShowBagMessage(LocalizationMgr::Get("TEXT_USEMUSHROOMONLYINBATTLE"));
        break;
    case EnumType::Card:
        UseCard(item);
        break;
    default:
        SwapEquipmentGrid(item);
    }
}

/// The guide goes on even if the cell that it points at has no card.
bool IsReturnGuideRunning() {
    return UI().CurrentGuideID == kReturnGuideStage &&
           !GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_BackToRoom);
}

bool IsDeleting() {
    // Tidying rearranges the bag and the storage together, so deleting on either page is enough to
    // block it.
    return BagWindow().bagImageBorderRight->IsDeleting() || BagWindow().bagImageBorderStorage->IsDeleting();
}

void PackUp() {
    Inventory().PackUpBag();
    Inventory().PackUpStorage();
    BagWindow().UpdateItems();
}

} // namespace

void UIRightTabPanel::OnCreated() {
    // Wraps a handler so that the sound starts before the handler opens or closes anything. The
    // close button passes a sound of its own.
    const auto onClick = [this](Button* button, Callback handler, UISFXType sound = UISFXType::ButtonClick) {
        button->clicked.Add(*this, [handler = std::move(handler), sound] {
            BattleManager::Instance().PlayUISFX(sound);
            handler();
        });
    };
    onClick(
        closeButton, [this] { OnButtonCloseClick(); }, UISFXType::UIClose);
    onClick(bagButton, [this] { SetPanelType(PanelType::PT_BAG, true); });
    onClick(weaponButton, [this] { SetPanelType(PanelType::PT_WEAPON, true); });
    onClick(useButton, [this] { OnButtonUseClick(); });
    onClick(putinButton, [this] { OnPutInButtonClick(); });
    onClick(PackUpButton, PackUp);
}

void UIRightTabPanel::SetPanelType(PanelType mode, bool changeShowState) {
    const bool showsBag = mode != PanelType::PT_WEAPON;
    panelType_ = mode;
    // In storage and upgrade modes both this button and the weapon button are off, so neither can
    // switch away from the mode.
    bagButton->interactable = !showsBag;
    EnableWeaponButton(mode == PanelType::PT_BAG);
    ShowUseButton(showsBag);
    // The weapon page hides the action button, so `action_` simply keeps its last value there.
    if (showsBag) SetUseButtonText(ActionOf(mode));
    putinButton->Owner()->SetActive(IsUpgradeMode(mode));
    // `OnShown` passes false, so the buttons are set without asking for the window to be shown
    // again.
    if (changeShowState) UI().ShowBagPanel(showsBag, mode);
}

void UIRightTabPanel::SetUseButtonText(UseButtonText caption) {
    action_ = caption;
    textUseButton->text = CaptionOf(caption);
    // `CanAct` depends on `action_`, so the button's state has to be worked out again with each
    // caption.
    UpdateButtons();
}

void UIRightTabPanel::UpdateButtons() {
    useButton->interactable = CanAct();
    PackUpButton->interactable = !IsDeleting();
}

bool UIRightTabPanel::CanAct() const {
    // The upgrade pages say what is missing.
    if (action_ != UseButtonText::UB_USE && action_ != UseButtonText::UB_TAKEOFF) return true;
    const ItemPointer item = BagWindow().SelectedItem();
    // This pairs with `OnButtonUseClick`, which turns a click without an item into the offer to
    // return to the hall.
    if (!item) return action_ == UseButtonText::UB_USE && IsReturnGuideRunning();
    // There is a selected item at this point, so there is a selected cell too and the pointer is
    // not null.
    const GridType place = BagWindow().CurBagGrid()->gridType;
    // The caption alone is not enough: a bag item under the take-off caption keeps the button
    // grey, and so does a worn piece under the use caption.
    if (action_ == UseButtonText::UB_TAKEOFF) return place == GridType::GT_EQUIPMENT && CanTakeOff(item->enumType);
    return place == GridType::GT_BAGITEM && HasUse(*item);
}

void UIRightTabPanel::UpdateCoin() {
    const GameProgressData* savedGame = GameProgressData::Instance();
    // Without a saved game the labels keep their last text.
    if (!savedGame) return;
    CoinText->text = ToText(savedGame->CoinNum);
    DiamondText->text = ToText(savedGame->DiamondNum);
    haterCoinText->text = ToText(savedGame->HaterCoinNum);
    BagWindow().bagImageBorderStorage->UpdateCoin();
}

void UIRightTabPanel::OnButtonCloseClick() {
    // This has to come before the window closes, because hiding it clears `PickItem`.
    if (panelType_ == PanelType::PT_BAG && BagWindow().PickItem) BagWindow().EndPickMode();
    CloseBagWindow();
    UI().JudgeBattleNewGuideProgress();
}

void UIRightTabPanel::OnButtonUseClick() {
    UIBagPanel& window = BagWindow();
    // The copy keeps the item from before the action, both for the calls below and for the
    // comparison at the end.
    const ItemPointer item = window.SelectedItem();
    switch (action_) {
    case UseButtonText::UB_USE:
        item ? UseItem(item) : OfferReturnToHall();
        break;
    case UseButtonText::UB_TAKEOFF:
        if (!TakeOff(item)) AskInBag(Localization::TEXT_EXTENDBAGORNOT(), [] { UI().ShowDialogYesNoPanel(false); });
        break;
    case UseButtonText::UB_PURIFY:
        window.bagImageBorderPurify->Run();
        break;
    case UseButtonText::UB_STRENGTHEN:
        window.bagImageBorderStrengthen->Run();
        break;
    case UseButtonText::UB_REFINE:
        window.bagImageBorderRefine->Run();
        break;
    }
    // The cells have to be redrawn before `SelectedItem` is compared below, because it reads what
    // the cell holds now.
    window.UpdateItems();
    window.UpdatePlayerInfo();
    // The cell can hold the piece now that was worn before.
    if (window.SelectedItem() != item) GetWorld()->Get<Interface>().IgnoreDoubleTap();
}

void UIRightTabPanel::OnPutInButtonClick() {
    UIBagPanel& window = BagWindow();
    // The selection may be empty. Each page's `PutIn` accepts null and answers it with a message.
    if (panelType_ == PanelType::PT_PURIFY) window.bagImageBorderPurify->PutIn(window.SelectedItem());
    if (panelType_ == PanelType::PT_STRENGTHEN) window.bagImageBorderStrengthen->PutIn(window.SelectedItem());
    if (panelType_ == PanelType::PT_REFINE) window.bagImageBorderRefine->PutIn(window.SelectedItem());
}

} // namespace game
