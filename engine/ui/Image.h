#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"

#include <memory>
#include <tuple>

namespace engine {

/// What a fill amount below 1 leaves of a picture: the part from the left edge on, or the part that a
/// hand sweeps, clockwise from the top.
enum class ImageFill { Left, Radial };
ENUM_NAMES(ImageFill, Left, Radial)

/// A sprite, stretched over its rectangle; borders that the sprite has keep their width. Without a
/// sprite a plain rectangle.
///
///     Image: {sprite: Common/Key, color: ember, shadow: 5}
class Image final : public Graphic {
public:
    std::shared_ptr<const Sprite> sprite;
    ImageFill fill = ImageFill::Left;
    float fillAmount = 1;
    /// How far the picture stands above its shadow, which is its own outline again. A Button on the same object sinks
    /// by that much.
    float shadow = 0;

    /// Makes the rectangle as large as the sprite.
    void SetNativeSize();

    glm::vec2 ContentSize(float width) const override;

    FIELDS_AFTER(Graphic, Image, sprite, fill, fillAmount, shadow)

private:
    using Seen = std::tuple<std::shared_ptr<const Sprite>, ImageFill, float, float>;

    void DetectChanges() const override;
    void Draw(const Look& look) override;

    mutable Seen seen_;
};

/// A whole texture, or what a camera draws into one.
class RawImage final : public Graphic {
public:
    std::shared_ptr<const Texture> texture;

    void SetNativeSize();

    glm::vec2 ContentSize(float width) const override;

    FIELDS_AFTER(Graphic, RawImage, texture)

private:
    void DetectChanges() const override;
    void Draw(const Look& look) override;

    mutable std::shared_ptr<const Texture> seen_;
};

} // namespace engine
