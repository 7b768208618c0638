#pragma once

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputEvent.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointers.h"

#include <glm/vec4.hpp>

#include <optional>
#include <string>
#include <vector>

// The interface of a world: takes what players do, finds what they mean, and paints the canvases.
//
// It keeps no list of widgets. Each frame it walks down what is shown, placing each rectangle after its
// parent; widgets remember their finished quads themselves, so that a frame without changes only hands
// them on.

namespace engine {

class Painter;
class RectTransform;

class Interface final : public System {
public:
    Interface();

    /// Happens in the next frame's turn for input, after what was pushed before.
    void Push(InputEvent event);

    /// Where the pointer is that did something last.
    glm::vec2 PointerPosition() const { return pointers_.Position(); }
    /// None while that pointer isn't down.
    std::optional<glm::vec2> PointerPosition(int pointer) const { return pointers_.Position(pointer); }
    /// Of the pointer that has been down longest. None while none is down.
    std::optional<glm::vec2> FirstPointerPosition() const { return pointers_.FirstPosition(); }

    /// Returns whether the key came up in this frame, whichever field has the focus.
    bool KeyReleased(Key key) const;
    /// Returns the field that had the focus when the last key went down, or null. Return takes the focus away, so
    /// `Focused` no longer says this when the key comes up.
    InputField* LastKeyTarget() const { return lastKeyTarget_; }

    /// The object of the topmost shown graphic that catches pointers there, or none.
    Object* HitAt(glm::vec2 position);

    /// The field that gets what is typed. The window asks, to open and close the keyboard.
    InputField* Focused() const { return focused_; }
    /// None closes the keyboard.
    void Focus(InputField* field);

    void Add(Canvas& canvas);
    void Add(SortingCanvas& canvas);
    void Paint(Painter& painter);
    /// Draws the interface as it is now, without the world, and returns a box of the screen (left, bottom, right,
    /// top) as the bytes of a PNG file. Returns nothing without a display, or for a box outside the screen.
    std::optional<std::string> CapturePng(const glm::vec4& box);

    void HandleInput(World& world) override;
    void Draw(World& world) override;

private:
    /// What a rectangle hands down to all below it.
    struct InheritedStyle {
        float opacity = 1;
        /// How far a button above it, or the rectangle itself, is pressed down.
        float sunk = 0;
        glm::vec2 shift{0};
        /// What a button or toggle in its state makes of the texts on it.
        std::optional<Color> textColor;
    };

    void Handle(const InputEvent& event);
    void HandleDown(const InputEvent& event);
    void HandleTyping(const InputEvent& event);
    template <class Visit> void ForEachCanvas(Visit&& visit);
    /// Returns the shown sorting canvases, the lowest first.
    std::vector<SortingCanvas*> SortedCanvases() const;
    /// Returns the rectangle of a child that is drawn with its parent, or null.
    static RectTransform* InTreeOrder(const Object& child);
    void PaintTree(Painter& painter, RectTransform& rect, InheritedStyle style);
    Object* HitInTree(RectTransform& rect, glm::vec2 position);

    std::vector<Ref<Canvas>> canvases_;
    std::vector<Ref<SortingCanvas>> sortingCanvases_;
    std::vector<Key> releasedKeys_;
    std::vector<InputEvent> events_;
    std::vector<InputEvent> handled_;
    Pointers pointers_;
    Ref<InputField> focused_;
    Ref<InputField> lastKeyTarget_;
};

} // namespace engine
