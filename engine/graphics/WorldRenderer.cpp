/*
 * Turns the running cameras into views of the display. Cameras with a target are drawn first, and
 * then the one on the object tagged MainCamera, so that its view can show what they rendered in
 * the same frame. A view takes the renderers that its camera sees, sorted by their order, then the
 * lamps, and last the tint and darkness of the camera's effect. DrawView reuses eye_ and seen_, so
 * one view has to be complete before the next is begun.
 */
#include "engine/graphics/WorldRenderer.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Lamp.h"
#include "engine/graphics/TexturePages.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// An object counts as below itself, so a camera's `only` object is drawn along with its
// descendants.
bool IsBelow(const Object* object, const Object* above) {
    while (object && object != above) object = object->Parent();
    return object == above;
}

/// Returns the vignette's darkness at a position from -1 to 1: none in the middle, most in the corners.
float Darkness(glm::vec2 place) {
    // At the corner (1, 1) the weighted distance is about 1.23, which gives a share of 0.93 and a
    // darkness of 0.84. In the middle of the right edge, at (1, 0), the darkness is about 0.19.
    const float away = glm::length(place * glm::vec2(0.82f, 0.92f));
    const float share = std::clamp((away - 0.62f) / 0.66f, 0.0f, 1.0f);
    return 0.85f * share * share * (3 - 2 * share);
}

void DrawTint(const Material& effect, View& view, TexturePages& pages) {
    if (effect.GetFloat("_HoloOn") == 0) return;
    view.tint = effect.GetColor("_HoloMultiplyColor");
    const TexturePlace white = pages.White();
    const std::uint32_t added = effect.GetColor("_HoloAddColor", {0, 0, 0, 0}).Packed();
    // The corners lie at -1 and 1, so the quad covers the whole view. They all sample the middle
    // of the white texture, which leaves the colour to the vertices.
    Vertex* vertices = view.tinted.AddQuad(white.source);
    for (const glm::vec2 corner : {glm::vec2(-1, -1), glm::vec2(-1, 1), glm::vec2(1, 1), glm::vec2(1, -1)})
        *vertices++ = {{corner, 0, 1}, white.At({0.5f, 0.5f}), added, white.layer << 24};
}

/// Draws the fade to black and the vignette.
void DrawDarkness(const Material& effect, View& view, TexturePages& pages) {
    // Darkness is computed at the vertices and blended between them. A single quad would have the
    // same darkness at its four corners and cover the picture evenly, so the vignette needs a
    // grid.
    constexpr int across = 16, upward = 9;
    // The fade runs from 0 to -1: -0.25 makes the picture a quarter black, and positive values
    // have no effect.
    const float black = std::clamp(-effect.GetFloat("_Float"), 0.0f, 1.0f);
    const bool corners = effect.GetFloat("_On") != 0;
    if (black == 0 && !corners) return;

    const TexturePlace white = pages.White();
    const Color night{17 / 255.0f, 15 / 255.0f, 25 / 255.0f, 1};
    const auto vertex = [&](int x, int y) {
        const glm::vec2 place = glm::vec2(x, y) * 2.0f / glm::vec2(across, upward) - 1.0f;
        const float dark = corners ? Darkness(place) : 0;
        // `kept` is the share of the picture that stays visible, and `nightly` the share of the
        // night colour. With `dark` and `black` both 0.5, each is 0.25, and the alpha of 0.75 also
        // covers the half that is plain black. The colour is already multiplied by its share.
        const float kept = (1 - dark) * (1 - black), nightly = dark * (1 - black);
        const Color color{night.r * nightly, night.g * nightly, night.b * nightly, 1 - kept};
        return Vertex{{place, 0, 1}, white.At({0.5f, 0.5f}), color.Packed(), white.layer << 24};
    };
    for (int y = 0; y < upward; ++y)
        for (int x = 0; x < across; ++x) {
            const Vertex quad[] = {vertex(x, y), vertex(x, y + 1), vertex(x + 1, y + 1), vertex(x + 1, y)};
            // Without a fade, the cells in the middle are fully transparent and need no quad.
            if (std::all_of(quad, quad + 4, [](const Vertex& corner) { return corner.color == 0; })) continue;
            std::copy_n(quad, 4, view.effects.AddQuad(white.source));
        }
}

