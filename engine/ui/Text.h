#pragma once

#include "engine/graphics/Font.h"
#include "engine/ui/Graphic.h"

#include <memory>
#include <string>
#include <tuple>

namespace engine {

enum class VerticalAlign { Top, Middle, Bottom };
ENUM_NAMES(VerticalAlign, Top, Middle, Bottom)

/// Draws a text. With markup off, tags like <color=red> and <size=30> are shown literally, as text that players typed
/// requires.
///
///     Text: {text: "√", size: 24, color: paper}
class Text final : public Graphic {
public:
    Text();

    std::string text;
    float size = 20;
    /// The font size for a text that is a single symbol, such as √ or × on a button. 0 means the usual size.
    float signSize = 0;
    TextAlign align = TextAlign::Center;
    VerticalAlign vertical = VerticalAlign::Middle;
    /// Whether lines wrap at the rectangle's width.
    bool wrap = true;
    bool markup = true;
    float lineSpacing = 1.2f;
    bool bold = false;
    float outline = 0;
    Color outlineColor{27 / 255.0f, 24 / 255.0f, 38 / 255.0f, 1};
    /// Null means the default font.
    std::shared_ptr<const Font> font;

    static void SetCommonFont(std::shared_ptr<const Font> font);
    static const std::shared_ptr<const Font>& CommonFont();

    glm::vec2 ContentSize(float width) const override;

    FIELDS_AFTER(Graphic, Text, text, size, signSize, align, vertical, wrap, markup, lineSpacing, bold, outline,
                 outlineColor, font)

private:
    using Seen = std::tuple<std::string, float, float, TextAlign, VerticalAlign, bool, bool, float, bool, float, Color,
                            std::shared_ptr<const Font>, float>;
    struct Measured {
        unsigned version = 0;
        float width = 0;
        glm::vec2 size{0};
    };
    /// What block_ was laid out from.
    struct Laid {
        unsigned version = 0;
        float width = 0;
        Color color;

        bool operator==(const Laid&) const = default;
    };

    void DetectChanges() const override;
    void Draw(const Look& look) override;
    TextStyle Style(float width) const;

    mutable Seen seen_;
    /// Cached measurements: without wrapping, and at the last requested width.
    mutable Measured measured_[2];
    Laid laid_;
    TextBlock block_;
};

} // namespace engine
