#pragma once

#include "engine/graphics/Font.h"
#include "engine/ui/Graphic.h"

#include <memory>
#include <string>
#include <tuple>

namespace engine {

enum class VerticalAlign { Top, Middle, Bottom };
ENUM_NAMES(VerticalAlign, Top, Middle, Bottom)

/// A text. It shows tags like <color=red> and <size=30> as they are if its markup is off, which names
/// and words need that players typed.
///
///     Text: {text: "√", size: 24, color: paper}
class Text final : public Graphic {
public:
    Text();

    std::string text;
    float size = 20;
    /// For a text that is one sign, as √ and × on buttons; 0 for the same size.
    float signSize = 0;
    TextAlign align = TextAlign::Center;
    VerticalAlign vertical = VerticalAlign::Middle;
    /// Lines are broken at the rectangle's width.
    bool wrap = true;
    bool markup = true;
    float lineSpacing = 1.2f;
    bool bold = false;
    float outline = 0;
    Color outlineColor{27 / 255.0f, 24 / 255.0f, 38 / 255.0f, 1};
    /// None is the font that all texts have.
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
    /// In any width, and in the last one that was asked for.
    mutable Measured measured_[2];
    Laid laid_;
    TextBlock block_;
};

} // namespace engine
