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

// The glyphs of one font file, drawn once for each size in which they are shown. All that were drawn
// stand on sheets, white, so that a text takes its colour when it is painted.

namespace engine {

class Glyphs {
public:
    /// None when the bytes are no font.
    static std::unique_ptr<Glyphs> Open(std::string bytes);
    ~Glyphs();
    Glyphs(const Glyphs&) = delete;
    Glyphs& operator=(const Glyphs&) = delete;

    /// In pixels.
    float Advance(char32_t character, int size);

    struct Glyph {
        /// None for a blank.
        const Texture* sheet = nullptr;
        /// Upper left corner, from where the pen stands on the line, y up.
        glm::vec2 corner{0};
        glm::vec2 size{0};
        /// Left, top, right, bottom in the sheet, from 0 to 1.
        glm::vec4 region{0};
    };

    /// With an outline it is the glyph's shape made wider by that many pixels on each side.
    const Glyph& Find(char32_t character, int size, int outline, bool bold = false);

private:
    Glyphs() = default;

    void Select(int size);
    Glyph Draw(char32_t character, int size, int outline, bool bold);
    /// A free place on a sheet, which becomes the last one.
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
