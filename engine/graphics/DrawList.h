#pragma once

#include "engine/base/Color.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <span>
#include <vector>

// A draw list gathers textured quads for the graphics processor. World and interface use the same
// vertices and the same shader, so that whatever follows one another with the same textures goes out
// in one call. A list that is cleared keeps its memory.

namespace engine {

class Texture;

/// Shown is the texture times the color, and the glow lights up what is dark in that. Texture and color
/// are already multiplied by their opacity, so a color without opacity adds its light to what is behind.
struct Vertex {
    /// In clip space.
    glm::vec4 position;
    glm::vec2 texel;
    std::uint32_t color;
    /// Three bytes of light, and the layer of the texture.
    std::uint32_t glow;
};

/// Where the graphics processor finds a texture: a point of the picture, each coordinate from 0 to 1
/// and counted from the upper left corner, is at offset + point * scale of a layer of a source.
struct TexturePlace {
    int source = 0;
    std::uint32_t layer = 0;
    glm::vec2 offset{0};
    glm::vec2 scale{0};

    glm::vec2 At(glm::vec2 point) const { return offset + point * scale; }
};

/// A second picture that moves over a figure: its colours are mixed in where the figure is solid.
struct Waving {
    TexturePlace place;
    Color color;
    /// How much of the figure itself is left.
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

    /// Room for four vertices, in the order bottom left, top left, top right, bottom right.
    Vertex* AddQuad(int source);

    /// From here on only what is inside shows: left, bottom, right, top in pixels of the target.
    void SetClip(const glm::ivec4& pixels);
    void ClearClip() { clip_ = none; }

    void SetWaving(const Waving& waving);
    void ClearWaving() { waving_ = none; }

    static constexpr int none = -1;

    std::span<const Vertex> Vertices() const { return vertices_; }
    std::span<const Batch> Batches() const { return batches_; }
    const glm::ivec4& Clip(int index) const { return clips_[index]; }
    const Waving& WavingOf(int index) const { return wavings_[index]; }

private:
    std::vector<Vertex> vertices_;
    std::vector<Batch> batches_;
    std::vector<glm::ivec4> clips_;
    std::vector<Waving> wavings_;
    int clip_ = none;
    int waving_ = none;
};

/// The lists of one camera's picture, in the order in which they are drawn.
struct View {
    /// Nearest first: hides what is behind.
    DrawList solids;
    /// Floor plates, then flat marks and shadows.
    DrawList ground;
    /// The ink lines of solid things; they hide what is behind, too.
    DrawList lines;
    /// All that stands and has soft edges, farthest first.
    DrawList standing;
    /// Over all of it: what is there is multiplied by the tint, and this is added.
    DrawList tinted;
    Color tint;
    /// Darkness, over that.
    DrawList effects;

    Color background;
    /// None for the screen.
    const Texture* target = nullptr;

    void Clear();
};

} // namespace engine
