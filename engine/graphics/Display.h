#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Painter.h"

#include <glm/vec2.hpp>

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

// The display is the window, or an off-screen image of the same size, and the GPU context behind it. It collects a
// frame's camera views and the interface above them, and draws them all at once:
//
//     if (Display* display = Display::Current()) PaintWidgets(display->BeginCanvas());
//     ...
//     display->Show();
//
// Everything else runs without a display; Display::Current() is null then.

struct SDL_Window;

namespace engine {

class Texture;
class TexturePages;

class Display {
public:
    struct Settings {
        std::string title;
        /// The window's class, by which desktops group windows and find their settings. Empty for the program's name.
        std::string windowClass;
        /// The path of the texture that is the window's icon. May be empty.
        std::string icon;
        glm::ivec2 size{1280, 720};
        /// Draws without a window, also where there is no screen.
        bool offscreen = false;
    };

    /// Returns null without OpenGL ES 3; `problem` then says in one line what to install.
    static std::unique_ptr<Display> Open(const Settings& settings, std::string& problem);
    static Display* Current();
    ~Display();
    Display(const Display&) = delete;
    Display& operator=(const Display&) = delete;

    /// While set, frames collect nothing to draw. That saves the time where most frames are never looked at.
    bool paused = false;

    /// Starts this frame's picture of the world. Views are drawn in the order of adding.
    void BeginWorld();
    /// Adds a view that renders into the texture, or to the screen if it is null.
    View& AddView(const Texture* target);
    /// Starts this frame's interface. A brightness of 0 makes all of it black.
    Painter& BeginCanvas(float brightness = 1);

    /// Draws what was collected and presents the picture.
    void Show();
    /// Draws the frame again, without letterbox bars, and returns it as a texture.
    std::shared_ptr<Texture> Picture();
    bool SavePicture(const std::filesystem::path& png);
    /// Returns a box of pixels (left, bottom, right, top) of the interface alone as the bytes of a PNG file, or
    /// nothing if the box lies outside the picture.
    std::optional<std::string> InterfacePng(const glm::ivec4& box);

    /// Call it after the window was resized.
    void FitWindow();
    SDL_Window* Window() const;
    /// The GPU, as its driver names it.
    struct Processor {
        std::string name;
        std::string vendor;
        std::string version;
    };
    Processor GetProcessor() const;
    TexturePages& Pages();

    /// Statistics of the last drawn frame.
    struct Counts {
        int calls = 0;
        int vertices = 0;
    };
    const Counts& LastCounts() const;

private:
    struct Parts;

    explicit Display(std::unique_ptr<Parts> parts);

    std::unique_ptr<Parts> parts_;
};

} // namespace engine
