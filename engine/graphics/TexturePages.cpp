#include "engine/graphics/TexturePages.h"

#include <GLES3/gl3.h>

#include <glm/geometric.hpp>

#include <algorithm>
#include <climits>

// Assumptions: pictures are at most as large as a page, and most are small.
//
// Each picture gets a block of a page: its pixels and a border that repeats the outermost ones, so
// that smoothing never mixes in a neighbour. Below each page, its layer holds the page again at a half
// and at a quarter of its size, for pictures that are drawn small; blocks start and end at multiples of
// four pixels, so a block has whole pixels there too.
//
// These copies take the place of the GPU's mipmaps, which choose a size for every pixel: in a software
// renderer that choice costs a fifth of the frame. ChooseLevel chooses once for a whole quad.

namespace engine {

namespace {

constexpr int kPageSide = 2048;
constexpr glm::ivec2 kLayerSize(kPageSide, kPageSide + kPageSide / 2);
/// Where the page at its full, half and quarter size starts in its layer.
constexpr glm::ivec2 kLevelCorners[] = {{0, 0}, {0, kPageSide}, {kPageSide / 2, kPageSide}};
constexpr int kLevels = std::size(kLevelCorners);
/// Smoothing mixes two texels a side. With more than that for each pixel, some are skipped and edges flicker.
constexpr float kMostTexelsPerPixel = 1.9f;
constexpr int kBorder = 4;
/// Enough for a floor with its fights and all windows. Each takes 24 MB.
constexpr int kLayers = 7;
/// Allocating all layers at once would double the time to the first picture.
constexpr int kFirstLayers = 1;
/// Large pictures are copied in strips, which stay in the cache.
constexpr int kStripHeight = 64;

using Pixel = Texture::Pixel;

int RoundUp(int value) {
    return (value + 3) & ~3;
}
int BlockSide(int side) {
    return RoundUp(side + 2 * kBorder);
}

unsigned NextGeneration() {
    static unsigned last = 0;
    return ++last;
}

Pixel Average(Pixel a, Pixel b, Pixel c, Pixel d) {
    constexpr Pixel even = 0x00ff00ff, rounding = 0x00020002;
    const Pixel low = (a & even) + (b & even) + (c & even) + (d & even) + rounding;
    const Pixel high = (a >> 8 & even) + (b >> 8 & even) + (c >> 8 & even) + (d >> 8 & even) + rounding;
    return (low >> 2 & even) | (high >> 2 & even) << 8;
}

/// Halves a picture in place.
void Halve(std::vector<Pixel>& pixels, glm::ivec2 size) {
    Pixel* to = pixels.data();
    for (int y = 0; y < size.y; y += 2) {
        const Pixel* row = &pixels[static_cast<std::size_t>(y) * size.x];
        for (int x = 0; x < size.x; x += 2, row += 2) *to++ = Average(row[0], row[1], row[size.x], row[size.x + 1]);
    }
}

/// Copies a rectangle of the texture's block, border included. `corner` is relative to the block.
void ReadBlock(const Texture& texture, glm::ivec2 corner, glm::ivec2 size, std::vector<Pixel>& into) {
    into.resize(static_cast<std::size_t>(size.x) * size.y);
    const glm::ivec2 last = texture.Size() - 1;
    Pixel* to = into.data();
    for (int y = 0; y < size.y; ++y) {
        const int row = std::clamp(corner.y + y - kBorder, 0, last.y);
        const Pixel* from = &texture.Pixels()[static_cast<std::size_t>(row) * texture.Size().x];
        for (int x = 0; x < size.x; ++x) *to++ = from[std::clamp(corner.x + x - kBorder, 0, last.x)];
    }
}

unsigned MakeArray(glm::ivec2 size, int layerCount) {
    unsigned texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, size.x, size.y, layerCount);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

/// Returns how many texels of a page fall on one pixel along an edge, or 0 if the edge has no place on the screen.
float TexelsPerPixel(const Vertex& from, const Vertex& to, glm::vec2 viewSize) {
    if (from.position.w <= 0 || to.position.w <= 0) return 0;
    const glm::vec2 edge = glm::vec2(to.position) / to.position.w - glm::vec2(from.position) / from.position.w;
    const float pixels = glm::length(edge * viewSize / 2.0f);
    return pixels > 0 ? glm::length((to.texel - from.texel) * glm::vec2(kLayerSize)) / pixels : 0;
}

} // namespace

TexturePages::TexturePages()
    : white_({4, 4}, std::vector<Pixel>(16, 0xffffffff)), owner_(NextGeneration()),
      pages_(MakeArray(kLayerSize, kFirstLayers)), layers_(kFirstLayers) {
    Empty();
}

TexturePages::~TexturePages() {
    glDeleteTextures(1, &pages_);
    for (const Target& target : targets_) {
        glDeleteTextures(1, &target.texture);
        glDeleteRenderbuffers(1, &target.depth);
        glDeleteFramebuffers(1, &target.frame);
    }
}

void TexturePages::BeginFrame() {
    if (full_) Empty();
}

void TexturePages::MakeRoom() {
    if (layers_ < kLayers) GrowTo(kLayers);
    int free = 0;
    for (const Gap& gap : gaps_) free += gap.Area();
    if (free < kLayers * kPageSide * kPageSide / 3 * 2) full_ = true;
}

void TexturePages::Empty() {
    generation_ = NextGeneration();
    gaps_.clear();
    for (int layer = 0; layer < layers_; ++layer) gaps_.push_back({layer, {0, 0}, {kPageSide, kPageSide}});
    full_ = false;
}

TexturePlace TexturePages::PlaceOf(const Texture& texture) {
    Texture::Copy& copy = texture.copy_;
    if (!IsTarget(texture)) {
        if (copy.pages != generation_ && !FindRoom(texture)) return {};
        if (copy.missing.z > copy.missing.x) CopyMissing(texture);
        texture.ReleasePixels();
    }
    return {copy.source, static_cast<std::uint32_t>(copy.layer), copy.offset, copy.scale};
}

void TexturePages::ChooseLevel(std::span<Vertex, 4> quad, glm::vec2 viewSize) {
    float density = std::max(TexelsPerPixel(quad[0], quad[1], viewSize), TexelsPerPixel(quad[1], quad[2], viewSize));
    int level = 0;
    for (; density > kMostTexelsPerPixel && level + 1 < kLevels; density /= 2) ++level;
    if (level == 0) return;
    const glm::vec2 corner = glm::vec2(kLevelCorners[level]) / glm::vec2(kLayerSize);
    for (Vertex& vertex : quad) vertex.texel = corner + vertex.texel / float(1 << level);
}

/// Guillotine packing: takes the corner of the smallest gap that is large enough, and cuts the rest of it in two.
bool TexturePages::FindRoom(const Texture& texture) {
    const glm::ivec2 block(BlockSide(texture.Size().x), BlockSide(texture.Size().y));
    const auto cost = [&](const Gap& gap) {
        return gap.size.x >= block.x && gap.size.y >= block.y ? gap.Area() : INT_MAX;
    };
    const auto best = std::ranges::min_element(gaps_, {}, cost);
    if (best == gaps_.end() || cost(*best) == INT_MAX) {
        full_ = layers_ == kLayers;
        if (full_) return false;
        GrowTo(layers_ + 1);
        return FindRoom(texture);
    }
    const Gap gap = *best;
    gaps_.erase(best);

    // The cut that leaves the larger of the two pieces whole keeps room for large pictures.
    const glm::ivec2 rest = gap.size - block;
    const bool rightIsLarger = rest.x * gap.size.y > rest.y * gap.size.x;
    const Gap right{gap.layer, gap.corner + glm::ivec2(block.x, 0), {rest.x, rightIsLarger ? gap.size.y : block.y}};
    const Gap below{gap.layer, gap.corner + glm::ivec2(0, block.y), {rightIsLarger ? block.x : gap.size.x, rest.y}};
    for (const Gap& piece : {right, below})
        if (piece.Area() > 0) gaps_.push_back(piece);

    texture.copy_ = {generation_,
                     0,
                     gap.layer,
                     glm::vec2(gap.corner + kBorder) / glm::vec2(kLayerSize),
                     glm::vec2(texture.Size()) / glm::vec2(kLayerSize),
                     {0, 0, texture.Size().x, texture.Size().y}};
    return true;
}

/// Replaces the array texture by one with more layers. What is on the pages keeps its place.
void TexturePages::GrowTo(int layers) {
    const unsigned pages = MakeArray(kLayerSize, layers);
    int bound = 0;
    unsigned frame = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &bound);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    for (int layer = 0; layer < layers_; ++layer) {
        glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, pages_, 0, layer);
        glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, layer, 0, 0, kLayerSize.x, kLayerSize.y);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, bound);
    glDeleteFramebuffers(1, &frame);
    glDeleteTextures(1, &pages_);
    pages_ = pages;
    for (; layers_ < layers; ++layers_) gaps_.push_back({layers_, {0, 0}, {kPageSide, kPageSide}});
}

