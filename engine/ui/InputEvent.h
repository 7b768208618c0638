#pragma once

#include "engine/base/EnumNames.h"

#include <glm/vec2.hpp>

#include <string>

namespace engine {

/// The mouse buttons are only ever released. Any pointer that comes up counts as MouseLeft.
enum class Key { Backspace, Delete, Left, Right, Home, End, Up, Down, Return, MouseLeft, MouseRight };
ENUM_NAMES(Key, Backspace, Delete, Left, Right, Home, End, Up, Down, Return, MouseLeft, MouseRight)

/// What a player does, as the window or a test tells it to the interface.
struct InputEvent {
    enum class Kind { PointerDown, PointerMove, PointerUp, CancelPointers, Text, Composition, KeyDown, KeyUp };

    Kind kind;
    int pointer = 0;
    /// On the screen, 720 units high, from the lower left corner.
    glm::vec2 position{0};
    /// Typed, or (Composition) typed so far toward a Chinese text that is not chosen yet.
    std::string text;
    Key key{};

    static InputEvent Down(glm::vec2 position, int pointer = 0) { return {Kind::PointerDown, pointer, position}; }
    static InputEvent Move(glm::vec2 position, int pointer = 0) { return {Kind::PointerMove, pointer, position}; }
    static InputEvent Up(glm::vec2 position, int pointer = 0) { return {Kind::PointerUp, pointer, position}; }
    /// Lets go of all pointers, for when the window will no longer hear of them.
    static InputEvent Cancelled() { return {Kind::CancelPointers}; }
    static InputEvent Typed(std::string text) { return {.kind = Kind::Text, .text = std::move(text)}; }
    static InputEvent Composed(std::string text) { return {.kind = Kind::Composition, .text = std::move(text)}; }
    static InputEvent Pressed(Key key) { return {.kind = Kind::KeyDown, .key = key}; }
    static InputEvent Released(Key key) { return {.kind = Kind::KeyUp, .key = key}; }
};

} // namespace engine
