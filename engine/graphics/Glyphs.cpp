#include "engine/graphics/Glyphs.h"

#include <SDL_ttf.h>

#include <algorithm>

namespace engine {

namespace {

constexpr int sheetSide = 1016;

std::uint64_t Key(char32_t character, int size, int outline) {
    return std::uint64_t(character) << 32 | std::uint64_t(size) << 8 | std::uint64_t(outline);
}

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
    const auto [entry, isNew] = advances_.try_emplace(Key(character, size, 0));
    if (isNew) {
        Select(size, 0);
        int advance = 0;
        TTF_GlyphMetrics32(font_, character, nullptr, nullptr, nullptr, nullptr, &advance);
        entry->second = static_cast<float>(advance);
    }
    return entry->second;
}

const Glyphs::Glyph& Glyphs::Find(char32_t character, int size, int outline) {
    const auto [entry, isNew] = glyphs_.try_emplace(Key(character, size, outline));
    if (isNew) entry->second = Draw(character, size, outline);
    return entry->second;
}

Glyphs::Glyph Glyphs::Draw(char32_t character, int size, int outline) {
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
        std::vector<Texture::Pixel> pixels;
        pixels.reserve(static_cast<std::size_t>(shown.x) * shown.y);
        for (int y = 0; y < shown.y; ++y) {
            const auto* row = reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(drawn->pixels) +
                                                                     (inside.y + y) * drawn->pitch);
            for (int x = 0; x < shown.x; ++x) pixels.push_back((row[inside.x + x] >> 24) * 0x01010101u);
        }
        const glm::ivec2 place = Reserve(shown);
        sheets_.back()->Write(place, shown, pixels);
        const float side = sheetSide;
        glyph = {sheets_.back().get(), glm::vec2(left - outline, top + outline), glm::vec2(shown),
                 glm::vec4(place, place + shown) / side};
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
