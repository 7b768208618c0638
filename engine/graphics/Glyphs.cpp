#include "engine/graphics/Glyphs.h"

#include "engine/graphics/GlyphShape.h"

#include <SDL_ttf.h>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int kSheetSide = 1016;

std::uint64_t Key(char32_t character, int size, int outline, bool bold) {
    return std::uint64_t(character) << 32 | std::uint64_t(bold) << 24 | std::uint64_t(size) << 8 |
           std::uint64_t(outline);
}

/// How much wider the strokes of bold glyphs are on each side, as a fraction of the font size.
constexpr float kBoldness = 0.015f;

/// Rasterises a glyph without bold or outline. Sets `corner` to its upper left corner relative to the pen, y up.
GlyphShape DrawPlain(TTF_Font* font, char32_t character, glm::ivec2& corner) {
    int left = 0, right = 0, bottom = 0, top = 0;
    TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, nullptr);
    corner = {left, top};
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(
        TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!drawn) return GlyphShape(glm::ivec2(0));

    // SDL's surface is a whole line high, and starts at the pen or at the glyph's left edge, whichever is further left.
    const glm::ivec2 inside(std::max(left, 0), std::max(TTF_FontAscent(font) - top, 0));
    const glm::ivec2 all = glm::ivec2(drawn->w, drawn->h) - inside;
    GlyphShape shape(glm::clamp(glm::ivec2(right - left, top - bottom), glm::ivec2(0), glm::max(all, 0)));
    auto next = shape.pixels.begin();
    for (int y = 0; y < shape.size.y; ++y) {
        const auto* row = static_cast<const std::uint8_t*>(drawn->pixels) + (inside.y + y) * drawn->pitch;
        const auto* pixels = reinterpret_cast<const std::uint32_t*>(row) + inside.x;
        for (int x = 0; x < shape.size.x; ++x) *next++ = static_cast<float>(pixels[x] >> 24) / 255;
    }
    return shape;
}

/// A straight stroke with round ends, in parts of the font size from where the pen stands, y up.
struct Stroke {
    glm::vec2 from, to;
};

/// Buttons are labelled √ and ×. The font has them as a tall root sign and a small operator, so they are drawn here,
/// as a tick and a cross that match.
struct Sign {
    char32_t character;
    float advance;
    Stroke strokes[2];
};
constexpr Sign kSigns[] = {
    {U'√', 0.84f, {{{0.13f, 0.35f}, {0.33f, 0.15f}}, {{0.33f, 0.15f}, {0.71f, 0.57f}}}},
    {U'×', 0.64f, {{{0.13f, 0.17f}, {0.51f, 0.55f}}, {{0.13f, 0.55f}, {0.51f, 0.17f}}}},
};
constexpr float kSignStrokeWidth = 0.11f;

const Sign* FindSign(char32_t character) {
    const auto sign = std::ranges::find(kSigns, character, &Sign::character);
    return sign == std::end(kSigns) ? nullptr : sign;
}

float Distance(glm::vec2 point, const Stroke& stroke) {
    const glm::vec2 along = stroke.to - stroke.from;
    const float share = std::clamp(glm::dot(point - stroke.from, along) / glm::dot(along, along), 0.0f, 1.0f);
    return glm::distance(point, stroke.from + share * along);
}

/// Returns the sign in a square of the font size, whose upper left corner is `corner` from where the pen stands.
GlyphShape DrawSign(const Sign& sign, int size, glm::ivec2& corner) {
    corner = {0, size};
    GlyphShape shape{glm::ivec2(size)};
    const float side = static_cast<float>(size);
    auto next = shape.pixels.begin();
    for (int y = size - 1; y >= 0; --y) {
        for (int x = 0; x < size; ++x) {
            const glm::vec2 point = (glm::vec2(x, y) + 0.5f) / side;
            const float distance = std::min(Distance(point, sign.strokes[0]), Distance(point, sign.strokes[1]));
            *next++ = std::clamp((kSignStrokeWidth / 2 - distance) * side + 0.5f, 0.0f, 1.0f);
        }
    }
    return shape;
}

} // namespace

std::unique_ptr<Glyphs> Glyphs::Open(std::string bytes) {
    if (!TTF_WasInit() && TTF_Init() != 0) return nullptr;
    std::unique_ptr<Glyphs> glyphs(new Glyphs);
    glyphs->bytes_ = std::move(bytes);
    SDL_RWops* reader = SDL_RWFromConstMem(glyphs->bytes_.data(), static_cast<int>(glyphs->bytes_.size()));
    if (reader) glyphs->font_ = TTF_OpenFontRW(reader, 1, 20);
    if (!glyphs->font_) return nullptr;
    TTF_SetFontHinting(glyphs->font_, TTF_HINTING_LIGHT);
    return glyphs;
}

Glyphs::~Glyphs() {
    if (font_) TTF_CloseFont(font_);
}

void Glyphs::Select(int size) {
    if (size != size_) TTF_SetFontSize(font_, size);
    size_ = size;
}

float Glyphs::Advance(char32_t character, int size) {
    if (const Sign* sign = FindSign(character)) return std::round(sign->advance * static_cast<float>(size));
    const auto [entry, isNew] = advances_.try_emplace(Key(character, size, 0, false));
    if (isNew) {
        Select(size);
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
    Select(size);
    glm::ivec2 corner(0);
    const Sign* sign = FindSign(character);
    GlyphShape shape = sign ? DrawSign(*sign, size, corner) : DrawPlain(font_, character, corner);
    if (shape.pixels.empty()) return {};
    const glm::ivec2 plain = shape.size;
    if (bold) shape = shape.Bold(kBoldness * static_cast<float>(size));
    if (outline > 0) shape = shape.Outline(outline);
    const glm::ivec2 border = (shape.size - plain) / 2;

    std::vector<Texture::Pixel> pixels;
    pixels.reserve(shape.pixels.size());
    for (const float opacity : shape.pixels)
        pixels.push_back(static_cast<Texture::Pixel>(std::lround(opacity * 255)) * 0x01010101u);
    const glm::ivec2 place = Reserve(shape.size);
    sheets_.back()->Write(place, shape.size, pixels);
    const float side = kSheetSide;
    return {sheets_.back().get(), glm::vec2(corner.x - border.x, corner.y + border.y), glm::vec2(shape.size),
            glm::vec4(place, place + shape.size) / side};
}

glm::ivec2 Glyphs::Reserve(glm::ivec2 size) {
    // A pixel of padding keeps filtering from bleeding between glyphs.
    const glm::ivec2 room = size + 1;
    if (next_.x + room.x > kSheetSide) next_ = {1, next_.y + rowHeight_}, rowHeight_ = 0;
    if (sheets_.empty() || next_.y + room.y > kSheetSide) {
        sheets_.push_back(std::make_unique<Texture>(glm::ivec2(kSheetSide)));
        next_ = {1, 1};
        rowHeight_ = 0;
    }
    const glm::ivec2 place = next_;
    next_.x += room.x;
    rowHeight_ = std::max(rowHeight_, room.y);
    return place;
}

} // namespace engine
