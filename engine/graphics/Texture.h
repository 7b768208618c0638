#pragma once

#include "engine/resources/Resources.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

// A texture is a picture in memory. Its size and pixels are there without a display; a copy goes to
// the graphics processor when the texture is first drawn, and again where its pixels have changed.
//
// A camera can draw into a texture: from then on the texture shows what the camera sees.

namespace engine {

class Texture {
public:
    /// No side may be longer.
    static constexpr int maxSide = 2040;

    /// A pixel is four bytes, red first, with the colours already multiplied by the opacity.
    using Pixel = std::uint32_t;

    explicit Texture(glm::ivec2 size);
    Texture(glm::ivec2 size, std::vector<Pixel> pixels);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    /// From the bytes of a PNG; none when they are no picture or one that is too large.
    static std::shared_ptr<Texture> FromPng(std::string_view bytes);

    glm::ivec2 Size() const { return size_; }
    /// Row by row from the top.
    std::span<const Pixel> Pixels() const { return pixels_; }
    /// Nothing shows through it.
    bool Opaque() const { return opaque_; }

    /// Replaces the pixels of a rectangle, given by its upper left corner and its size.
    void Write(glm::ivec2 corner, glm::ivec2 size, std::span<const Pixel> pixels);

private:
    friend class TexturePages;

    Texture(glm::ivec2 size, std::shared_ptr<Pixel> pixels);

    /// Where the copy stands that is drawn, and which part of the picture it still lacks.
    struct Copy {
        unsigned pages = 0;
        int source = 0;
        int layer = 0;
        glm::vec2 offset{0};
        glm::vec2 scale{0};
        glm::ivec4 missing{0};
    };

    glm::ivec2 size_;
    /// Keeps the memory of the pixels, whoever made it.
    std::shared_ptr<Pixel> memory_;
    std::span<Pixel> pixels_;
    bool opaque_ = false;
    mutable Copy copy_;
};

template <> struct ResourceKind<Texture> {
    static constexpr std::string_view extension = ".png";
    static std::shared_ptr<const Texture> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
