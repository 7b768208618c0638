/*
 * Keeps the screen's size in units and the window's in pixels, and computes scale and margins from
 * them at each call. FromWindow and ToWindow are inverses, apart from float rounding.
 */
#include "engine/graphics/Screen.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

/// All windows are laid out for at least this width. A narrower screen gets bars above and below.
constexpr float kNarrowest = 1280;

glm::vec2 size{kNarrowest, Screen::kHeight};
glm::ivec2 window{1280, 720};

} // namespace

glm::vec2 Screen::Size() {
    return size;
}

void Screen::Open(glm::ivec2 pixels) {
    // At least one pixel each way, so that no division by a zero height follows.
    window = glm::max(pixels, glm::ivec2(1));
    // A 2000 by 1000 window gives 1440 units; a square one gives 720, raised to 1280.
    size.x = std::max(kNarrowest, std::round(kHeight * static_cast<float>(window.x) / static_cast<float>(window.y)));
}

void Screen::FitInto(glm::ivec2 pixels) {
    window = glm::max(pixels, glm::ivec2(1));
}

float Screen::PixelsPerUnit() {
    // The smaller scale makes both directions fit: 1280 by 720 units in a 1280 by 1000 window get
    // scale 1 and margins of 140 pixels.
    return std::min(static_cast<float>(window.x) / size.x, static_cast<float>(window.y) / size.y);
}

glm::ivec2 Screen::PictureSize() {
    const glm::vec2 pixels = size * PixelsPerUnit();
    return {std::lround(pixels.x), std::lround(pixels.y)};
}

glm::ivec2 Screen::PictureCorner() {
    return (window - PictureSize()) / 2;
}

glm::vec2 Screen::FromWindow(glm::vec2 pixel) {
    const glm::vec2 fromBelow(pixel.x, static_cast<float>(window.y) - pixel.y);
    return (fromBelow - glm::vec2(PictureCorner())) / PixelsPerUnit();
}

glm::vec2 Screen::ToWindow(glm::vec2 point) {
    const glm::vec2 fromBelow = point * PixelsPerUnit() + glm::vec2(PictureCorner());
    return {fromBelow.x, static_cast<float>(window.y) - fromBelow.y};
}

} // namespace engine
