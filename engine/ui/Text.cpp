#include "engine/ui/Text.h"

#include "engine/base/Text.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/TextConversion.h"

// Layout is the costly part of a text, so it is cached. It is redone when the text, its style or its width changes, but
// not when the text moves or fades.

namespace engine {

/// Slack for rounding, so that a text never wraps at the width that was measured for it.
static constexpr float kTolerance = 0.5f;

static std::shared_ptr<const Font>& Common() {
    static std::shared_ptr<const Font> font;
    return font;
}

void Text::SetCommonFont(std::shared_ptr<const Font> font) {
    Common() = std::move(font);
}

const std::shared_ptr<const Font>& Text::CommonFont() {
    return Common();
}

Text::Text() {
    color = {27 / 255.0f, 24 / 255.0f, 38 / 255.0f, 1};
    raycastTarget = false;
}

void Text::DetectChanges() const {
    // Glyphs are rasterised at the window's resolution, so a change of that needs a new layout too.
    const float pixelsPerUnit = Screen::PixelsPerUnit();
    TrackFields(std::tie(text, size, signSize, align, vertical, wrap, markup, lineSpacing, bold, outline, outlineColor,
                         font ? font : Common(), pixelsPerUnit),
                seen_);
}

/// Returns whether the text is a single symbol such as √ or ×, and not a letter, a digit or a Chinese character.
static bool IsSign(std::string_view text) {
    if (text.empty()) return false;
    std::size_t end = 0;
    const char32_t character = NextCharacter(text, end);
    return end == text.size() && (character == U'×' || (character >= 0x2000 && character < 0x2e80));
}

TextStyle Text::Style(float width) const {
    return {.size = signSize > 0 && IsSign(text) ? signSize : size,
            .align = align,
            .lineSpacing = lineSpacing,
            .width = wrap && width > 0 ? width + kTolerance : 0,
            .markup = markup,
            .bold = bold,
            .outline = outline,
            .outlineColor = outlineColor};
}

glm::vec2 Text::ContentSize(float width) const {
    DetectChanges();
    Measured& measured = measured_[width > 0];
    if (measured.version != Version() || measured.width != width) {
        const auto& shownIn = font ? font : Common();
        measured = {Version(), width,
                    shownIn ? shownIn->Measure(TextConversion::Apply(text), Style(width)) : glm::vec2(0)};
    }
    return measured.size;
}

void Text::Draw(const Look& look) {
    const auto& shownIn = font ? font : Common();
    if (!shownIn) return;
    const Laid wanted{Version(), wrap ? look.size.x : 0, look.color.WithAlpha(1)};
    if (laid_ != wanted) {
        laid_ = wanted;
        TextStyle style = Style(look.size.x);
        style.color = wanted.color;
        shownIn->Layout(TextConversion::Apply(text), style, block_);
    }

    const glm::vec2 room = look.size - block_.size;
    const glm::vec2 share(static_cast<float>(align) / 2, 1 - static_cast<float>(vertical) / 2);
    const glm::vec2 upperLeft = room * share + glm::vec2(0, block_.size.y);
    const float opacity = look.color.a * look.opacity;
    for (const auto& [texture, quads] : block_.runs) {
        auto& shown = AddLayer(texture);
        shown = quads;
        for (PaintedQuad& quad : shown) {
            quad.color.a *= opacity;
            for (glm::vec2& corner : quad.corners) corner += upperLeft;
        }
    }
}

} // namespace engine
