/*
 * Turns a rig's pose into lit, upright quads in the view's standing list. Draw sets the waving
 * first, has Lighting work out one light for the whole figure, and DrawSlots then adds a quad for
 * each slot with a visible picture. The pictures found are kept per slot in pictures_, which
 * DrawSlots must size before it calls PictureOf.
 */
#include "engine/graphics/FigureRenderer.h"

#include "engine/graphics/RenderView.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TexturePages.h"
#include "engine/motion/RigPlayer.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// The least light that a figure gets, so that it stays visible in dark rooms.
constexpr float kMinLight = 0.55f;

constexpr Color kEliteGlow{0.20f, 0.04f, 0.16f, 0};

glm::vec3 Rgb(const Color& color) {
    return {color.r, color.g, color.b};
}

/// Returns the corners of a slot's attachment in clip space, at the depth of the figure's feet.
std::array<glm::vec4, 4> ProjectSlot(const RenderView& eye, const glm::mat4& toWorld, const RigPose& pose,
                                     const RigPose::Slot& slot) {
    // The flip comes before toWorld, so the figure mirrors about its own origin.
    const float mirror = pose.FlipX ? -1.0f : 1.0f, feet = toWorld[3].z;
    std::array<glm::vec4, 4> corners;
    for (int i = 0; const glm::vec2& corner : pose.Corners(slot)) {
        const glm::vec3 point(toWorld * glm::vec4(corner.x * mirror, corner.y, 0, 1));
        corners[i++] = eye.AsUpright(eye.Project(point), point, feet);
    }
    return corners;
}

void AddLitSprite(RenderView& eye, const Sprite& sprite, const std::array<glm::vec4, 4>& corners, const Color& tint,
                  const Light& light) {
    // A picture is uploaded even while it is off the screen, so that it causes no hitch when it comes into view.
    const TexturePlace picture = eye.Pages().PlaceOf(*sprite.texture);
    if (RenderView::Misses({corners[0], corners[1], corners[2], corners[3]})) return;

    // Alpha is premultiplied here: a tint with red 1 and alpha 0.5 at brightness 1 packs a red of
    // 0.5.
    const glm::vec3 bright = Rgb(tint) * light.brightness * tint.a;
    const std::uint32_t color = Color{bright.r, bright.g, bright.b, tint.a}.Packed();
    // The glow's alpha of 0 leaves the highest byte free for the layer.
    const std::uint32_t glow = Color{light.warmth.r, light.warmth.g, light.warmth.b, 0}.Packed() | picture.layer << 24;
    const auto texels = TexelsOf(sprite.region);
    Vertex* vertices = eye.Into().standing.AddQuad(picture.source);
    for (int i = 0; i < 4; ++i) vertices[i] = {corners[i], picture.At(texels[i]), color, glow};
}

} // namespace

void FigureRenderer::OnFrame(float seconds) {
    // Wrapping keeps the float fine enough for a frame's small step: 999.5 plus 1 becomes 0.5.
    time_ = std::fmod(time_ + seconds, 1000.0f);
}

RigPlayer* FigureRenderer::Player() const {
    return Owner()->Get<RigPlayer>();
}

// The larger scale counts without its sign, so a mirrored figure keeps a positive size. Scales of
// 1 and -1.5 give a size of 3, centred 1.5 above the feet.
Ball FigureRenderer::Extent() const {
    const Transform& place = Owner()->Place();
    const float size = 2 * std::max(std::abs(place.Scale().x), std::abs(place.Scale().y));
    return {place.Position() + glm::vec3(0, size / 2, 0), size};
}

float FigureRenderer::Order(const RenderView& eye) const {
    return Owner()->Place().Position().z - eye.Position().z;
}

const Sprite* FigureRenderer::PictureOf(std::size_t slot, const Attachment& attachment,
                                        const std::string& atlas) const {
    if (attachment.region) return attachment.region.get();
    Picture& picture = pictures_[slot];
    // The attachment's address is the key. A name that the atlas lacks is kept as null, so it
    // isn't searched for again until the slot shows another attachment.
    if (picture.attachment != &attachment) {
        if (!atlas_) atlas_ = Resources::Load<Atlas>(atlas);
        picture = {&attachment, atlas_ ? atlas_->Find(attachment.name) : nullptr};
    }
    return picture.sprite.get();
}

Color FigureRenderer::Glow() const {
    const Color glow = material.GetColor("_Black", {0, 0, 0, 0});
    if (material.GetFloat("_IsEliteMonster") == 0) return glow;
    return {glow.r + kEliteGlow.r, glow.g + kEliteGlow.g, glow.b + kEliteGlow.b, 0};
}

void FigureRenderer::BeginWaving(RenderView& eye) const {
    const auto blend = material.floats.find("_Blend");
    // At a blend of 1 the figure's own share is everything, so a second texture would not show.
    if (blend == material.floats.end() || blend->second >= 1) return;
    const auto picture = material.GetTexture("_WavingTex");
    if (!picture) return;
    const glm::vec2 speed(material.GetFloat("_SpeedX"), material.GetFloat("_SpeedY"));
    eye.Into().standing.SetWaving({eye.Pages().PlaceOf(*picture), material.GetColor("_SecondColor"), blend->second,
                                   -speed * time_, material.GetFloat("_Scale")});
}

/// The whole figure gets the light that falls one unit above its feet.
Light FigureRenderer::Lighting(RenderView& eye) const {
    eye.LightUp(Extent());
    const Light light = eye.LightAt(Owner()->Place().Position() + glm::vec3(0, 1, 0));
    // The mix lifts darkness and softens glare: a brightness of 0 becomes 0.55, 0.5 becomes 0.775,
    // 1 stays, and 2 falls to 1.45.
    return {glm::mix(light.brightness, glm::vec3(1), kMinLight), Rgb(Glow()) + light.warmth * 0.3f};
}

void FigureRenderer::DrawSlots(RenderView& eye, const RigPose& pose, const Light& light) const {
    const glm::mat4& toWorld = Owner()->Place().ToWorld();
    pictures_.resize(pose.slots.size());
    for (std::size_t i = 0; i < pose.slots.size(); ++i) {
        const RigPose::Slot& slot = pose.slots[i];
        if (!slot.attachment) continue;
        const Sprite* sprite = PictureOf(i, *slot.attachment, pose.GetRig()->atlas);
        const Color tint = slot.color * slot.attachment->color * color;
        if (!sprite || !sprite->texture || tint.a <= 0) continue;
        const Light slotLight{light.brightness, Rgb(slot.dark) + light.warmth};
        AddLitSprite(eye, *sprite, ProjectSlot(eye, toWorld, pose, slot), tint, slotLight);
    }
}

void FigureRenderer::Draw(RenderView& eye) const {
    RigPlayer* player = Player();
    // DrawSlots reads the atlas path through the rig, so a pose without one must stop here.
    if (!player || !player->Pose().GetRig()) return;
    BeginWaving(eye);
    DrawSlots(eye, player->Pose(), Lighting(eye));
    // Other things share this list, and their quads would wave too if this stayed set.
    eye.Into().standing.ClearWaving();
}

} // namespace engine
