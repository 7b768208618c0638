#pragma once

#include "engine/graphics/Atlas.h"
#include "engine/ui/Graphic.h"

namespace engine {

struct Attachment;

/// Draws the figure of the RigPlayer on the same object as a widget, with its feet in the middle of the rectangle's
/// lower edge. Unlike a FigureRenderer it is unlit and has no material.
///
///     RigPlayer: {rig: Rigs/Ghost, animation: idle}
///     RigGraphic: {scale: 150}
class RigGraphic final : public Graphic {
public:
    /// Units of the screen for one unit of the world.
    float scale = 100;

    glm::vec2 ContentSize(float) const override { return glm::vec2(0); }

    FIELDS_AFTER(Graphic, RigGraphic, scale)

private:
    /// A pose can change at any time, so every painting counts as a change.
    void DetectChanges() const override { TrackFields(paintings_ + 1, paintings_); }
    void Draw(const Look& look) override;
    std::shared_ptr<const Sprite> PictureOf(const Attachment& attachment, const std::string& atlas);

    mutable unsigned paintings_ = 0;
    std::shared_ptr<const Atlas> atlas_;
};

} // namespace engine
