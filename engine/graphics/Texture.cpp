#include "engine/graphics/Texture.h"

#include <SDL_image.h>

#include <glm/common.hpp>

#include <algorithm>

namespace engine {

namespace {

using Pixel = Texture::Pixel;

Pixel Multiply(const std::uint8_t* rgba) {
    const unsigned alpha = rgba[3];
    const auto times = [alpha](unsigned value) { return (value * alpha + 127) / 255; };
    return times(rgba[0]) | times(rgba[1]) << 8 | times(rgba[2]) << 16 | alpha << 24;
}

bool AllOpaque(std::span<const Pixel> pixels) {
    return std::all_of(pixels.begin(), pixels.end(), [](Pixel pixel) { return pixel >> 24 == 255; });
}

std::shared_ptr<Pixel> Keep(std::vector<Pixel> pixels) {
    const auto kept = std::make_shared<std::vector<Pixel>>(std::move(pixels));
    return {kept, kept->data()};
}

} // namespace

Texture::Texture(glm::ivec2 size)
    : Texture(size, std::vector<Pixel>(static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y))) {}

Texture::Texture(glm::ivec2 size, std::vector<Pixel> pixels) : Texture(size, Keep(std::move(pixels))) {}

Texture::Texture(glm::ivec2 size, std::shared_ptr<Pixel> pixels)
    : size_(size), memory_(std::move(pixels)),
      pixels_(memory_.get(), static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y)),
      opaque_(AllOpaque(pixels_)) {
    copy_.missing = {0, 0, size.x, size.y};
}

std::shared_ptr<Texture> Texture::FromPng(std::string_view bytes) {
    SDL_RWops* reader = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (!reader) return nullptr;
    std::shared_ptr<SDL_Surface> picture(IMG_LoadPNG_RW(reader), SDL_FreeSurface);
    SDL_RWclose(reader);
    if (!picture || picture->w > maxSide || picture->h > maxSide) return nullptr;
    if (picture->format->format != SDL_PIXELFORMAT_RGBA32)
        picture.reset(SDL_ConvertSurfaceFormat(picture.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!picture) return nullptr;

    // In place: large pictures take long enough.
    auto* const pixels = static_cast<Pixel*>(picture->pixels);
    Pixel* to = pixels;
    for (int y = 0; y < picture->h; ++y) {
        const std::uint8_t* from = static_cast<const std::uint8_t*>(picture->pixels) + y * picture->pitch;
        for (int x = 0; x < picture->w; ++x, from += 4) *to++ = Multiply(from);
    }
    return std::shared_ptr<Texture>(
        new Texture(glm::ivec2(picture->w, picture->h), std::shared_ptr<Pixel>(picture, pixels)));
}

void Texture::Write(glm::ivec2 corner, glm::ivec2 size, std::span<const Pixel> pixels) {
    const glm::ivec2 from = glm::max(corner, glm::ivec2(0)), to = glm::min(corner + size, size_);
    if (from.x >= to.x || from.y >= to.y) return;
    for (int y = from.y; y < to.y; ++y) {
        const auto row = pixels.subspan(static_cast<std::size_t>(y - corner.y) * size.x + (from.x - corner.x));
        std::copy_n(row.begin(), to.x - from.x, pixels_.begin() + static_cast<std::ptrdiff_t>(y) * size_.x + from.x);
    }
    opaque_ = opaque_ && AllOpaque(pixels);

    glm::ivec4& missing = copy_.missing;
    if (missing.z <= missing.x) missing = {from, to};
    missing = {std::min(missing.x, from.x), std::min(missing.y, from.y), std::max(missing.z, to.x),
               std::max(missing.w, to.y)};
}

std::shared_ptr<const Texture> ResourceKind<Texture>::Read(std::string_view, std::string_view bytes) {
    return Texture::FromPng(bytes);
}

} // namespace engine
