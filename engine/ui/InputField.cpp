/*
 * Holds one editable line of text and draws it with its caret. The input paths SetText, Type and
 * Press all pass through Change, which moves the caret and raises the event only when the text
 * really differs. Uncommitted text from the input method stays apart in unfinished_: it is drawn
 * at the caret but joins the text only when Type delivers it. Drawing and tapping both measure the
 * text in its shown form, so a tap finds the caret position that was drawn, also for a password.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <glm/common.hpp>

#include <algorithm>

// The caret is a byte offset into the UTF-8 text, always on a character boundary.

namespace engine {

static constexpr float kCaretWidth = 2;

// At the end of the text the offset comes back unchanged, so Right and Delete do nothing there.
static std::size_t Next(std::string_view text, std::size_t at) {
    if (at < text.size()) NextCharacter(text, at);
    return at;
}

static std::size_t Previous(std::string_view text, std::size_t at) {
    // Bytes of the form 10xxxxxx continue a character, so the loop stops at a lead byte or at 0.
    // In a text of one two-byte character, offset 2 steps over byte 1 and gives 0.
    while (at > 0 && (text[--at] & 0xC0) == 0x80) {
    }
    return at;
}

/// Returns the text without control characters, cut to `most` characters.
static std::string Line(std::string_view text, std::size_t most) {
    std::string line;
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size() && count < most;) {
        const char32_t character = NextCharacter(text, at);
        // NextCharacter has already moved past the control character, so skipping it neither
        // stalls the loop nor counts towards the limit.
        if (character < 0x20 || character == 0x7F) continue;
        AppendCharacter(line, character);
        ++count;
    }
    return line;
}

static std::size_t Length(std::string_view text) {
    // Counts the bytes that start a character: 名字 has six bytes and gives 2.
    return std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; });
}

InputField::InputField() {
    color = {27 / 255.0f, 24 / 255.0f, 38 / 255.0f, 1};
    placeholderColor = color.WithAlpha(0.5f);
}

// Text and caret

void InputField::SetText(std::string_view wanted) {
    std::string line = Line(wanted, limit > 0 ? limit : std::string::npos);
    const std::size_t end = line.size();
    Change(std::move(line), end);
}

void InputField::Change(std::string wanted, std::size_t caret) {
    // The caret moves even if the text stays the same. Both are set before the event is raised, so
    // a handler sees the new state, and nothing here overwrites what it sets in turn.
    caret_ = caret;
    if (wanted == text) return;
    text = std::move(wanted);
    changed.Raise(text);
}

void InputField::Type(std::string_view typed) {
    unfinished_.clear();
    // Input without a printable character must not use up the pending replacement or erase the old
    // text.
    if (Line(typed, 1).empty()) return;
    // The flag is cleared as it is read: after a tap the first input replaces the text, and the
    // next one is inserted.
    std::string kept = std::exchange(isReplaceable_, false) ? "" : text;
    caret_ = std::min(caret_, kept.size());
    const std::size_t length = Length(kept), most = limit > 0 ? limit : std::string::npos;
    // The comparison keeps the unsigned subtraction from wrapping when the text is already longer
    // than the limit. With a limit of 12 and 10 characters present, five typed ones are cut to
    // two.
    const std::string added = Line(typed, most > length ? most - length : 0);
    Change(kept.insert(caret_, added), caret_ + added.size());
}

void InputField::Compose(std::string_view unfinished) {
    unfinished_ = unfinished;
}

void InputField::Press(Key key) {
    // During a composition the keys belong to the input method, so even Return and Tab do nothing
    // here.
    if (!unfinished_.empty()) return;
    // Tab is left out, so a Tab that finds no other field does not cancel the pending replacement.
    if (key != Key::Tab) isReplaceable_ = false;
    caret_ = std::min(caret_, text.size());
    // At either end one of these equals the caret. Backspace at the start then erases nothing, and
    // Change raises no event.
    const std::size_t before = Previous(text, caret_), behind = Next(text, caret_);
    switch (key) {
    case Key::Left:
        caret_ = before;
        break;
    case Key::Right:
        caret_ = behind;
        break;
    case Key::Home:
        caret_ = 0;
        break;
    case Key::End:
        caret_ = text.size();
        break;
    case Key::Backspace:
        Change(std::string(text).erase(before, caret_ - before), before);
        break;
    case Key::Delete:
        Change(std::string(text).erase(caret_, behind - caret_), caret_);
        break;
    case Key::Return:
        if (Focused()) GetWorld()->Get<Interface>().Focus(nullptr);
        break;
    case Key::Tab:
        FocusNext();
        break;
    case Key::Up:
    case Key::Down:
    case Key::MouseLeft:
    case Key::MouseRight:
        break;
    }
}

// Focus

void InputField::Focus() {
    // Set on each call, so a tap on a field that already has the focus makes its text replaceable
    // again.
    isReplaceable_ = typingReplaces;
    if (GetWorld()) GetWorld()->Get<Interface>().Focus(this);
}

bool InputField::Focused() const {
    return GetWorld() && GetWorld()->Get<Interface>().Focused() == this;
}

void InputField::FocusNext() {
    for (const Object* form = Owner()->Parent(); form; form = form->Parent()) {
        const std::vector<InputField*> fields = form->GetAllBelow<InputField>();
        // The form is the nearest ancestor with at least two fields below it. A row that holds
        // only this field is passed over.
        if (fields.size() < 2) continue;
        const auto next = std::ranges::find(fields, this) + 1;
        return (next == fields.end() ? fields.front() : *next)->Focus();
    }
}

void InputField::Handle(PointerAction, const PointerEvent& event) {
    if (!interactable) return;
    Focus();
    // Adding the pivot's share of the width counts the point from the left edge; padding and
    // scrolling then turn it into a position in the text. With pivot 0.5, width 200, padding 16
    // and a scroll of 10, a point 60 left of the pivot gives -60 + 100 - 16 + 10 = 34.
    if (const RectTransform* rect = RectTransform::Of(Owner()))
        caret_ = CaretAt(rect->FromScreen(event.position).x + rect->Pivot().x * rect->Size().x - padding + scrolled_);
}

std::size_t InputField::CaretAt(float x) const {
    std::size_t at = 0;
    float left = 0;
    while (at < text.size()) {
        const std::size_t next = Next(text, at);
        const float right = WidthOf(Shown(std::string_view(text).substr(0, next)));
        // The caret goes to the nearer side of the character. With characters 10 wide, x = 14 is
        // beyond the middle of the first, 5, but not of the second, 15, so the caret lands between
        // them.
        if (x < (left + right) / 2) return at;
        left = right;
        at = next;
    }
    return at;
}

// Drawing

std::string InputField::Shown(std::string_view part) const {
    if (!password) return std::string(part);
    std::string dots;
    // One dot for each character, not each byte, so that a part of the text up to the caret is as
    // wide as the same part of the drawn line.
    for (std::size_t i = Length(part); i > 0; --i) dots += "•";
    return dots;
}

static TextStyle LineStyle(float size, const Color& color) {
    return {.size = size, .color = color, .markup = false};
}

float InputField::WidthOf(std::string_view shown) const {
    const auto& font = Text::CommonFont();
    return font && !shown.empty() ? font->Measure(shown, LineStyle(size, color)).x : 0;
}

glm::vec2 InputField::ContentSize(float) const {
    return {WidthOf(Shown(text)) + 2 * padding, size * 2};
}

void InputField::DetectChanges() const {
    // The focus counts as a change because the caret is drawn only with it. It is a temporary
    // value, which std::tie could not bind, hence the tuple of copies.
    TrackFields(std::tuple(text, placeholder, placeholderColor, size, password, unfinished_, caret_, Focused()), seen_);
}

void InputField::Paint(Painter& painter, const Look& look) {
    Look inside = look;
    inside.place = look.place.MovedBy({padding, 0});
    inside.size.x = std::max(look.size.x - 2 * padding, 0.0f);
    // The scrolled line can be longer than the room between the margins, and the clip hides what
    // sticks out.
    painter.PushClip({inside.place.origin, inside.place.ToScreen(inside.size)});
    Graphic::Paint(painter, inside);
    painter.PopClip();
}

void InputField::Draw(const Look& look) {
    const auto& font = Text::CommonFont();
    if (!font) return;
    // A template can set the text without going through Change, so the caret may lie beyond its
    // end.
    caret_ = std::min(caret_, text.size());
    const std::string before = Shown(std::string_view(text).substr(0, caret_));
    const std::string whole = before + unfinished_ + Shown(std::string_view(text).substr(caret_));
    const float start = WidthOf(before), caret = WidthOf(before + unfinished_);
    const float most = std::max(WidthOf(whole) + kCaretWidth - look.size.x, 0.0f);
    // Scrolls only as far as needed to show the caret; the next line then avoids empty room behind
    // the text. In a width of 100 with a text of 150 and the caret at 130, a scroll of 0 becomes
    // 32, below the most of 52.
    scrolled_ = std::clamp(scrolled_, std::max(caret + kCaretWidth - look.size.x, 0.0f), std::max(caret, 0.0f));
    scrolled_ = std::min(scrolled_, most);

    Color ink = whole.empty() ? placeholderColor : look.color;
    ink.a *= look.opacity;
    font->Layout(whole.empty() ? placeholder : whole, LineStyle(size, ink), block_);
    // Centres the block vertically: a block 26 high in a field of 44 starts at 35, which leaves 9
    // above and below.
    const glm::vec2 upperLeft(-scrolled_, (look.size.y + block_.size.y) / 2);
    for (const auto& [texture, quads] : block_.runs) {
        auto& shown = AddLayer(texture);
        shown = quads;
        for (PaintedQuad& quad : shown)
            for (glm::vec2& corner : quad.corners) corner += upperLeft;
    }
    if (!Focused()) return;

    auto& lines = AddLayer(nullptr);
    const Color bright = look.color.WithAlpha(look.color.a * look.opacity);
    const auto add = [&](glm::vec2 a, glm::vec2 b) { lines.push_back({{a, {a.x, b.y}, b, {b.x, a.y}}, {}, bright}); };
    const float middle = look.size.y / 2, half = size * 0.6f;
    add({caret - scrolled_, middle - half}, {caret - scrolled_ + kCaretWidth, middle + half});
    // Only uncommitted text puts the caret behind start, and it is underlined from there to the
    // caret.
    if (caret > start) add({start - scrolled_, middle - half - 2}, {caret - scrolled_, middle - half});
}

} // namespace engine
