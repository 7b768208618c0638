#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"

#include <memory>
#include <tuple>

namespace engine {

/// How a fill amount below 1 crops an image: from the left edge, or clockwise from the top.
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
    /// The offset of the drop shadow, which has the image's shape. A Button on the same object sinks by that much.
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

/// Shows a whole texture, which may be a camera's render target.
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
