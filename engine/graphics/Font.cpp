#include "engine/graphics/Font.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/graphics/Glyphs.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Values.h"

#include <algorithm>
#include <charconv>
#include <cmath>

// Layout has three steps: the text becomes letters with a size and a colour, the letters become lines, and the lines
// become quads. All work in window pixels, so that each glyph lands on whole pixels and isn't resampled.

namespace engine {

namespace {

/// The height of a Chinese character above the baseline, as a fraction of the font size.
constexpr float kAscent = 0.86f;

struct Letter {
    char32_t character;
    int size;
    float advance;
    Color color;
};

/// The width of a tab, in spaces.
constexpr float kTabWidth = 4;

struct Line {
    std::size_t first;
    std::size_t end;
    float width;
    int size;
};

/// Returns true for Chinese characters and their punctuation, before and after which a line may break.
bool BreaksAnywhere(char32_t character) {
    return character >= 0x2e80;
}

constexpr std::u32string_view kClosing = U"，。、；：？！…）》」』】”’％,.;:?!)]}%", kOpening = U"（《「『【“‘([{￥";

/// Whether a line may end between two characters. None begins with a comma or ends with an opening bracket.
bool MayBreak(char32_t before, char32_t after) {
    if (kClosing.find(after) != kClosing.npos || kOpening.find(before) != kOpening.npos) return false;
    return before == ' ' || BreaksAnywhere(before) || BreaksAnywhere(after);
}

/// The colour and size tags that are open at the current position of a text.
class Markup {
public:
    Markup(const TextStyle& style, float pixelsPerUnit) : pixelsPerUnit_(pixelsPerUnit) {
        colors_.push_back(style.color);
        sizes_.push_back(Pixels(style.size));
    }

    const Color& GetColor() const { return colors_.back(); }
    int Size() const { return sizes_.back(); }

    /// Applies the tag at `position` and advances past it. Returns false for an unknown tag, which is then shown as
    /// text.
    bool Take(std::string_view text, std::size_t& position) {
        const std::size_t end = text.find('>', position);
        if (end == text.npos || !Obey(text.substr(position + 1, end - position - 1))) return false;
        position = end + 1;
        return true;
    }

private:
    int Pixels(float size) const { return std::clamp(static_cast<int>(std::lround(size * pixelsPerUnit_)), 1, 400); }

    bool Obey(std::string_view tag) {
        if (tag == "/color") return Close(colors_);
        if (tag == "/size") return Close(sizes_);
        if (tag.starts_with("color=")) {
            const auto color = Color::Parse(tag.substr(6));
            if (color) colors_.push_back(color->WithAlpha(color->a * colors_.front().a));
            return color.has_value();
        }
        if (tag.starts_with("size=")) {
            float size = 0;
            const auto [end, error] = std::from_chars(tag.data() + 5, tag.data() + tag.size(), size);
            if (error != std::errc() || end != tag.data() + tag.size() || size <= 0) return false;
            sizes_.push_back(Pixels(size));
            return true;
        }
        return false;
    }

    template <class T> static bool Close(std::vector<T>& open) {
        if (open.size() == 1) return false;
        open.pop_back();
        return true;
    }

    float pixelsPerUnit_;
    std::vector<Color> colors_;
    std::vector<int> sizes_;
};

class TrueTypeFont final : public Font {
public:
    explicit TrueTypeFont(std::unique_ptr<Glyphs> glyphs) : glyphs_(std::move(glyphs)) {}

    void Layout(std::string_view text, const TextStyle& style, TextBlock& into) const override {
        Arrange(text, style, into);
        for (TextBlock::Run& run : into.runs) run.quads.clear();
        const int outline = static_cast<int>(std::lround(style.outline * Screen::PixelsPerUnit()));
        // All outlines are drawn first, so that none covers a neighbouring glyph.
        if (outline > 0) AddQuads(style, outline, into);
        AddQuads(style, 0, into);
        std::erase_if(into.runs, [](const TextBlock::Run& run) { return run.quads.empty(); });
    }

