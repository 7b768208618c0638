#pragma once

#include "engine/motion/Curve.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

/// The experience bar. It blinks while the role has enough experience for its next level.
class UIExpPanel : public Component {
public:
    FIELDS(UIExpPanel, slider, text, sliderImg, animationCurve, group)

    void SetValue(int current, int max);

    void OnFrame(float seconds) override;

private:
    Ref<Slider> slider;
    Ref<Text> text;
    Ref<Image> sliderImg;
    /// The bar's alpha during one blink.
    Curve animationCurve;
    Ref<CanvasGroup> group;

    /// Returns whether an open window dims the screen, but not this bar, which is drawn above the window.
    bool IsBehindShade() const;

    bool isBlink_ = false;
    float moveTime_ = 0;
};

} // namespace game
