#include "engine/ui/Label.h"

#include "engine/graphics/RenderView.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TextConversion.h"
#include "engine/graphics/TexturePages.h"
#include "engine/scene/Object.h"
#include "engine/ui/Text.h"

namespace engine {

Label::Label() {
    color = {245 / 255.0f, 234 / 255.0f, 210 / 255.0f, 1};
}

Ball Label::Extent() const {
    return {Owner()->Place().Position(), 1};
}

float Label::Order(const RenderView& eye) const {
    return Owner()->Place().Position().z - eye.Position().z;
}

void Label::Draw(RenderView& eye) const {
    const auto& font = Text::CommonFont();
    const glm::vec4 middle = eye.Project(Owner()->Place().Position());
    if (!font || text.empty() || middle.w <= 0.1f) return;

    const Color solid = color.WithAlpha(1);
    const float pixelsPerUnit = Screen::PixelsPerUnit();
    if (const auto wanted = std::tie(text, size, outline, solid, pixelsPerUnit); laid_ != wanted) {
        laid_ = wanted;
        font->Layout(TextConversion::Apply(text),
                     {.size = size,
                      .color = solid,
                      .align = TextAlign::Center,
                      .markup = false,
                      .outline = outline,
                      .outlineColor = {27 / 255.0f, 24 / 255.0f, 38 / 255.0f, 1}},
                     block_);
    }
    const glm::vec2 perUnit = 2.0f / glm::vec2(Screen::kHeight * eye.WidthToHeight(), Screen::kHeight) * middle.w;
    const glm::vec2 onScreen = (glm::vec2(middle) + middle.w) / perUnit;
    // Glyphs are snapped to whole pixels, where they are sharp.
    const glm::vec2 corner = onScreen + glm::vec2(-block_.size.x / 2, block_.size.y / 2);
    const glm::vec2 upperLeft = glm::round(corner * pixelsPerUnit) / pixelsPerUnit - onScreen;
    for (const auto& [texture, quads] : block_.runs) {
        const TexturePlace place = eye.Pages().PlaceOf(*texture);
        for (const PaintedQuad& quad : quads) {
            const Color shown = quad.color.WithAlpha(quad.color.a * color.a);
            const std::uint32_t packed =
                Color{shown.r * shown.a, shown.g * shown.a, shown.b * shown.a, shown.a}.Packed();
            const glm::vec4& region = quad.region;
            const glm::vec2 texels[] = {
                {region.x, region.w}, {region.x, region.y}, {region.z, region.y}, {region.z, region.w}};
            Vertex* vertices = eye.Into().standing.AddQuad(place.source);
            for (int i = 0; i < 4; ++i)
                vertices[i] = {middle + glm::vec4((quad.corners[i] + upperLeft) * perUnit, 0, 0), place.At(texels[i]),
                               packed, place.layer << 24};
        }
    }
}

} // namespace engine