void AddInvisibleQuad(DrawList& into, const TexturePlace& place) {
    constexpr float side = 0.01f;
    Vertex* vertices = into.AddQuad(place.source);
    for (const glm::vec2 corner : {glm::vec2(0, 0), glm::vec2(0, 1), glm::vec2(1, 1), glm::vec2(1, 0)})
        *vertices++ = {{corner * side, 0, 1}, place.At(corner), 0, place.layer << 24};
}

/// Drivers compile a shader anew for each kind of target and of texture, when it is first drawn with. So this draws
/// into a texture and returns it to be drawn from: the first window with a camera's picture then opens without a hitch.
const Texture& DrawIntoScratchTexture(Display& display) {
    static const Texture scratch({3, 3});
    AddInvisibleQuad(display.AddView(&scratch).standing, display.Pages().White());
    return scratch;
}

} // namespace

void WorldRenderer::MakeRoomForPictures() {
    if (Display* display = Display::Current()) display->Pages().MakeRoom();
    // The request is kept even without a display, until a main camera is drawn.
    warmsUp_ = true;
}

void WorldRenderer::Preload(std::shared_ptr<const Texture> texture) {
    // Null and textures that already wait are dropped. The list shares ownership, so a texture
    // lives at least until Draw has uploaded it.
    if (texture && std::ranges::find(toPreload_, texture) == toPreload_.end()) toPreload_.push_back(std::move(texture));
}

void WorldRenderer::Draw(World& world) {
    Display* display = Display::Current();
    if (!display || display->paused) return;
    display->BeginWorld();
    // PlaceOf is called for its upload; the location is looked up again when the texture is drawn.
    for (const auto& texture : toPreload_) display->Pages().PlaceOf(*texture);
    toPreload_.clear();
    for (const Camera* camera : cameras)
        if (camera->Running() && camera->target) DrawView(*camera, *display);
    const Object* main = world.FindWithTag("MainCamera");
    const Camera* camera = main ? main->Get<Camera>() : nullptr;
    if (!camera || !camera->Running()) return;
    // The flag is cleared here, after the early returns, so a frame without a running main camera
    // doesn't use up the warm-up. The scratch view is added before the main one, which draws from
    // it.
    const Texture* scratch = std::exchange(warmsUp_, false) ? &DrawIntoScratchTexture(*display) : nullptr;
    DrawView(*camera, *display);
    if (scratch) AddInvisibleQuad(eye_.Into().standing, display->Pages().PlaceOf(*scratch));
}

void WorldRenderer::DrawView(const Camera& camera, Display& display) {
    View& view = display.AddView(camera.target.get());
    view.background = camera.background;
    eye_.Open(camera, view, display.Pages(), lamps);

    seen_.clear();
    for (const Renderer* renderer : renderers)
        if (renderer->Running() && (!camera.only || IsBelow(renderer->Owner(), camera.only)) &&
            eye_.Sees(renderer->Extent()))
            seen_.push_back({renderer->Order(eye_), renderer});
    // The greatest order is drawn first. Renderers of equal order may come in any sequence,
    // because the sort isn't stable.
    std::sort(seen_.begin(), seen_.end(), [](const Seen& a, const Seen& b) { return a.order > b.order; });
    for (const Seen& seen : seen_) seen.renderer->Draw(eye_);

    if (!camera.only)
        for (const Lamp* lamp : lamps)
            if (lamp->Running()) lamp->Draw(eye_);
    if (!camera.effect) return;
    DrawTint(*camera.effect, view, display.Pages());
    DrawDarkness(*camera.effect, view, display.Pages());
}

} // namespace engine
