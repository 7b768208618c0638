#pragma once

#include <glm/vec2.hpp>

// The game sees one screen, 720 units high, with its origin in the lower left corner. How wide it is
// follows from the window's shape at the start; when the window changes later, the picture is scaled
// to fit, with bars. Pointer positions, the interface and camera conversions all use these units.
// None of this needs a display.

namespace engine {

class Screen {
public:
    static constexpr float kHeight = 720;

    static glm::vec2 Size();

    /// Sets the screen's width from the size in pixels of the window that opens.
    static void Open(glm::ivec2 pixels);
    /// Fits the screen into a resized window. Its size in units stays the same.
    static void FitInto(glm::ivec2 pixels);

    static float PixelsPerUnit();
    /// The picture's lower left corner and its size in the window, in pixels.
    static glm::ivec2 PictureCorner();
    static glm::ivec2 PictureSize();

    /// Converts a window pixel, counted from the upper left corner, to screen units.
    static glm::vec2 FromWindow(glm::vec2 pixel);
    static glm::vec2 ToWindow(glm::vec2 point);
};

} // namespace engine
