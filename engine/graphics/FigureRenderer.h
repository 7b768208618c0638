#pragma once

#include "engine/graphics/Atlas.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"

#include <vector>

namespace engine {

class RigPlayer;
class RigPose;
struct Attachment;
struct Light;

/// Draws the figure of the RigPlayer on the same object, flat in the object's x-y plane. Templates tilt that toward the
/// camera; the figure's depth is still that of its feet.
///
/// Its material belongs to this figure alone. These values change how it looks:
///   _Black           light that is added where the figure is dark: a flash after a hit
///   _WavingTex, _SecondColor, _Scale, _SpeedX, _SpeedY
///                    a picture that moves over the figure, its colour, how often it repeats over the
///                    height of the screen, and how often it passes by in a second
///   _Blend           the figure's own share of the result: 1 hides the moving picture
///   _IsEliteMonster  1 adds a purple glow to the figure's dark parts
class FigureRenderer : public Renderer {
public:
    Material material;
    FIELDS(FigureRenderer, color, material)

    Ball Extent() const override;
    float Order(const RenderView& eye) const override;
    void Draw(RenderView& eye) const override;

    void OnFrame(float seconds) override;

private:
    /// The cached sprite of an attachment.
    struct Picture {
        const Attachment* attachment = nullptr;
        std::shared_ptr<const Sprite> sprite;
    };

    RigPlayer* Player() const;
    const Sprite* PictureOf(std::size_t slot, const Attachment& attachment, const std::string& atlas) const;
    void BeginWaving(RenderView& eye) const;
    Color Glow() const;
    Light Lighting(RenderView& eye) const;
    void DrawSlots(RenderView& eye, const RigPose& pose, const Light& light) const;

    float time_ = 0;
    mutable std::vector<Picture> pictures_;
    mutable std::shared_ptr<const Atlas> atlas_;
};

} // namespace engine
