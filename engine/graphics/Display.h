#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Painter.h"

#include <glm/vec2.hpp>

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

// The display is the window, or a picture of the same size where there is no screen, and the
// graphics processor behind it. It collects what a frame draws, the views of the world's cameras and
// the interface above them, and shows it all at once:
//
//     if (Display* display = Display::Current()) PaintWidgets(display->BeginCanvas());
//     ...
//     display->Show();
//
// Without a display everything else runs; Display::Current() is none then.

struct SDL_Window;

namespace engine {

class Texture;
class TexturePages;

class Display {
public:
    struct Settings {
        std::string title;
        glm::ivec2 size{1280, 720};
        /// Draws without a window, also where there is no screen.
        bool offscreen = false;
    };

    /// None when there is no OpenGL ES 3; the problem then says in one line what to install.
    static std::unique_ptr<Display> Open(const Settings& settings, std::string& problem);
    static Display* Current();
    ~Display();
    Display(const Display&) = delete;
    Display& operator=(const Display&) = delete;

    /// While set, frames collect nothing to draw. That saves the time where most frames are never looked at.
    bool paused = false;

    /// Starts this frame's picture of the world. Views are drawn in the order of adding.
    void BeginWorld();
    /// None for the screen. From now on the texture shows what is drawn into it.
    View& AddView(const Texture* target);
    /// Starts this frame's interface.
    Painter& BeginCanvas();

    /// Draws what was collected and brings it to the window.
    void Show();
    /// The same picture once more, without bars.
    std::shared_ptr<Texture> Picture();
    bool SavePicture(const std::filesystem::path& png);
    /// Returns a box of pixels (left, bottom, right, top) of the interface alone as the bytes of a PNG file, or
    /// nothing if the box lies outside the picture.
    std::optional<std::string> InterfacePng(const glm::ivec4& box);

    /// The window changed its size.
    void FitWindow();
    SDL_Window* Window() const;
    /// What draws, as it names itself.
    struct Processor {
        std::string name;
        std::string vendor;
        std::string version;
    };
    Processor GetProcessor() const;
    TexturePages& Pages();

    /// What the last picture took.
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
