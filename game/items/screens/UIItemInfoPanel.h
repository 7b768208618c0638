#pragma once

#include "engine/ui/RectTransform.h"
#include "game/items/screens/ItemDetails.h"

namespace game {

/// Shows an item that isn't looked at in the bag: a find, a reward, somebody else's gear. It slides in from
/// the side, and out again by itself or when its caller hides it.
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
    /// Since it was shown.
    float time_ = 0;
    /// On a tutorial floor nothing else can be pressed meanwhile.
    bool blocksInput_ = false;
};

} // namespace game
