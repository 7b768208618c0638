#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Bags.h"

#include <vector>

namespace game {

/// A cell that shows an item: its picture, how many there are, and its quality as the colour of the rim.
class UIBagGrid : public Component {
public:
    FIELDS(UIBagGrid, filled, itemImage, qualityBorderImage, numText, qualityColors)

    /// The very item that lies in the place that the cell stands for; none for an empty one.
    const ItemPointer& Data() const { return data_; }
    void SetData(ItemPointer data);

private:
    /// All that an empty cell doesn't show.
    Ref<Object> filled;
    Ref<Image> itemImage, qualityBorderImage;
    Ref<Text> numText;
    /// By `Quality`, the plainest first.
    std::vector<Color> qualityColors;

    ItemPointer data_;
};

} // namespace game
