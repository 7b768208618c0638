#pragma once

#include "engine/graphics/Display.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"

#include <gmock/gmock.h>

using namespace engine;

/// A display without a window, 320 x 180 pixels: each pixel shows 4 units of the screen.
class Studio : public testing::Test {
protected:
    Studio() {
        std::string problem;
        display = Display::Open({.title = "test", .size = {320, 180}, .offscreen = true}, problem);
        if (!display) throw std::runtime_error(problem);
    }

    /// Returns the colour of the current picture at a screen position.
    Color ColorAt(glm::vec2 place) {
        if (!picture) picture = display->Picture();
        const glm::ivec2 pixel = glm::ivec2(place * Screen::PixelsPerUnit());
        const int row = picture->Size().y - 1 - pixel.y;
        return Unpacked(picture->Pixels()[static_cast<std::size_t>(row) * picture->Size().x + pixel.x]);
    }

    static Color Unpacked(Texture::Pixel pixel) {
        const auto part = [pixel](int shift) { return static_cast<float>(pixel >> shift & 255) / 255.0f; };
        return {part(0), part(8), part(16), part(24)};
    }
    static std::shared_ptr<const Texture> Plain(const Color& color, glm::ivec2 size = {4, 4}) {
        const Color dense{color.r * color.a, color.g * color.a, color.b * color.a, color.a};
        return std::make_shared<Texture>(
            size, std::vector<Texture::Pixel>(static_cast<std::size_t>(size.x) * size.y, dense.Packed()));
    }

    std::unique_ptr<Display> display;
    std::shared_ptr<Texture> picture;
};

/// Matches a colour within the rounding of 8-bit channels.
MATCHER_P3(Rgb, r, g, b, "") {
    *result_listener << "is " << arg.r << ", " << arg.g << ", " << arg.b;
    constexpr float rounding = 0.02f;
    return std::abs(arg.r - r) < rounding && std::abs(arg.g - g) < rounding && std::abs(arg.b - b) < rounding;
}
