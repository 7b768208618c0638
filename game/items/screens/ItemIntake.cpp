/*
 * Hands a received item to `TakeReward` and deals with the case that it does not fit.
 * `AskToMakeRoom` parks the item in `BagWindow().waiting` and asks; dropping clears that entry,
 * while tidying up leaves it, so `AskAboutWaitingItem` can ask again and `ItemsForHall` can still
 * count it. `RewardItemView` is separate and only displays an item.
 */
#include "game/items/screens/ItemIntake.h"

#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIManager.h"
#include "game/core/screens/UIUtil.h"
#include "game/designdata/Localization.h"
#include "game/items/Inventory.h"
#include "game/items/Rewards.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(RewardItemView)

namespace {

UIManager& UI() {
    return UIManager::Inst();
}

void ShowControls(bool show) {
    UI().ShowJoystick(show);
    UI().ShowKeysPanel(show);
    UI().ShowMapPanel(show);
}

// Anything that is not equipment counts as white, and so gets the default border like a quality
// without a case of its own.
Color BorderColorOf(const BagItemData& item) {
    const auto* equipment = dynamic_cast<const EquipmentData*>(&item);
    switch (equipment ? equipment->Q : Quality::Q_WHITE) {
    case Quality::Q_YELLOW:
        return {1, 0.92f, 0.016f, 1};
    case Quality::Q_BLUE:
        return {0, 0, 1, 1};
    case Quality::Q_PURPLE:
        return {1, 0, 1, 1};
    case Quality::Q_ORANGE:
        return {1, 97 / 255.0f, 0, 1};
    default:
        return {1, 1, 1, 1};
    }
}

} // namespace

void ReceiveItem(const ItemPointer& item) {
    if (!item) return;
    const Intake intake = TakeReward(item);
    if (intake == Intake::StoryBagFull) UI().ShowDialogOKPanel(true, Localization::TEXT_BAGISFULL());
    if (intake == Intake::BagFull) AskToMakeRoom(item);
}

void AskToMakeRoom(const ItemPointer& item, Object* box, Callback onDrop) {
    // `onDrop` is copied here, before `drop` moves it away below. Swapping the two steps would
    // park an empty callback.
    BagWindow().waiting = {item, box, onDrop};
    // Does not bring the controls back, because the bag window opens over the exploration screen.
    // Only `drop` restores them.
    const auto tidyUp = [item, box = Ref<Object>(box)] {
        UI().ShowRightTabPanel(true);
        UI().ShowBagPanel(true, PanelType::PT_BAG, true, item, box);
        UI().ShowDialogYesNoPanel(false);
    };
    const auto drop = [onDrop = std::move(onDrop)] {
        UI().ShowDialogYesNoPanel(false);
        UI().ShowItemInfoPanel(false);
        // Cleared before `onDrop` runs, so the callback finds nothing waiting, and an item that it
        // parked itself would not be wiped.
        BagWindow().waiting = {};
        if (onDrop) onDrop();
        ShowControls(true);
    };
    ShowControls(false);
    UI().ShowDialogYesNoPanel(true, Localization::TEXT_DROPORNOT(), tidyUp, drop, Localization::TEXT_TIDYUPBAG(),
                              Localization::TEXT_DROP());
}

void AskAboutWaitingItem() {
    const auto [item, box, onDrop] = BagWindow().waiting;
    if (!item) return;
    UI().ShowItemInfoPanel(true, item, false);
    AskToMakeRoom(item, box, onDrop);
}

std::vector<ItemPointer> ItemsForHall() {
    std::vector<ItemPointer> kept = Inventory().CheckCanCarryItem();
    const ItemPointer& waiting = BagWindow().waiting.item;
    // The waiting item is added separately and has to pass `IsKept` first.
    if (waiting && Inventory::IsKept(*waiting)) kept.push_back(waiting);
    return kept;
}

void RewardItemView::OnCreated() {
    Object& picture = *itemImage->Owner();
    // Reads `data_` at the moment of the press, so one registration serves whatever item `SetData`
    // stores later.
    UIUtil::AddEventTrigger(picture, PointerAction::Down, [this] { UI().ShowItemInfoPanel(true, data_, false); });
    UIUtil::AddEventTrigger(picture, PointerAction::Up, [] { UI().ShowItemInfoPanel(false); });
}

void RewardItemView::SetData(ItemPointer data) {
    data_ = std::move(data);
    borderImage->Owner()->SetActive(data_ != nullptr);
    if (!data_) {
        nameText->text = numText->text = descText->text = "";
        itemImage->sprite = nullptr;
        return;
    }
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    nameText->text = data_->name.value_or("");
    numText->text = Format("<color=white>×</color><color=yellow>{0}</color>", data_->num);
    descText->text = data_->tips.value_or("");
    // The male picture is the fallback: it is also used when there is no current role.
    itemImage->sprite = ResManager::GetSprite(data_->ID, !role || role->gender != AvatarGender::FEMALE);
    borderImage->color = BorderColorOf(*data_);
}

} // namespace game
