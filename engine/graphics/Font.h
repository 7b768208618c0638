#pragma once

#include "engine/base/EnumNames.h"
#include "engine/graphics/Painter.h"
#include "engine/resources/Resources.h"

#include <glm/vec2.hpp>

#include <memory>
#include <string_view>
#include <vector>

// A font turns a text into lines of glyphs, ready to be painted. Glyphs are drawn once each, at the
// size in which they are shown, into a texture that all texts share.
//
// A font file is a TrueType font, or gives another font a look of its own, which replaces the text's colours:
//
//     {base: Fonts/Common, color: "#dff4ff", outlineColor: "#1f5fa8", outline: 0.12, slant: 0.2}
//
// Such a font is bold. Its outline is a share of the size, and its slant is how far letters lean to the right.

namespace engine {

enum class TextAlign { Left, Center, Right };
ENUM_NAMES(TextAlign, Left, Center, Right)

struct TextStyle {
    float size = 20;
    Color color;
    TextAlign align = TextAlign::Left;
    float lineSpacing = 1.2f;
    /// Lines are broken at this width; 0 for no limit. Chinese text needs no spaces to break at.
    float width = 0;
    /// Whether <color=..> and <size=..> tags apply. Turn it off for text that players typed.
    bool markup = true;
    bool bold = false;
    float outline = 0;
    Color outlineColor;
};

/// A laid-out text: its size, and quads relative to its upper left corner, y up. The widget caches it until the text or
/// the style changes.
struct TextBlock {
    struct Run {
        const Texture* texture;
        std::vector<PaintedQuad> quads;
    };

    std::vector<Run> runs;
    glm::vec2 size{0};
    int lines = 0;
};

class Font {
public:
    virtual ~Font() = default;

    virtual void Layout(std::string_view text, const TextStyle& style, TextBlock& into) const = 0;
    /// Works without a display.
    virtual glm::vec2 Measure(std::string_view text, const TextStyle& style) const = 0;
};

template <> struct ResourceKind<Font> {
    static constexpr std::string_view kExtension = ".font";
    static std::shared_ptr<const Font> Read(std::string_view path, std::string bytes);
};

} // namespace engine
