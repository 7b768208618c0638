#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "game/records/Engine.h"

#include <tuple>

namespace game {

/// A sprite cut to the largest circle that fits its rectangle, or to a ring along that circle.
///
///     CircleImage: {sprite: Sprites/Heads/Balancer, fill: false, thickness: 12}
class CircleImage final : public Graphic {
public:
    /// False draws only a ring that is `thickness` wide.
    bool fill = true;
    float thickness = 5;

    void SetSprite(const std::shared_ptr<const Sprite>& value);
    /// It is drawn in place of the sprite unless it is null.
    void SetOverrideSprite(const std::shared_ptr<const Sprite>& value);

    glm::vec2 ContentSize(float) const override { return Shown() ? Shown()->size : glm::vec2(0); }

    FIELDS_AFTER(Graphic, CircleImage, sprite, fill, thickness)

private:
    const Sprite* Shown() const { return overrideSprite_ ? overrideSprite_.get() : sprite.get(); }
    void DetectChanges() const override { TrackFields(std::tie(spriteChanges_, fill, thickness), seen_); }
    void Draw(const Look& look) override;

    std::shared_ptr<const Sprite> sprite;
    std::shared_ptr<const Sprite> overrideSprite_;
    unsigned spriteChanges_ = 0;
    mutable std::tuple<unsigned, bool, float> seen_;
};

} // namespace game
