#pragma once

#include "engine/graphics/Font.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputEvent.h"
#include "engine/ui/Pointer.h"

#include <string>
#include <tuple>

namespace engine {

/// A single-line text input. A tap gives it the keyboard focus. It draws its own text and caret, so a template needs no
/// more than
///
///     Image: {sprite: Common/Field}
///     InputField: {placeholder: 名字, limit: 12}
class InputField final : public Graphic, public PointerHandler {
public:
    InputField();

    std::string placeholder;
    Color placeholderColor;
    float size = 22;
    /// The margin on either side.
    float padding = 16;
    /// Shows a dot for each character.
    bool password = false;
    /// The maximum number of characters, or 0 for no limit.
    int limit = 0;
    bool interactable = true;
    /// What is typed after a tap replaces the old text, as suits a number. Moving the caret with a key keeps the text.
    bool typingReplaces = false;

    /// Raised inside the call that changes the text.
    Event<std::string> changed;

    const std::string& GetText() const { return text; }
    /// Sets the text, without control characters and cut to the limit.
    void SetText(std::string_view wanted);

    void Focus();
    bool Focused() const;

    /// The interface calls these on the field that has the focus.
    void Type(std::string_view typed);
    void Compose(std::string_view unfinished);
    void Press(Key key);

    glm::vec2 ContentSize(float width) const override;
    void Paint(Painter& painter, const Look& look) override;
    bool Handles(PointerAction action) const override { return action == PointerAction::Click; }
    void Handle(PointerAction action, const PointerEvent& event) override;

    FIELDS_AFTER(Graphic, InputField, text, placeholder, placeholderColor, size, padding, password, limit, interactable,
                 typingReplaces)

private:
    using Seen = std::tuple<std::string, std::string, Color, float, bool, std::string, std::size_t, bool>;

    void DetectChanges() const override;
    void Draw(const Look& look) override;

    void Change(std::string wanted, std::size_t caret);
    /// Moves the focus to the next field of the same form that is shown, and from the last one to the first.
    void FocusNext();
    /// Returns the text as it is drawn, which is dots for a password.
    std::string Shown(std::string_view part) const;
    float WidthOf(std::string_view shown) const;
    std::size_t CaretAt(float x) const;

    std::string text; // named as templates write it
    std::string unfinished_;
    std::size_t caret_ = 0;
    /// Whether the next character replaces the text.
    bool isReplaceable_ = false;
    /// How far the text has moved to the left to keep the caret in sight.
    float scrolled_ = 0;
    TextBlock block_;
    mutable Seen seen_;
};

} // namespace engine