void TexturePages::CopyMissing(const Texture& texture) {
    Texture::Copy& copy = texture.copy_;
    const glm::ivec2 block(BlockSide(texture.Size().x), BlockSide(texture.Size().y));
    // The range to upload: the changed pixels, and the border where they touch it.
    glm::ivec2 corner, end;
    for (int side = 0; side < 2; ++side) {
        corner[side] = copy.missing[side] == 0 ? 0 : (copy.missing[side] + kBorder) & ~3;
        end[side] =
            copy.missing[side + 2] == texture.Size()[side] ? block[side] : RoundUp(copy.missing[side + 2] + kBorder);
    }
    copy.missing = glm::ivec4(0);

    const glm::ivec2 place = glm::ivec2(copy.offset * glm::vec2(kLayerSize) + 0.5f) - kBorder;
    glBindTexture(GL_TEXTURE_2D_ARRAY, pages_);
    for (int top = corner.y; top < end.y; top += kStripHeight) {
        const glm::ivec2 from(corner.x, top);
        glm::ivec2 size(end.x - corner.x, std::min(end.y - top, kStripHeight)), at = place + from;
        ReadBlock(texture, from, size, scratch_);
        for (int level = 0; level < kLevels; ++level) {
            const glm::ivec2 to = kLevelCorners[level] + at;
            glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, to.x, to.y, copy.layer, size.x, size.y, 1, GL_RGBA,
                            GL_UNSIGNED_BYTE, scratch_.data());
            if (level + 1 == kLevels) break;
            Halve(scratch_, size);
            size /= 2;
            at /= 2;
        }
    }
}

void TexturePages::Bind(int source) const {
    glBindTexture(GL_TEXTURE_2D_ARRAY, source == kSource ? pages_ : targets_[source - 1].texture);
}

void TexturePages::DrawInto(const Texture& texture) const {
    glBindFramebuffer(GL_FRAMEBUFFER, targets_[texture.copy_.source - 1].frame);
}

bool TexturePages::IsTarget(const Texture& texture) const {
    return texture.copy_.source > 0 && texture.copy_.pages == owner_;
}

void TexturePages::MakeTarget(const Texture& texture) {
    if (IsTarget(texture)) return;
    const glm::ivec2 size = texture.Size();
    Target target;
    target.texture = MakeArray(size, 1);
    glGenRenderbuffers(1, &target.depth);
    glBindRenderbuffer(GL_RENDERBUFFER, target.depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.x, size.y);
    glGenFramebuffers(1, &target.frame);
    glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
    glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, target.texture, 0, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, target.depth);
    targets_.push_back(target);
    // OpenGL stores a render target bottom up, so its texture coordinates are flipped.
    texture.copy_ = {owner_, static_cast<int>(targets_.size()), 0, {0, 1}, {1, -1}, glm::ivec4(0)};
}

} // namespace engine
