#pragma once

#include "engine/resources/Resources.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// A texture is a picture in memory. Its size and pixels are there without a display; a copy goes to the GPU when the
// texture is first drawn, and again where its pixels have changed.
//
// A texture of the package stays compressed. It is decoded when its pixels are first needed, and gives them up again
// once the GPU has its copy. So loading one costs almost nothing, in time or in memory.
//
// A camera can draw into a texture: from then on the texture shows what the camera sees.

namespace engine {

class Texture {
public:
    /// The largest width or height, in pixels.
    static constexpr int kMaxSide = 2040;

    /// A pixel is four bytes, red first, with the colours already multiplied by the opacity.
    using Pixel = std::uint32_t;

    explicit Texture(glm::ivec2 size);
    Texture(glm::ivec2 size, std::vector<Pixel> pixels);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    /// Decodes a PNG at once. Returns null if the bytes are no picture, or one that is too large.
    static std::shared_ptr<Texture> FromPng(std::string_view bytes);
    /// Reads only the size, and keeps the bytes for later. Pixels that prove broken then are logged and transparent.
    static std::shared_ptr<const Texture> FromPngOnDemand(std::string bytes);

    glm::ivec2 Size() const { return size_; }
    /// Returns the pixels row by row from the top.
    std::span<const Pixel> Pixels() const;
    /// Returns whether every pixel is opaque.
    bool Opaque() const;
    /// Returns the one opaque colour of a region (left, top, right, bottom, from 0 to 1), or nothing if it has none.
    /// It looks at whole blocks of 4 x 4 pixels, so another colour just outside the region counts too.
    std::optional<Pixel> SolidColorIn(const glm::vec4& region) const;

    /// Replaces the pixels of a rectangle, given by its upper left corner and its size.
    void Write(glm::ivec2 corner, glm::ivec2 size, std::span<const Pixel> pixels);

private:
    friend class TexturePages;

    /// Frees the pixels if they can be decoded again.
    void ReleasePixels() const;

    /// The location of the GPU's copy, and the region that still has to be uploaded.
    struct Copy {
        unsigned pages = 0;
        int source = 0;
        int layer = 0;
        glm::vec2 offset{0};
        glm::vec2 scale{0};
        glm::ivec4 missing{0};
    };

    glm::ivec2 size_;
    /// Empty unless the pixels are decoded on demand.
    std::string png_;
    mutable std::vector<Pixel> pixels_;
    mutable std::optional<bool> opaque_;
    /// Empty until SolidColorIn needs it.
    mutable std::vector<Pixel> blockColors_;
    mutable Copy copy_;
};

template <> struct ResourceKind<Texture> {
    static constexpr std::string_view kExtension = ".png";
    static std::shared_ptr<const Texture> Read(std::string_view path, std::string bytes);
};

} // namespace engine
