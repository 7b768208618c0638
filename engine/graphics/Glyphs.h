#pragma once

#include "engine/graphics/Texture.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct _TTF_Font;

// The glyph cache of one font file. Each glyph is rasterised once for each size, in white, onto a shared sheet; a text
// gets its colour when it is painted.

namespace engine {

class Glyphs {
public:
    /// Returns null if the bytes are no font.
    static std::unique_ptr<Glyphs> Open(std::string bytes);
    ~Glyphs();
    Glyphs(const Glyphs&) = delete;
    Glyphs& operator=(const Glyphs&) = delete;

    /// Returns the advance in pixels.
    float Advance(char32_t character, int size);

    struct Glyph {
        /// Null for white space.
        const Texture* sheet = nullptr;
        /// The upper left corner relative to the pen position on the baseline, y up.
        glm::vec2 corner{0};
        glm::vec2 size{0};
        /// Left, top, right, bottom in the sheet, from 0 to 1.
        glm::vec4 region{0};
    };

    /// Returns the cached glyph. An outline widens its shape by that many pixels on each side.
    const Glyph& Find(char32_t character, int size, int outline, bool bold = false);

private:
    Glyphs() = default;

    void Select(int size);
    Glyph Draw(char32_t character, int size, int outline, bool bold);
    /// Reserves room on the last sheet, and starts a new sheet if that is full.
    glm::ivec2 Reserve(glm::ivec2 size);

    std::string bytes_;
    _TTF_Font* font_ = nullptr;
    int size_ = 0;
    std::unordered_map<std::uint64_t, float> advances_;
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
    std::vector<std::unique_ptr<Texture>> sheets_;
    glm::ivec2 next_{0};
    int rowHeight_ = 0;
};

} // namespace engine
