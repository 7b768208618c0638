#pragma once

#include "engine/ui/RectTransform.h"
#include "game/items/screens/ItemDetails.h"

namespace game {

/// The popup that describes an item outside the bag window: a pickup, a reward, another player's equipment. It slides
/// in from the side and leaves by itself, or stays until its caller hides it.
class UIItemInfoPanel : public Component {
public:
    FIELDS(UIItemInfoPanel, details)

    void Init(ItemPointer data, bool autoDisappear, bool IsMine);

    void OnFrame(float seconds) override;
    void OnHidden() override;

private:
    void SlideTo(float share);
    void Leave();
    void BlockInput(bool block);

    Ref<ItemDetails> details;

    bool autoDisappear_ = true;
    /// Seconds since `Init`.
    float time_ = 0;
    /// On a tutorial floor the popup blocks all input until it has left.
    bool blocksInput_ = false;
};

} // namespace game
