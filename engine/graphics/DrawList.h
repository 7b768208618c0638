#pragma once

#include "engine/base/Color.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <array>
#include <cstdint>
#include <span>
#include <vector>

// A draw list batches textured quads for the GPU. World and interface use the same vertices and the same shader, so
// consecutive quads with the same textures need one draw call. A cleared list keeps its memory.

namespace engine {

class Texture;

/// A pixel is the texture times the color, and the glow brightens its dark parts. Alpha is premultiplied, so a color
/// with an alpha of 0 is additive.
struct Vertex {
    /// In clip space.
    glm::vec4 position;
    glm::vec2 texel;
    std::uint32_t color;
    /// The glow's red, green and blue; the highest byte is the layer of the texture.
    std::uint32_t glow;
};

/// A texture's location on the GPU: the texture coordinate `point` (0 to 1, from the upper left corner) maps to offset
/// + point * scale in one layer of a source.
struct TexturePlace {
    int source = 0;
    std::uint32_t layer = 0;
    glm::vec2 offset{0};
    glm::vec2 scale{0};

    glm::vec2 At(glm::vec2 point) const { return offset + point * scale; }
};

/// Returns the corners of a texture's region (left, top, right, bottom) in the order of a quad's vertices.
inline std::array<glm::vec2, 4> TexelsOf(const glm::vec4& region) {
    return {{{region.x, region.w}, {region.x, region.y}, {region.z, region.y}, {region.z, region.w}}};
}

/// A second texture that scrolls over a figure and is blended in where the figure is opaque.
struct Waving {
    TexturePlace place;
    Color color;
    /// The figure's own share of the blend.
    float blend = 1;
    glm::vec2 shift{0};
    /// How often the picture repeats over the height of the screen.
    float repeat = 10;
};

class DrawList {
public:
    struct Batch {
        int source;
        int clip;
        int waving;
        int first;
        int count;
    };

    void Clear();
    bool Empty() const { return vertices_.empty(); }

    /// Returns four vertices to fill, in the order bottom left, top left, top right, bottom right.
    Vertex* AddQuad(int source);

    /// Clips the following quads to left, bottom, right, top, in pixels of the target.
    void SetClip(const glm::ivec4& pixels);
    void ClearClip() { clip_ = kNone; }

    void SetWaving(const Waving& waving);
    void ClearWaving() { waving_ = kNone; }

    static constexpr int kNone = -1;

    std::span<const Vertex> Vertices() const { return vertices_; }
    std::span<const Batch> Batches() const { return batches_; }
    const glm::ivec4& Clip(int index) const { return clips_[index]; }
    const Waving& WavingOf(int index) const { return wavings_[index]; }

private:
    std::vector<Vertex> vertices_;
    std::vector<Batch> batches_;
    std::vector<glm::ivec4> clips_;
    std::vector<Waving> wavings_;
    int clip_ = kNone;
    int waving_ = kNone;
};

/// The lists of one camera's picture, in the order in which they are drawn.
struct View {
    /// Opaque geometry, farthest first. It writes depth.
    DrawList solids;
    /// Floor plates, then flat marks and shadows.
    DrawList ground;
    /// The outlines of opaque geometry. They write depth too.
    DrawList lines;
    /// Upright things with transparency, farthest first.
    DrawList standing;
    /// The full-screen pass that multiplies by the tint and adds these colours.
    DrawList tinted;
    Color tint;
    /// Darkening effects, drawn last.
    DrawList effects;

    Color background;
    /// Null for the screen.
    const Texture* target = nullptr;

    void Clear();
};

} // namespace engine
