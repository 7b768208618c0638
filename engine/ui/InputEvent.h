#pragma once

#include "engine/base/EnumNames.h"

#include <glm/vec2.hpp>

#include <string>

namespace engine {

/// Mouse buttons only have release events. Any pointer that comes up counts as MouseLeft.
enum class Key { Backspace, Delete, Left, Right, Home, End, Up, Down, Return, Tab, MouseLeft, MouseRight };
ENUM_NAMES(Key, Backspace, Delete, Left, Right, Home, End, Up, Down, Return, Tab, MouseLeft, MouseRight)

/// An input event, which the window or a test pushes to the interface.
struct InputEvent {
    enum class Kind { PointerDown, PointerMove, PointerUp, CancelPointers, Text, Composition, KeyDown, KeyUp };

    Kind kind;
    int pointer = 0;
    /// On the screen, 720 units high, from the lower left corner.
    glm::vec2 position{0};
    /// The typed text or, for Composition, the input method's uncommitted text.
    std::string text;
    Key key{};

    static InputEvent Down(glm::vec2 position, int pointer = 0) { return {Kind::PointerDown, pointer, position}; }
    static InputEvent Move(glm::vec2 position, int pointer = 0) { return {Kind::PointerMove, pointer, position}; }
    static InputEvent Up(glm::vec2 position, int pointer = 0) { return {Kind::PointerUp, pointer, position}; }
    /// Returns the event that releases all pointers, for when the window loses the focus.
    static InputEvent Cancelled() { return {Kind::CancelPointers}; }
    static InputEvent Typed(std::string text) { return {.kind = Kind::Text, .text = std::move(text)}; }
    static InputEvent Composed(std::string text) { return {.kind = Kind::Composition, .text = std::move(text)}; }
    static InputEvent Pressed(Key key) { return {.kind = Kind::KeyDown, .key = key}; }
    static InputEvent Released(Key key) { return {.kind = Kind::KeyUp, .key = key}; }
};

} // namespace engine
