#include "game/exploration/scene/player/PickUp.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"

namespace game {

namespace {

constexpr float BoxDisappearTime = 5;

UIManager& UI() {
    return UIManager::Inst();
}

/// What is over the carry limit goes on to the storage, and counts as taken. False if there is no room.
bool Take(const BagItemData& item) {
    Inventory inventory;
    if (inventory.ExceedsCarryLimit(item, item.num)) {
        inventory.PutWithinCarryLimit(item, item.num);
        return true;
    }
    if (item.enumType == EnumType::StoryProp) return inventory.StoryBag().Put(item, item.num) > 0;
    return inventory.PutBagItemsIntoBag(item, item.num) > 0;
}

/// The tutorial on the way home shows the first return card in its cell. What lies there moves on.
bool TakeForTutorial(const ItemPointer& item) {
    constexpr GridIndex shown{0, 2, 0};
    if (item->ID != EnumID::Card_ReturnCard_ID || GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_BackToRoom))
        return false;
    const ItemPlace bag = Inventory().Bag();
    if (bag.At(shown)) {
        const auto empty = bag.FindEmpty();
        if (!empty) return false;
        std::swap(bag.At(*empty), bag.At(shown));
    }
    bag.At(shown) = item->Clone();
    return true;
}

void AskToMakeRoom(const ItemPointer& item, Ref<Object> box) {
    const auto showScreen = [](bool show) {
        UI().ShowJoystick(show);
        UI().ShowKeysPanel(show);
        UI().ShowMapPanel(show);
    };
    const auto tidyUp = [item, box] {
        UI().ShowRightTabPanel(true);
        UI().ShowBagPanel(true, PanelType::PT_BAG, true, item, box);
        UI().ShowDialogYesNoPanel(false);
    };
    const auto drop = [box, showScreen] {
        UI().ShowDialogYesNoPanel(false);
        UI().ShowItemInfoPanel(false);
        if (box) box->DestroyAfter(BoxDisappearTime);
        showScreen(true);
    };
    showScreen(false);
    UI().ShowItemInfoPanel(true, item, false);
    UI().ShowDialogYesNoPanel(true, Localization::TEXT_DROPORNOT(), tidyUp, drop, Localization::TEXT_TIDYUPBAG(),
                              Localization::TEXT_DROP());
}

void TellThatItIsEmpty(Ref<Object> box) {
    const auto showScreen = [](bool show) {
        UI().ShowJoystick(show);
        UI().ShowKeysPanel(show);
    };
    showScreen(false);
    UI().ShowDialogOKPanel(true, Localization::TEXT_NOTHINGINTHEBOX(), [box, showScreen] {
        UI().ShowDialogOKPanel(false);
        if (box) box->DestroyAfter(BoxDisappearTime);
        showScreen(true);
    });
}

} // namespace

bool PickUp(const Prop& prop) {
    const ItemPointer item = prop.storyID == 0 ? nullptr : GenerateBagItemDataWithID(prop.storyID);
    if (!item) return true;
    const bool taken = Take(*item);
    if (!taken) UI().ShowDialogOKPanel(true, Localization::TEXT_BAGISFULL());
    UI().ShowItemInfoPanel(true, item);
    return taken;
}

void TakeFrom(TreasureBox& box) {
    box.Open();
    if (box.ItemList().empty()) return TellThatItIsEmpty(box.Owner());
    const ItemPointer& item = box.ItemList().front();
    if (!TakeForTutorial(item) && !Take(*item)) return AskToMakeRoom(item, box.Owner());
    UI().ShowItemInfoPanel(true, item);
    box.Owner()->DestroyAfter(BoxDisappearTime);
}

} // namespace game
