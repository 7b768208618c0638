#pragma once

#include "engine/graphics/Font.h"
#include "engine/graphics/Renderer.h"

#include <string>
#include <tuple>

namespace engine {

/// A text in the world, such as a name over a head. Its size on the screen is the same at any distance, and it ignores
/// markup.
///
///     Label: {text: 电梯, size: 20, color: paper}
class Label final : public Renderer {
public:
    Label();

    std::string text;
    float size = 20;
    float outline = 3;
    FIELDS(Label, color, text, size, outline)

    Ball Extent() const override;
    float Order(const RenderView& eye) const override;
    void Draw(RenderView& eye) const override;

private:
    void LayOutIfChanged(const Font& font) const;

    /// The values that the cached layout was made from.
    using Laid = std::tuple<std::string, float, float, Color, float>;
    mutable Laid laid_;
    mutable TextBlock block_;
};

} // namespace engine
