#pragma once

#include "engine/graphics/Font.h"
#include "engine/graphics/Renderer.h"

#include <string>
#include <tuple>

namespace engine {

/// A name in the world, over somebody's head. It is as large on the screen wherever it hangs, and shows
/// what players typed as it is.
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
    /// Laid out again only when something of it changes.
    using Laid = std::tuple<std::string, float, float, Color, float>;
    mutable Laid laid_;
    mutable TextBlock block_;
};

} // namespace engine
