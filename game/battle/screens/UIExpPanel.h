#pragma once

#include "engine/motion/Curve.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

/// The experience that the role has, of what its next level takes. It blinks when it is enough.
class UIExpPanel : public Component {
public:
    FIELDS(UIExpPanel, slider, text, sliderImg, animationCurve)

    void SetValue(int current, int max);

    void OnFrame(float seconds) override;

private:
    Ref<Slider> slider;
    Ref<Text> text;
    Ref<Image> sliderImg;
    /// How visible the bar is while it blinks.
    Curve animationCurve;

    bool isBlink_ = false;
    float moveTime_ = 0;
};

} // namespace game
