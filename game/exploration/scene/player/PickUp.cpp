#include "game/exploration/scene/player/PickUp.h"

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/screens/UIJoystickPanel.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/Rewards.h"
#include "game/items/screens/ItemIntake.h"
#include "game/records/GlobalDefinition.h"

namespace game {

namespace {

UIManager& UI() {
    return UIManager::Inst();
}

/// Puts the first return card into the cell that the guide points at. An item in that cell moves to an empty one.
bool TakeForTutorial(const ItemPointer& item) {
    constexpr GridIndex shown{0, 2, 0};
    if (item->ID != EnumID::Card_ReturnCard_ID || GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_BackToRoom))
        return false;
    const ItemPlace bag = Inventory().Bag();
    if (bag.At(shown)) {
        const auto empty = bag.FindFirstEmptyGrid();
        if (!empty) return false;
        std::swap(bag.At(*empty), bag.At(shown));
    }
    bag.At(shown) = item->Clone();
    // The guide starts when the item's popup has gone. The player must not walk into anything else meanwhile.
    UI().josystickPanel->OnEndDrag();
    return true;
}

void ShowEmptyBoxMessage(Ref<Object> box) {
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

bool ProcessProp(const Prop& prop) {
    const ItemPointer item = prop.storyID == 0 ? nullptr : GenerateBagItemDataWithID(prop.storyID);
    if (!item) return true;
    const bool taken = TakeReward(item) == Intake::Stored;
    if (!taken) UI().ShowDialogOKPanel(true, Localization::TEXT_BAGISFULL());
    UI().ShowItemInfoPanel(true, item);
    return taken;
}

void ProcessBoxItems(IBox& box) {
    box.Open();
    if (box.ItemList().empty()) return ShowEmptyBoxMessage(box.Owner());
    const ItemPointer& item = box.ItemList().front();
    const auto removeBox = [object = Ref<Object>(box.Owner())] {
        if (object) object->DestroyAfter(BoxDisappearTime);
    };
    const bool taken = TakeForTutorial(item) || TakeReward(item) == Intake::Stored;
    // The popup stays while the question is open.
    UI().ShowItemInfoPanel(true, item, taken);
    if (taken) return removeBox();
    AskToMakeRoom(item, box.Owner(), removeBox);
}

} // namespace game
