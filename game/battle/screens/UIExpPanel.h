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

    void OnStarted() override;
    void OnFrame(float seconds) override;

private:
    Ref<Slider> slider;
    Ref<Text> text;
    Ref<Image> sliderImg;
    /// The bar's alpha during one blink.
    Curve animationCurve;
    Ref<CanvasGroup> group;

    /// The shades of windows that are drawn below this bar. While one is shown, the bar dims itself.
    std::vector<Ref<Object>> shadesBelow_;
    bool isBlink_ = false;
    float moveTime_ = 0;
};

} // namespace game
