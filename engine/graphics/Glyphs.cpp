#include "engine/graphics/Glyphs.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int sheetSide = 1016;

std::uint64_t Key(char32_t character, int size, int outline, bool bold) {
    return std::uint64_t(character) << 32 | std::uint64_t(bold) << 24 | std::uint64_t(size) << 8 |
           std::uint64_t(outline);
}

/// How much wider the strokes of bold glyphs are on each side, as a part of the size.
constexpr float boldness = 0.015f;

/// How opaque each pixel of a glyph is, row by row from the top.
struct Shape {
    glm::ivec2 size;
    std::vector<float> pixels;

    explicit Shape(glm::ivec2 extent) : size(extent), pixels(static_cast<std::size_t>(extent.x) * extent.y) {}

    float At(glm::ivec2 at) const {
        const bool inside = at.x >= 0 && at.y >= 0 && at.x < size.x && at.y < size.y;
        return inside ? pixels[static_cast<std::size_t>(at.y) * size.x + at.x] : 0;
    }

    /// The strokes become wider by a part of a pixel on both sides, and the shape by a whole one.
    Shape Wider(glm::ivec2 along, float part) const {
        Shape wider(size + 2 * along);
        std::size_t next = 0;
        for (int y = 0; y < wider.size.y; ++y)
            for (int x = 0; x < wider.size.x; ++x) {
                const glm::ivec2 at = glm::ivec2(x, y) - along;
                wider.pixels[next++] = std::min(At(at) + part * (At(at - along) + At(at + along)), 1.0f);
            }
        return wider;
    }
};

} // namespace

std::unique_ptr<Glyphs> Glyphs::Open(std::string_view bytes) {
    if (!TTF_WasInit() && TTF_Init() != 0) return nullptr;
    std::unique_ptr<Glyphs> glyphs(new Glyphs);
    glyphs->bytes_ = bytes;
    SDL_RWops* reader = SDL_RWFromConstMem(glyphs->bytes_.data(), static_cast<int>(glyphs->bytes_.size()));
    if (reader) glyphs->font_ = TTF_OpenFontRW(reader, 1, 20);
    if (!glyphs->font_) return nullptr;
    TTF_SetFontHinting(glyphs->font_, TTF_HINTING_LIGHT);
    return glyphs;
}

Glyphs::~Glyphs() {
    if (font_) TTF_CloseFont(font_);
}

void Glyphs::Select(int size, int outline) {
    if (size != size_) TTF_SetFontSize(font_, size);
    if (outline != outline_) TTF_SetFontOutline(font_, outline);
    size_ = size;
    outline_ = outline;
}

float Glyphs::Advance(char32_t character, int size) {
    const auto [entry, isNew] = advances_.try_emplace(Key(character, size, 0, false));
    if (isNew) {
        Select(size, 0);
        int advance = 0;
        TTF_GlyphMetrics32(font_, character, nullptr, nullptr, nullptr, nullptr, &advance);
        entry->second = static_cast<float>(advance);
    }
    return entry->second;
}

const Glyphs::Glyph& Glyphs::Find(char32_t character, int size, int outline, bool bold) {
    const auto [entry, isNew] = glyphs_.try_emplace(Key(character, size, outline, bold));
    if (isNew) entry->second = Draw(character, size, outline, bold);
    return entry->second;
}

Glyphs::Glyph Glyphs::Draw(char32_t character, int size, int outline, bool bold) {
    Select(size, 0);
    int left = 0, right = 0, bottom = 0, top = 0;
    TTF_GlyphMetrics32(font_, character, &left, &right, &bottom, &top, nullptr);
    Select(size, outline);
    SDL_Surface* drawn = TTF_RenderGlyph32_Blended(font_, character, {255, 255, 255, 255});
    if (!drawn) return {};

    // The picture holds the whole line's height, from the pen on, or from the glyph if that begins
    // before it; the outline stands around all of it.
    const glm::ivec2 inside(std::max(left, 0), std::max(TTF_FontAscent(font_) - top, 0));
    const glm::ivec2 extent = glm::ivec2(right - left, top - bottom) + 2 * outline;
    const glm::ivec2 shown(std::min(extent.x, drawn->w - inside.x), std::min(extent.y, drawn->h - inside.y));
    Glyph glyph;
    if (shown.x > 0 && shown.y > 0) {
        Shape shape(shown);
        for (int y = 0; y < shown.y; ++y) {
            const auto* row = reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(drawn->pixels) +
                                                                     (inside.y + y) * drawn->pitch);
            for (int x = 0; x < shown.x; ++x)
                shape.pixels[static_cast<std::size_t>(y) * shown.x + x] =
                    static_cast<float>(row[inside.x + x] >> 24) / 255;
        }
        glm::vec2 corner(left - outline, top + outline);
        for (float part = bold ? boldness * static_cast<float>(size) : 0; part > 0; part -= 1) {
            // Lying strokes stand closer together.
            shape = shape.Wider({1, 0}, std::min(part, 1.0f)).Wider({0, 1}, std::min(part, 1.0f) / 2);
            corner += glm::vec2(-1, 1);
        }
        std::vector<Texture::Pixel> pixels;
        pixels.reserve(shape.pixels.size());
        for (const float opacity : shape.pixels)
            pixels.push_back(static_cast<Texture::Pixel>(std::lround(opacity * 255)) * 0x01010101u);
        const glm::ivec2 place = Reserve(shape.size);
        sheets_.back()->Write(place, shape.size, pixels);
        const float side = sheetSide;
        glyph = {sheets_.back().get(), corner, glm::vec2(shape.size), glm::vec4(place, place + shape.size) / side};
    }
    SDL_FreeSurface(drawn);
    return glyph;
}

glm::ivec2 Glyphs::Reserve(glm::ivec2 size) {
    // A free pixel around each glyph keeps the neighbours out of its edges.
    const glm::ivec2 room = size + 1;
    if (next_.x + room.x > sheetSide) next_ = {1, next_.y + rowHeight_}, rowHeight_ = 0;
    if (sheets_.empty() || next_.y + room.y > sheetSide) {
        sheets_.push_back(std::make_unique<Texture>(glm::ivec2(sheetSide)));
        next_ = {1, 1};
        rowHeight_ = 0;
    }
    const glm::ivec2 place = next_;
    next_.x += room.x;
    rowHeight_ = std::max(rowHeight_, room.y);
    return place;
}

} // namespace engine
