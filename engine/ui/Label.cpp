/*
 * Draws a text at the projected position of its object. Draw projects the point, refreshes the
 * cached glyph layout if an input has changed, and turns the cached quads into clip-space
 * vertices. The layout is independent of position and opacity, so a label that moves or fades
 * costs no new layout.
 */
#include "engine/ui/Label.h"

#include "engine/graphics/RenderView.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TextConversion.h"
#include "engine/graphics/TexturePages.h"
#include "engine/scene/Object.h"
#include "engine/ui/Text.h"

namespace engine {

namespace {

/// Where a laid-out text lies on the screen.
struct Placement {
    /// In clip space.
    glm::vec4 middle;
    /// The text's upper left corner, in screen units from the middle.
    glm::vec2 upperLeft;
    // Already multiplied by the point's w, so the perspective division cancels it and the text
    // keeps its size at any distance.
    glm::vec2 clipSpacePerUnit;

    glm::vec4 ToClipSpace(glm::vec2 corner) const {
        return middle + glm::vec4((corner + upperLeft) * clipSpacePerUnit, 0, 0);
    }
};

/// Centres a text on a projected point, and snaps it to whole pixels, where its glyphs are sharp.
Placement CenterOn(const glm::vec4& middle, glm::vec2 size, float widthToHeight) {
    const float pixelsPerUnit = Screen::PixelsPerUnit();
    const glm::vec2 perUnit = 2.0f / glm::vec2(Screen::kHeight * widthToHeight, Screen::kHeight) * middle.w;
    // The point in screen units from the lower left corner; a point in the middle of the screen
    // gives half its height as y.
    const glm::vec2 onScreen = (glm::vec2(middle) + middle.w) / perUnit;
    const glm::vec2 corner = onScreen + glm::vec2(-size.x / 2, size.y / 2);
    // Only the upper left corner is rounded. At 1.5 pixels per unit, a corner at 100.5 lies on
    // pixel 150.75 and moves to 151, which is 100.67 units.
    return {middle, glm::round(corner * pixelsPerUnit) / pixelsPerUnit - onScreen, perUnit};
}

void DrawGlyphs(RenderView& eye, const TextBlock::Run& run, const Placement& placement, float opacity) {
    const TexturePlace sheet = eye.Pages().PlaceOf(*run.texture);
    for (const PaintedQuad& quad : run.quads) {
        const std::uint32_t color = quad.color.WithAlpha(quad.color.a * opacity).Premultiplied().Packed();
        const auto texels = TexelsOf(quad.region);
        Vertex* vertices = eye.Into().standing.AddQuad(sheet.source);
        for (int i = 0; i < 4; ++i)
            vertices[i] = {placement.ToClipSpace(quad.corners[i]), sheet.At(texels[i]), color, sheet.layer << 24};
    }
}

} // namespace

Label::Label() {
    color = {245 / 255.0f, 234 / 255.0f, 210 / 255.0f, 1};
}

Ball Label::Extent() const {
    return {Owner()->Place().Position(), 1};
}

float Label::Order(const RenderView& eye) const {
    return Owner()->Place().Position().z - eye.Position().z;
}

void Label::LayOutIfChanged(const Font& font) const {
    // The layout is made opaque and the alpha goes in at DrawGlyphs, where it fades the outline
    // too.
    const Color solid = color.WithAlpha(1);
    const float pixelsPerUnit = Screen::PixelsPerUnit();
    const auto wanted = std::tie(text, size, outline, solid, pixelsPerUnit);
    // The first call never stops here, since laid_ starts with an empty text and Draw returns
    // early for one.
    if (laid_ == wanted) return;
    laid_ = wanted;
    const TextStyle style{.size = size,
                          .color = solid,
                          .align = TextAlign::Center,
                          .markup = false,
                          .outline = outline,
                          .outlineColor = {27 / 255.0f, 24 / 255.0f, 38 / 255.0f, 1}};
    font.Layout(TextConversion::Apply(text), style, block_);
}

void Label::Draw(RenderView& eye) const {
    const auto& font = Text::CommonFont();
    const glm::vec4 middle = eye.Project(Owner()->Place().Position());
    // Points behind the eye or almost at it are skipped, as their w is negative or close to 0.
    if (!font || text.empty() || middle.w <= 0.1f) return;

    LayOutIfChanged(*font);
    const Placement placement = CenterOn(middle, block_.size, eye.WidthToHeight());
    for (const TextBlock::Run& run : block_.runs) DrawGlyphs(eye, run, placement, color.a);
}

} // namespace engine
