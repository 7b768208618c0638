#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/core/screens/Callback.h"
#include "game/records/Bags.h"

// The screens' side of receiving an item: showing it, and asking the player when the bag is full. Where the item goes
// is decided by `TakeReward` (game/items/Rewards.h).

namespace game {

/// Stores the item. With a full bag the player is asked to make room; a story prop without a cell is lost.
void ReceiveItem(const ItemPointer& item);

/// Asks whether to make room for the item or to drop it. The first answer opens the bag in pick
/// mode, which destroys `box` once the item is stored. The second runs `onDrop`.
void AskToMakeRoom(const ItemPointer& item, Object* box = nullptr, Callback onDrop = {});
/// Asks again about an item that still waits, and shows it beside the question. Does nothing if none does.
void AskAboutWaitingItem();
/// Returns what the role keeps when it returns to the hall: items that it has, and one that waits for room.
std::vector<ItemPointer> ItemsForHall();

/// Shows a won item with its picture, name, count and description. Holding the picture opens the item popup.
class RewardItemView final : public Component {
public:
    FIELDS(RewardItemView, numText, nameText, descText, itemImage, borderImage)

    const ItemPointer& Data() const { return data_; }
    /// Null empties the view.
    void SetData(ItemPointer data);

    void OnCreated() override;

private:
    Ref<Text> numText, nameText, descText;
    Ref<Image> itemImage, borderImage;

    ItemPointer data_;
};

} // namespace game
