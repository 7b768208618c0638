#pragma once

#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"
#include "game/items/SeenItems.h"
#include "game/items/Storage.h"

// The bag window. It holds the pages, shows those of its mode at every opening, and keeps the selected cell. The rules
// behind it are in game/items/; the title and the action buttons are in `UIRightTabPanel`.
//
//     left, by mode                 middle     right
//     the role, the storage or      details    the bag's pages
//     an upgrade page
//
// Pick mode opens the window while an item waits for a cell (see `AskToMakeRoom`). If one is free when the window
// closes, the item goes there. Otherwise the question that led here comes back.

namespace engine {
class Sprite;
}

namespace game {

class BagImageBorderLeft;
class BagImageBorderMiddle;
class BagImageBorderPurify;
class BagImageBorderRefine;
class BagImageBorderRight;
class BagImageBorderStorage;
class BagImageBorderStrengthen;
class BagTweakNumPanel;
class UIBagGrid;

class UIBagPanel final : public Component {
public:
    PanelType bagType = PanelType::PT_BAG;
    /// The altar that opened purify mode. A purification destroys it.
    Ref<Object> purifyAltar;

    /// Items that are not in it show the "new" badge until they are selected or the window closes.
    SeenItems seenItems;

    /// The item that the player has neither made room for nor dropped yet, from the question on. A save keeps it.
    struct WaitingItem {
        ItemPointer item;
        /// The box that it came from, or null.
        Ref<Object> box;
        Callback onDrop;
    } waiting;

    bool PickItem = false;
    ItemPointer PickedData;
    /// The box that the waiting item came from, or null.
    Ref<Object> Box;

    BagImageBorderLeft* bagImageBorderLeft = nullptr;
    BagImageBorderMiddle* bagImageBorderMiddle = nullptr;
    BagImageBorderRight* bagImageBorderRight = nullptr;
    BagImageBorderStorage* bagImageBorderStorage = nullptr;
    BagImageBorderStrengthen* bagImageBorderStrengthen = nullptr;
    BagImageBorderRefine* bagImageBorderRefine = nullptr;
    BagImageBorderPurify* bagImageBorderPurify = nullptr;
    BagTweakNumPanel* bagTweakNumPanel = nullptr;

    FIELDS(UIBagPanel, pickHint)

    /// Returns the selected cell, or null.
    UIBagGrid* CurBagGrid() const { return curBagGrid_; }
    void SetCurBagGrid(UIBagGrid* grid);
    /// Returns the item in the selected cell, or null.
    ItemPointer SelectedItem() const;

    /// Redraws the slots, the current tabs and the details after items have changed.
    void UpdateItems();
    void UpdateDetails();
    /// Applies the worn equipment to the role in play: its HP, the numbers on the player page and its battle power.
    void UpdatePlayerInfo();

    /// A null item chooses coins.
    void ShowBagNumTweakPanel(bool isShow, int num = 0, ItemPointer item = nullptr,
                              std::shared_ptr<const Sprite> sprite = nullptr,
                              MoveDirection dir = MoveDirection::MD_LEFT);

    /// Stores the waiting item if room was made for it, and otherwise asks about it again.
    void EndPickMode();

    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;

private:
    void InitWithData();
    void ShowMode();
    void PutPickedItemInAndDestroyBox();

    /// Tells the player in pick mode how to make room.
    Ref<Object> pickHint;

    UIBagGrid* curBagGrid_ = nullptr;
};

} // namespace game