    glm::vec2 Measure(std::string_view text, const TextStyle& style) const override {
        TextBlock block;
        Arrange(text, style, block);
        return block.size;
    }

private:
    void Arrange(std::string_view text, const TextStyle& style, TextBlock& into) const {
        ReadLetters(text, style);
        BreakLines(style);
        float width = 0, height = 0;
        for (const Line& line : lines_) {
            width = std::max(width, line.width);
            height += LineHeight(line, style);
        }
        into.size = glm::vec2(width, height) / Screen::PixelsPerUnit();
        into.lines = static_cast<int>(lines_.size());
    }

    void ReadLetters(std::string_view text, const TextStyle& style) const {
        letters_.clear();
        Markup markup(style, Screen::PixelsPerUnit());
        for (std::size_t at = 0; at < text.size();) {
            if (style.markup && text[at] == '<' && markup.Take(text, at)) continue;
            const char32_t character = NextCharacter(text, at);
            if (character == '\r') continue;
            if (character == '\t') {
                letters_.push_back(
                    {' ', markup.Size(), kTabWidth * glyphs_->Advance(' ', markup.Size()), markup.GetColor()});
                continue;
            }
            float advance = character == '\n' ? 0 : glyphs_->Advance(character, markup.Size());
            // The narrow colon of "攻击:35" would stick to its value.
            const bool followsChinese = !letters_.empty() && BreaksAnywhere(letters_.back().character);
            if (character == ':' && followsChinese && !text.substr(at).starts_with(' '))
                advance += glyphs_->Advance(' ', markup.Size());
            letters_.push_back({character, markup.Size(), advance, markup.GetColor()});
        }
    }

    void BreakLines(const TextStyle& style) const {
        lines_.clear();
        const float limit = style.width > 0 ? style.width * Screen::PixelsPerUnit() : INFINITY;
        std::size_t first = 0, breakAt = 0;
        float width = 0;
        for (std::size_t i = 0; i < letters_.size(); ++i) {
            const Letter& letter = letters_[i];
            if (letter.character == '\n') {
                AddLine(first, i, style);
                first = breakAt = i + 1;
                width = 0;
                continue;
            }
            if (i > first && MayBreak(letters_[i - 1].character, letter.character) && !WouldStandAlone(i)) breakAt = i;
            width += letter.advance;
            if (width <= limit || i == first || letter.character == ' ') continue;
            // A word that is too long for a line is cut where the line ends.
            if (breakAt <= first) breakAt = i;
            AddLine(first, breakAt, style);
            first = breakAt;
            width = 0;
            for (std::size_t moved = first; moved <= i; ++moved) width += letters_[moved].advance;
        }
        if (!letters_.empty()) AddLine(first, letters_.size(), style);
    }

    /// Returns whether a line that begins with this letter would hold only one Chinese character, and its punctuation.
    bool WouldStandAlone(std::size_t index) const {
        if (!BreaksAnywhere(letters_[index].character)) return false;
        for (std::size_t i = index + 1; i < letters_.size() && letters_[i].character != '\n'; ++i)
            if (kClosing.find(letters_[i].character) == kClosing.npos) return false;
        return true;
    }

    void AddLine(std::size_t first, std::size_t end, const TextStyle& style) const {
        Line line{first, end, 0, 0};
        for (std::size_t i = first; i < end; ++i) line.size = std::max(line.size, letters_[i].size);
        if (first == end) line.size = static_cast<int>(std::lround(style.size * Screen::PixelsPerUnit()));
        while (end > first && letters_[end - 1].character == ' ') --end;
        for (std::size_t i = first; i < end; ++i) line.width += letters_[i].advance;
        lines_.push_back(line);
    }

    static float LineHeight(const Line& line, const TextStyle& style) {
        return std::round(static_cast<float>(line.size) * style.lineSpacing);
    }

