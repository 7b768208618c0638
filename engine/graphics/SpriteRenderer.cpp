/*
 * Draws a sprite as one lit, upright quad whose bottom edge is centred on its object's position,
 * and supplies the bounds and the sort value for it.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/RenderView.h"
#include "engine/graphics/TexturePages.h"
#include "engine/scene/Object.h"

namespace engine {

Ball SpriteRenderer::Extent() const {
    return {Owner()->Place().PointToWorld({0, height / 2, 0}), height};
}

float SpriteRenderer::Order(const RenderView& eye) const {
    return Owner()->Place().Position().z - eye.Position().z;
}

void SpriteRenderer::Draw(RenderView& eye) const {
    // The check of size.y also protects the division below.
    if (!sprite || !sprite->texture || sprite->size.y <= 0 || color.a <= 0) return;
    const Transform& place = Owner()->Place();
    // A sprite of 2 x 4 units at height 1 gets a half width of 0.25.
    const float half = height * sprite->size.x / sprite->size.y / 2;
    const glm::vec3 corners[] = {{-half, 0, 0}, {-half, height, 0}, {half, height, 0}, {half, 0, 0}};
    const auto texels = TexelsOf(sprite->region);

    eye.LightUp(Extent());
    const Light light = eye.LightAt(place.PointToWorld({0, height / 2, 0}));
    // Colours are multiplied by the opacity, as the texture's pixels already are.
    const glm::vec3 bright = light.brightness * color.a;
    const std::uint32_t shown = Color{color.r * bright.r, color.g * bright.g, color.b * bright.b, color.a}.Packed();
    const TexturePlace picture = eye.Pages().PlaceOf(*sprite->texture);
    // The warmth is packed with an opacity of 0, which leaves the top byte free for the layer.
    const std::uint32_t glow = Color{light.warmth.r, light.warmth.g, light.warmth.b, 0}.Packed() | picture.layer << 24;

    const float feet = place.Position().z;
    Vertex* vertices = eye.Into().standing.AddQuad(picture.source);
    for (int i = 0; i < 4; ++i) {
        const glm::vec3 point = place.PointToWorld(corners[i]);
        vertices[i] = {eye.AsUpright(eye.Project(point), point, feet), picture.At(texels[i]), shown, glow};
    }
}

} // namespace engine
