/*
 * Holds a picture's pixels, decodes them from PNG and answers questions about their colours. A
 * picture loaded on demand starts with its size and compressed bytes; the first call that needs
 * pixels decodes them. ReleasePixels drops them again, so a span from Pixels must not be kept
 * beyond that. Opacity and block colours are cached when first asked for, and Write keeps them and
 * the region still to be uploaded in step with the pixels.
 */
#include "engine/graphics/Texture.h"

#include "engine/base/Log.h"

#include <SDL_image.h>

#include <glm/common.hpp>

#include <algorithm>

namespace engine {

namespace {

using Pixel = Texture::Pixel;

Pixel Multiply(const std::uint8_t* rgba) {
    const unsigned alpha = rgba[3];
    // Fast paths: nearly all pixels of a drawing are fully transparent or fully opaque.
    if (alpha == 0) return 0;
    if (alpha == 255) return rgba[0] | rgba[1] << 8 | rgba[2] << 16 | alpha << 24;
    // Adding 127 rounds to the nearest value: 3 at opacity 128 gives 511 / 255 = 2, where plain
    // division would give 1.
    const auto times = [alpha](unsigned value) { return (value * alpha + 127) / 255; };
    return times(rgba[0]) | times(rgba[1]) << 8 | times(rgba[2]) << 16 | alpha << 24;
}

bool IsOpaque(Pixel pixel) {
    return pixel >> 24 == 255;
}

constexpr int kBlockSide = 4;

// Rounds up, so that a partial block at the right or bottom edge counts: 10 pixels make 3 blocks.
glm::ivec2 BlocksOf(glm::ivec2 size) {
    return (size + kBlockSide - 1) / kBlockSide;
}

/// Sets the colour of each block that has pixels from `from` up to `to`. A block of several colours counts as
/// transparent.
void ScanBlocks(std::span<const Pixel> pixels, glm::ivec2 size, glm::ivec2 from, glm::ivec2 to,
                std::span<Pixel> colors) {
    const int blocksInRow = BlocksOf(size).x;
    // Widens the range to whole blocks, because a block's colour is rebuilt from its first pixel.
    // A change to columns 5 to 6 rescans columns 4 to 7.
    const glm::ivec2 first = from / kBlockSide * kBlockSide, end = glm::min(BlocksOf(to) * kBlockSide, size);
    for (int y = first.y; y < end.y; ++y)
        for (int x = first.x; x < end.x; ++x) {
            const Pixel pixel = pixels[y * size.x + x];
            Pixel& color = colors[y / kBlockSide * blocksInRow + x / kBlockSide];
            const bool isFirstOfBlock = x % kBlockSide == 0 && y % kBlockSide == 0;
            // Once two pixels differ, the block stays 0: a later pixel either is 0 itself or
            // differs from it.
            color = isFirstOfBlock || color == pixel ? pixel : 0;
        }
}

/// Returns the size in a PNG's header, or nothing if there is no such header or the picture is too large.
std::optional<glm::ivec2> SizeOfPng(std::string_view bytes) {
    constexpr std::string_view signature("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
    if (bytes.size() < signature.size() + 8 || !bytes.starts_with(signature)) return std::nullopt;
    std::uint32_t sides[2] = {};
    // The sides are stored high byte first: 0, 0, 1, 44 gives 300. The cast keeps bytes above 127
    // from turning negative.
    for (std::size_t i = 0; i < 8; ++i) sides[i / 4] = sides[i / 4] << 8 | std::uint8_t(bytes[signature.size() + i]);
    // Compared while still unsigned, so a huge side is rejected and can't become a negative int.
    const auto fits = [](std::uint32_t side) { return side >= 1 && side <= Texture::kMaxSide; };
    return std::ranges::all_of(sides, fits) ? std::optional(glm::ivec2(sides[0], sides[1])) : std::nullopt;
}

/// Returns no pixels if the bytes are broken.
std::vector<Pixel> DecodePng(std::string_view bytes) {
    SDL_RWops* reader = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (!reader) return {};
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(IMG_LoadPNG_RW(reader), SDL_FreeSurface);
    // The loader leaves the reader open, and the surface has its own pixels, so it is closed here
    // whether or not decoding worked.
    SDL_RWclose(reader);
    if (picture && picture->format->format != SDL_PIXELFORMAT_RGBA32)
        picture.reset(SDL_ConvertSurfaceFormat(picture.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!picture) return {};

    std::vector<Pixel> pixels(static_cast<std::size_t>(picture->w) * picture->h);
    Pixel* to = pixels.data();
    for (int y = 0; y < picture->h; ++y) {
        // Rows are found by the pitch, since a surface may pad them beyond width times 4 bytes.
        const std::uint8_t* from = static_cast<const std::uint8_t*>(picture->pixels) + y * picture->pitch;
        for (int x = 0; x < picture->w; ++x, from += 4) *to++ = Multiply(from);
    }
    return pixels;
}

} // namespace

Texture::Texture(glm::ivec2 size)
    : Texture(size, std::vector<Pixel>(static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y))) {}

Texture::Texture(glm::ivec2 size, std::vector<Pixel> pixels) : size_(size), pixels_(std::move(pixels)) {
    copy_.missing = {0, 0, size.x, size.y};
}

std::shared_ptr<Texture> Texture::FromPng(std::string_view bytes) {
    const auto size = SizeOfPng(bytes);
    std::vector<Pixel> pixels = size ? DecodePng(bytes) : std::vector<Pixel>();
    return pixels.empty() ? nullptr : std::make_shared<Texture>(*size, std::move(pixels));
}

std::shared_ptr<const Texture> Texture::FromPngOnDemand(std::string bytes) {
    constexpr std::string_view lastChunk = "IEND\xae\x42\x60\x82";
    const auto size = SizeOfPng(bytes);
    // A file that was cut short lacks the final chunk, so this finds it without decoding.
    if (!size || !bytes.ends_with(lastChunk)) return nullptr;
    const auto texture = std::make_shared<Texture>(*size, std::vector<Pixel>());
    texture->png_ = std::move(bytes);
    return texture;
}

std::span<const Pixel> Texture::Pixels() const {
    if (!pixels_.empty() || png_.empty()) return pixels_;
    pixels_ = DecodePng(png_);
    if (pixels_.empty()) Log::Error("A picture of the package is broken; install the game again");
    // After a failed decode this fills the picture with transparent pixels. They are no longer
    // empty, so the error isn't logged again on the next call.
    pixels_.resize(static_cast<std::size_t>(size_.x) * size_.y);
    return pixels_;
}

bool Texture::Opaque() const {
    if (!opaque_) opaque_ = std::ranges::all_of(Pixels(), IsOpaque);
    return *opaque_;
}

std::optional<Pixel> Texture::SolidColorIn(const glm::vec4& region) const {
    const glm::ivec2 blocks = BlocksOf(size_);
    if (blockColors_.empty()) {
        blockColors_.resize(static_cast<std::size_t>(blocks.x) * blocks.y);
        ScanBlocks(Pixels(), size_, {0, 0}, size_, blockColors_);
    }
    // The corners may come in either order, as in a mirrored region; min and max sort them below.
    const glm::vec2 a = glm::vec2(region.x, region.y) * glm::vec2(size_),
                    b = glm::vec2(region.z, region.w) * glm::vec2(size_);
    const glm::ivec2 first = glm::clamp(glm::ivec2(glm::min(a, b)) / kBlockSide, glm::ivec2(0), blocks - 1);
    // An edge at 1 lies one past the last block: in a texture 16 pixels wide, 16 / 4 = 4 is
    // clamped to 3.
    const glm::ivec2 last = glm::clamp(glm::ivec2(glm::max(a, b)) / kBlockSide, glm::ivec2(0), blocks - 1);
    const Pixel color = blockColors_[first.y * blocks.x + first.x];
    // Rejects mixed blocks, which are stored as 0, along with translucent ones.
    if (!IsOpaque(color)) return std::nullopt;
    for (int y = first.y; y <= last.y; ++y)
        for (int x = first.x; x <= last.x; ++x)
            if (blockColors_[y * blocks.x + x] != color) return std::nullopt;
    return color;
}

void Texture::ReleasePixels() const {
    if (png_.empty() || pixels_.empty()) return;
    // Caches the answer while the pixels are still there; asking later would decode the picture
    // again.
    Opaque();
    pixels_ = std::vector<Pixel>();
}

void Texture::Write(glm::ivec2 corner, glm::ivec2 size, std::span<const Pixel> pixels) {
    const glm::ivec2 from = glm::max(corner, glm::ivec2(0)), to = glm::min(corner + size, size_);
    if (from.x >= to.x || from.y >= to.y) return;
    for (int y = from.y; y < to.y; ++y) {
        // Skips the source pixels that were clipped off: with a corner at x = -2, each row is read
        // from its third pixel.
        const auto row = pixels.subspan(static_cast<std::size_t>(y - corner.y) * size.x + (from.x - corner.x));
        std::copy_n(row.begin(), to.x - from.x, pixels_.begin() + static_cast<std::ptrdiff_t>(y) * size_.x + from.x);
    }
    opaque_.reset();
    // A glyph sheet is written to for every new letter, too often to scan all of it again.
    if (!blockColors_.empty()) ScanBlocks(pixels_, size_, from, to, blockColors_);

    glm::ivec4& missing = copy_.missing;
    // An empty region is replaced, not joined, or the union would always reach back to the corner
    // at 0, 0.
    if (missing.z <= missing.x) missing = {from, to};
    // Keeps one bounding box, so two small writes in opposite corners upload everything between
    // them.
    missing = {std::min(missing.x, from.x), std::min(missing.y, from.y), std::max(missing.z, to.x),
               std::max(missing.w, to.y)};
}

std::shared_ptr<const Texture> ResourceKind<Texture>::Read(std::string_view, std::string bytes) {
    return Texture::FromPngOnDemand(std::move(bytes));
}

} // namespace engine
