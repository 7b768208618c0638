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

// The interface system of a world: it dispatches input to widgets and paints the canvases.
//
// It keeps no list of widgets. Each frame it walks the shown objects and places each rectangle after its parent.
// Widgets cache their own quads, so a frame without changes only submits them.

namespace engine {

class Painter;
class RectTransform;

class Interface final : public System {
public:
    Interface();

    /// Queues an event for the next frame's input step.
    void Push(InputEvent event);

    /// Returns the position of the last pointer event.
    glm::vec2 PointerPosition() const { return pointers_.Position(); }
    /// Returns nothing unless that pointer is down.
    std::optional<glm::vec2> PointerPosition(int pointer) const { return pointers_.Position(pointer); }
    /// Returns the press of the pointer that has been down longest, or nothing if none was down in this frame.
    std::optional<PolledPress> FirstPress() const { return pointers_.FirstPress(); }

    /// Call this when a button gets another meaning while it is shown, so that a double tap doesn't press it unread.
    void IgnoreDoubleTap() { pointers_.ForgetClickTarget(); }

    /// Returns whether the key came up in this frame, whichever field has the focus.
    bool KeyReleased(Key key) const;
    /// Returns the field that had the focus when the last key went down, or null. Return takes the focus away, so
    /// `Focused` no longer says this when the key comes up.
    InputField* LastKeyTarget() const { return lastKeyTarget_; }

    /// Returns the object of the topmost shown graphic that catches pointers there, or null.
    Object* HitAt(glm::vec2 position);

    /// Returns the field with the keyboard focus, or null. The window uses it to open and close the keyboard.
    InputField* Focused() const { return focused_; }
    /// Passing null clears the focus and closes the keyboard.
    void Focus(InputField* field);

    /// Darkens all canvases, down to black at 0. Fading them by their opacity would show what lies under each picture.
    float brightness = 1;

    void Add(Canvas& canvas);
    void Add(SortingCanvas& canvas);
    void Paint(Painter& painter);
    /// Draws the interface as it is now, without the world, and returns a box of the screen (left, bottom, right,
    /// top) as the bytes of a PNG file. Returns nothing without a display, or for a box outside the screen.
    std::optional<std::string> CapturePng(const glm::vec4& box);

    void HandleInput(World& world) override;
    void Draw(World& world) override;

private:
    /// The style that a rectangle passes on to its descendants.
    struct InheritedStyle {
        float opacity = 1;
        /// How far a button above it, or the rectangle itself, is pressed down.
        float sunk = 0;
        glm::vec2 shift{0};
        /// The text colour that a button or toggle imposes in its current state.
        std::optional<Color> textColor;
    };

    void Handle(const InputEvent& event);
    void HandleDown(const InputEvent& event);
    void HandleTyping(const InputEvent& event);
    template <class Visit> void ForEachCanvas(Visit&& visit);
    /// Returns the shown sorting canvases, the lowest first.
    const std::vector<SortingCanvas*>& SortedCanvases();
    /// Returns the rectangle of a child that is drawn with its parent, or null.
    static RectTransform* InTreeOrder(const Object& child);
    /// Adds the state of the rectangle's button or toggle to the style. Returns the colour that it gives its images.
    static std::optional<Color> ApplyWidgetState(RectTransform& rect, InheritedStyle& style);
    void PaintTree(Painter& painter, RectTransform& rect, InheritedStyle style);
    Object* HitInTree(RectTransform& rect, glm::vec2 position);

    std::vector<Ref<Canvas>> canvases_;
    std::vector<Ref<SortingCanvas>> sortingCanvases_;
    /// Kept between frames only for its memory.
    std::vector<SortingCanvas*> sorted_;
    std::vector<Key> releasedKeys_;
    std::vector<InputEvent> events_;
    std::vector<InputEvent> handled_;
    Pointers pointers_;
    Ref<InputField> focused_;
    Ref<InputField> lastKeyTarget_;
};

} // namespace engine
