#pragma once

#include "engine/graphics/Values.h"
#include "engine/scene/Component.h"

namespace engine {

class RenderView;

/// A lamp lights the floor and the walls around it, and has a halo. Its brightness flickers a little.
class Lamp : public Component {
public:
    Color color{244 / 255.0f, 197 / 255.0f, 106 / 255.0f, 1};
    float intensity = 1;
    /// How far it reaches.
    float radius = 6;
    /// Size of the halo; 0 for none.
    float halo = 1.6f;
    FIELDS(Lamp, color, intensity, radius, halo)

    /// Returns the current intensity, flicker included.
    float Brightness() const;
    void Draw(RenderView& eye) const;

    void OnShown() override;
    void OnHidden() override;
    void OnFrame(float seconds) override;

private:
    float time_ = 0;
};

} // namespace engine