    void AddQuads(const TextStyle& style, int outline, TextBlock& into) const {
        const float toUnits = 1 / Screen::PixelsPerUnit();
        const float share = static_cast<float>(style.align) / 2, widest = std::round(into.size.x / toUnits);
        float top = 0;
        for (const Line& line : lines_) {
            const float height = LineHeight(line, style), size = static_cast<float>(line.size);
            const float baseline = std::round(top - (height - size) / 2 - kAscent * size);
            float pen = std::floor((widest - line.width) * share);
            for (std::size_t i = line.first; i < line.end; ++i) {
                const Letter& letter = letters_[i];
                if (letter.character != '\n') {
                    const Glyphs::Glyph& glyph = glyphs_->Find(letter.character, letter.size, outline, style.bold);
                    if (glyph.sheet) {
                        const glm::vec2 corner = (glm::vec2(pen, baseline) + glyph.corner) * toUnits;
                        const glm::vec2 extent = glyph.size * toUnits;
                        const float left = corner.x, right = left + extent.x, high = corner.y, low = high - extent.y;
                        const Color& color = outline > 0 ? style.outlineColor : letter.color;
                        QuadsOf(*glyph.sheet, into)
                            .push_back(
                                {{{{left, low}, {left, high}, {right, high}, {right, low}}}, glyph.region, color});
                    }
                }
                pen += letter.advance;
            }
            top -= height;
        }
    }

    /// Returns the last run's quads if that run uses this glyph sheet, and otherwise starts a new run.
    static std::vector<PaintedQuad>& QuadsOf(const Texture& sheet, TextBlock& into) {
        // Empty runs are reused, since they keep their capacity from the last layout.
        auto last = std::find_if(into.runs.begin(), into.runs.end(), [](const auto& run) { return run.quads.empty(); });
        if (last != into.runs.begin() && (last - 1)->texture == &sheet) return (last - 1)->quads;
        if (last == into.runs.end()) last = into.runs.insert(last, TextBlock::Run{});
        last->texture = &sheet;
        return last->quads;
    }

    std::unique_ptr<Glyphs> glyphs_;
    mutable std::vector<Letter> letters_;
    mutable std::vector<Line> lines_;
};

struct FontLook {
    std::string base;
    Color color;
    Color outlineColor;
    float outline = 0;
    float slant = 0;
    FIELDS(FontLook, base, color, outlineColor, outline, slant)
};

class StyledFont final : public Font {
public:
    StyledFont(std::shared_ptr<const Font> base, FontLook look) : base_(std::move(base)), look_(std::move(look)) {}

    void Layout(std::string_view text, const TextStyle& style, TextBlock& into) const override {
        base_->Layout(text, Styled(style), into);
        for (TextBlock::Run& run : into.runs)
            for (PaintedQuad& quad : run.quads)
                for (glm::vec2& corner : quad.corners) corner.x += (corner.y + into.size.y / 2) * look_.slant;
    }

    glm::vec2 Measure(std::string_view text, const TextStyle& style) const override {
        return base_->Measure(text, Styled(style));
    }

private:
    TextStyle Styled(TextStyle style) const {
        style.color = look_.color;
        style.outlineColor = look_.outlineColor;
        style.outline = look_.outline * style.size;
        style.bold = true;
        return style;
    }

    std::shared_ptr<const Font> base_;
    FontLook look_;
};

std::shared_ptr<const Font> ReadStyledFont(std::string_view json) {
    FontLook look;
    FromJson(json, look);
    auto base = Resources::Load<Font>(look.base);
    return base ? std::make_shared<const StyledFont>(std::move(base), std::move(look)) : nullptr;
}

} // namespace

std::shared_ptr<const Font> ResourceKind<Font>::Read(std::string_view, std::string bytes) {
    if (bytes.starts_with('{')) return ReadStyledFont(bytes);
    auto glyphs = Glyphs::Open(std::move(bytes));
    return glyphs ? std::make_shared<const TrueTypeFont>(std::move(glyphs)) : nullptr;
}

} // namespace engine
