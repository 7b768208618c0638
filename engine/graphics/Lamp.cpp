#include "engine/graphics/Lamp.h"

#include "engine/graphics/RenderView.h"
#include "engine/graphics/TexturePages.h"
#include "engine/graphics/WorldRenderer.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// Returns a round glow that fades smoothly from the centre to the edge.
const Texture& HaloPicture() {
    constexpr int side = 64;
    static const Texture picture({side, side}, [] {
        std::vector<Texture::Pixel> pixels;
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x) {
                const glm::vec2 away = (glm::vec2(x, y) + 0.5f) / (side / 2.0f) - 1.0f;
                const float left = std::max(1 - glm::length(away), 0.0f);
                const float light = left * left * (3 - 2 * left);
                pixels.push_back(Color{light, light, light, light}.Packed());
            }
        return pixels;
    }());
    return picture;
}

} // namespace

void Lamp::OnShown() {
    GetWorld()->Get<WorldRenderer>().lamps.Add(*this);
}
void Lamp::OnHidden() {
    GetWorld()->Get<WorldRenderer>().lamps.Remove(*this);
}

void Lamp::OnFrame(float seconds) {
    time_ = std::fmod(time_ + seconds, 1000.0f);
}

float Lamp::Brightness() const {
    // The flicker is the sum of two slow waves, whose frequencies keep it from repeating soon.
    const float breath = std::sin(time_ * 1.7f) + std::sin(time_ * 2.9f + 1);
    return intensity * (1 + 0.03f * breath);
}

void Lamp::Draw(RenderView& eye) const {
    const glm::vec3 middle = Owner()->Place().Position();
    if (halo <= 0 || !eye.Sees({middle, halo})) return;
    const TexturePlace picture = eye.Pages().PlaceOf(HaloPicture());
    const float light = 0.42f * Brightness();
    // With a low premultiplied alpha the halo is mostly additive. That washes colours out, so they are squared.
    const std::uint32_t shining =
        Color{color.r * color.r * light, color.g * color.g * light, color.b * color.b * light, 0.6f * light}.Packed();
    // The halo is moved toward the camera, so that the lamp's wall doesn't clip it.
    const glm::vec4 at = eye.Project(eye.Nearer(middle, 0.4f));
    const float right = eye.ToClipSpace()[0].x * halo, up = right * eye.WidthToHeight();
    Vertex* vertices = eye.Into().standing.AddQuad(picture.source);
    constexpr glm::vec2 corners[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    for (int i = 0; i < 4; ++i)
        vertices[i] = {{at.x + corners[i].x * right, at.y + corners[i].y * up, at.z, at.w},
                       picture.At(corners[i] / 2.0f + 0.5f),
                       shining,
                       picture.layer << 24};
}

} // namespace engine
