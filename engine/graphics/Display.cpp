#include "engine/graphics/Display.h"

#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Shaders.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/TexturePages.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <SDL_image.h>

#include <glm/common.hpp>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <numeric>
#include <utility>
#include <vector>

// Graphics drivers never free all of their memory. While one of these exists, the leak sanitizer ignores allocations.
#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
using DriversLeak = __lsan::ScopedDisabler;
#else
struct [[maybe_unused]] DriversLeak {};
#endif

// A frame is drawn like this: the vertices of all draw lists are uploaded to the GPU at once, then each list is drawn
// with the state of its kind (depth test, depth write, blending). The views that render into textures come first, then
// the views on the screen, then the interface.
//
// The world has the far half of the depth range and the interface the near half, so that the interface's covers
// (CanvasPainter.h), which go into the depth buffer first, hide all of the world under them.

namespace engine {

namespace {

Display* current = nullptr;

constexpr const char* kDriverAdvice = "This needs OpenGL ES 3: install a graphics driver that has it "
                                      "(Debian: apt install libgles2 libegl1 libegl-mesa0 libgl1-mesa-dri).";

/// The state that a list is drawn with: depth test, depth write and blending.
struct DepthRule {
    bool hidden;
    bool hides;
    bool blended;
};

constexpr DepthRule kSolid{true, true, false}, kGround{true, false, true}, kLine{true, true, true},
    kStanding{true, false, true};

/// Where the world's part of the depth range begins.
constexpr float kWorldDepth = 0.5f;

void Switch(unsigned what, bool on) {
    on ? glEnable(what) : glDisable(what);
}

void Apply(const DepthRule& rule) {
    Switch(GL_DEPTH_TEST, rule.hidden);
    glDepthMask(rule.hides);
    Switch(GL_BLEND, rule.blended);
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// Returns a view of a part of the picture, given by its upper left corner and its size.
Surface SurfaceOf(const Texture& picture, glm::ivec2 corner, glm::ivec2 size) {
    const int width = picture.Size().x;
    auto* first = const_cast<Texture::Pixel*>(picture.Pixels().data()) + corner.y * width + corner.x;
    return {SDL_CreateRGBSurfaceWithFormatFrom(first, size.x, size.y, 32, 4 * width, SDL_PIXELFORMAT_RGBA32),
            SDL_FreeSurface};
}

} // namespace

struct Display::Parts {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<TexturePages> pages;
    std::unique_ptr<Shaders> shaders;
    std::unique_ptr<CanvasPainter> canvas;
    std::vector<std::unique_ptr<View>> views;
    std::size_t usedViews = 0;

    /// The vertex buffer of one frame. Several are used in turn, so that none is written while the GPU still reads it.
    struct Buffer {
        unsigned array = 0;
        unsigned vertices = 0;
        std::size_t capacity = 0;
    };
    std::array<Buffer, 3> buffers;
    std::size_t turn = 0;
    std::vector<Vertex> gathered;
    unsigned indexBuffer = 0;
    std::size_t indexedQuads = 0;
    std::size_t sentVertices = 0;
    /// Whether the depth buffer of the picture that is being drawn holds the covers.
    bool isCovered = false;
    Counts counts;

    ~Parts();
    void MakeBuffers();
    void IndexQuads(std::size_t count);
    void Gather(const engine::DrawList& list, glm::vec2 viewSize);
    void Send();
    void DrawList(const engine::DrawList& list, const DepthRule& rule, glm::ivec2 corner, float height);
    void DrawCovers();
    DepthRule OverTheWorld() const;
    void DrawView(const View& view, glm::ivec2 corner, glm::ivec2 size);
    void DrawPicture(glm::ivec2 corner);
};

Display::Parts::~Parts() {
    if (context) {
        canvas.reset();
        shaders.reset();
        pages.reset();
        SDL_GL_DeleteContext(context);
    }
    if (window) SDL_DestroyWindow(window);
}

/// SDL reads these when it starts.
static void ChooseVideoOptions(const Display::Settings& settings) {
    // Without a choice, SDL would play off-screen where no desktop can be reached, and nobody would see the game.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, settings.offscreen ? "offscreen" : "x11,wayland");
    if (!settings.windowClass.empty()) setenv("SDL_VIDEO_X11_WMCLASS", settings.windowClass.c_str(), 0);
    // By default SDL would switch the screen saver and the compositor off for the whole desktop.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
}

static void SetIcon(SDL_Window* window, const std::string& path) {
    const auto icon = path.empty() ? nullptr : Resources::Load<Texture>(path);
    if (!icon) return;
    if (const Surface surface = SurfaceOf(*icon, {0, 0}, icon->Size())) SDL_SetWindowIcon(window, surface.get());
}

/// Places the window in the middle of what the desktop leaves free. Where it has no room there with its title bar, it
/// becomes smaller in the same proportions, so that the game needs no bars.
static void FitIntoDesktop(SDL_Window* window, glm::ivec2 size) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room) != 0) return;
    int top = 0, left = 0, bottom = 0, right = 0;
    // The desktop tells the borders in an event.
    SDL_PumpEvents();
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    const int height = std::min({size.y, room.h, room.w * size.y / size.x});
    const int width = height * size.x / size.y;
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

std::unique_ptr<Display> Display::Open(const Settings& settings, std::string& problem) {
    const DriversLeak ignored;
    ChooseVideoOptions(settings);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        problem = std::string("There is no screen to draw on: ") + SDL_GetError();
        return nullptr;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);

    auto parts = std::make_unique<Parts>();
    parts->window =
        SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, settings.size.x,
                         settings.size.y, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (parts->window) parts->context = SDL_GL_CreateContext(parts->window);
    if (!parts->context) {
        problem = kDriverAdvice;
        return nullptr;
    }
    SetIcon(parts->window, settings.icon);
    if (!settings.offscreen) FitIntoDesktop(parts->window, settings.size);

    parts->shaders = std::make_unique<Shaders>();
    if (!parts->shaders->Problem().empty()) {
        problem = "The graphics driver can't run the game: " + parts->shaders->Problem();
        return nullptr;
    }
    parts->pages = std::make_unique<TexturePages>();
    parts->canvas = std::make_unique<CanvasPainter>(*parts->pages);
    parts->MakeBuffers();

    glm::ivec2 pixels;
    SDL_GL_GetDrawableSize(parts->window, &pixels.x, &pixels.y);
    Screen::Open(pixels);
    return std::unique_ptr<Display>(new Display(std::move(parts)));
}

Display::Display(std::unique_ptr<Parts> parts) : parts_(std::move(parts)) {
    current = this;
}

Display::~Display() {
    const DriversLeak ignored;
    current = nullptr;
    parts_.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Display* Display::Current() {
    return current;
}
SDL_Window* Display::Window() const {
    return parts_->window;
}
Display::Processor Display::GetProcessor() const {
    const auto text = [](unsigned what) { return std::string(reinterpret_cast<const char*>(glGetString(what))); };
    return {text(GL_RENDERER), text(GL_VENDOR), text(GL_VERSION)};
}
TexturePages& Display::Pages() {
    return *parts_->pages;
}
const Display::Counts& Display::LastCounts() const {
    return parts_->counts;
}

void Display::FitWindow() {
    glm::ivec2 pixels;
    SDL_GL_GetDrawableSize(parts_->window, &pixels.x, &pixels.y);
    Screen::FitInto(pixels);
}

void Display::BeginWorld() {
    parts_->usedViews = 0;
    parts_->pages->BeginFrame();
}

View& Display::AddView(const Texture* target) {
    auto& views = parts_->views;
    if (parts_->usedViews == views.size()) views.push_back(std::make_unique<View>());
    View& view = *views[parts_->usedViews++];
    view.Clear();
    view.target = target;
    if (target) parts_->pages->MakeTarget(*target);
    return view;
}

Painter& Display::BeginCanvas(float brightness) {
    parts_->canvas->Begin(brightness);
    return *parts_->canvas;
}

void Display::Show() {
    parts_->Send();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    parts_->DrawPicture(Screen::PictureCorner());
    SDL_GL_SwapWindow(parts_->window);
}

std::shared_ptr<Texture> Display::Picture() {
    const glm::ivec2 size = Screen::PictureSize();
    unsigned frame = 0, colors = 0, depth = 0;
    glGenFramebuffers(1, &frame);
    glGenRenderbuffers(1, &colors);
    glGenRenderbuffers(1, &depth);

    parts_->Send();
    glBindRenderbuffer(GL_RENDERBUFFER, colors);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size.x, size.y);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.x, size.y);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
    parts_->DrawPicture({0, 0});

    std::vector<Texture::Pixel> pixels(static_cast<std::size_t>(size.x) * size.y);
    for (int y = 0; y < size.y; ++y)
        glReadPixels(0, size.y - 1 - y, size.x, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                     &pixels[static_cast<std::size_t>(y) * size.x]);
    for (Texture::Pixel& pixel : pixels) pixel |= 0xff000000;

    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(1, &colors);
    glDeleteRenderbuffers(1, &depth);
    return std::make_shared<Texture>(size, std::move(pixels));
}

bool Display::SavePicture(const std::filesystem::path& png) {
    const auto picture = Picture();
    const Surface surface = SurfaceOf(*picture, {0, 0}, picture->Size());
    return surface && IMG_SavePNG(surface.get(), png.c_str()) == 0;
}

std::optional<std::string> Display::InterfacePng(const glm::ivec4& box) {
    const glm::ivec2 lower = glm::max(glm::ivec2(box.x, box.y), 0);
    const glm::ivec2 upper = glm::min(glm::ivec2(box.z, box.w), Screen::PictureSize());
    const glm::ivec2 size = upper - lower;
    if (size.x <= 0 || size.y <= 0) return std::nullopt;

    const std::size_t worldViews = std::exchange(parts_->usedViews, 0);
    const auto picture = Picture();
    parts_->usedViews = worldViews;
    const Surface surface = SurfaceOf(*picture, {lower.x, picture->Size().y - upper.y}, size);

    // Room for pixels that don't compress at all, and for the file's headers.
    std::string png(std::size_t(size.x) * size.y * 5 + 4096, '\0');
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> writer(SDL_RWFromMem(png.data(), int(png.size())),
                                                                    SDL_RWclose);
    if (!surface || !writer || IMG_SavePNG_RW(surface.get(), writer.get(), 0) != 0) return std::nullopt;
    png.resize(std::size_t(SDL_RWtell(writer.get())));
    return png;
}

void Display::Parts::MakeBuffers() {
    const auto attribute = [](unsigned index, int size, unsigned type, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    glGenBuffers(1, &indexBuffer);
    for (Buffer& buffer : buffers) {
        glGenVertexArrays(1, &buffer.array);
        glGenBuffers(1, &buffer.vertices);
        glBindVertexArray(buffer.array);
        glBindBuffer(GL_ARRAY_BUFFER, buffer.vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        attribute(0, 4, GL_FLOAT, offsetof(Vertex, position));
        attribute(1, 2, GL_FLOAT, offsetof(Vertex, texel));
        attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
        attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, glow));
    }
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthFunc(GL_LEQUAL);
}

/// Grows the index buffer to that many quads. Each is the triangles 0 1 2 and 0 2 3 of its corners.
void Display::Parts::IndexQuads(std::size_t count) {
    if (count <= indexedQuads) return;
    indexedQuads = std::max(count, 2 * indexedQuads);
    std::vector<std::uint32_t> indexes;
    indexes.reserve(6 * indexedQuads);
    for (std::uint32_t first = 0; first < 4 * indexedQuads; first += 4)
        for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) indexes.push_back(first + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indexes.size() * sizeof(indexes[0])), indexes.data(),
                 GL_STATIC_DRAW);
}

void Display::Parts::Gather(const engine::DrawList& list, glm::vec2 viewSize) {
    const std::size_t start = gathered.size();
    gathered.insert(gathered.end(), list.Vertices().begin(), list.Vertices().end());
    for (const auto& batch : list.Batches()) {
        if (batch.source != TexturePages::kSource) continue;
        for (int i = 0; i < batch.count; i += 4)
            TexturePages::ChooseLevel(std::span<Vertex, 4>(&gathered[start + batch.first + i], 4), viewSize);
    }
}

/// Uploads the vertices of all lists, in the order in which DrawPicture draws them.
void Display::Parts::Send() {
    // The nearest cover first, so that it hides the others.
    const auto covers = canvas->Covers().Vertices();
    gathered.assign(covers.rbegin(), covers.rend());
    for (std::size_t i = 0; i < usedViews; ++i) {
        const View& view = *views[i];
        for (const auto* list : {&view.solids, &view.ground, &view.lines, &view.standing, &view.tinted, &view.effects})
            Gather(*list, view.target ? view.target->Size() : Screen::PictureSize());
    }
    Gather(canvas->Painted(), Screen::PictureSize());

    const std::size_t count = gathered.size();
    Buffer& buffer = buffers[turn++ % buffers.size()];
    glBindVertexArray(buffer.array);
    glBindBuffer(GL_ARRAY_BUFFER, buffer.vertices);
    IndexQuads(count / 4);
    if (count > buffer.capacity) {
        buffer.capacity = count + count / 2;
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(buffer.capacity * sizeof(Vertex)), nullptr,
                     GL_STREAM_DRAW);
    }
    glBufferSubData(GL_ARRAY_BUFFER, 0, static_cast<GLsizeiptr>(count * sizeof(Vertex)), gathered.data());
    counts = {0, static_cast<int>(count)};
}

void Display::Parts::DrawList(const engine::DrawList& list, const DepthRule& rule, glm::ivec2 corner, float height) {
    if (list.Empty()) return;
    Apply(rule);
    for (const auto& batch : list.Batches()) {
        Switch(GL_SCISSOR_TEST, batch.clip != engine::DrawList::kNone);
        if (batch.clip != engine::DrawList::kNone) {
            const glm::ivec4& clip = list.Clip(batch.clip);
            glScissor(corner.x + clip.x, corner.y + clip.y, std::max(clip.z - clip.x, 0), std::max(clip.w - clip.y, 0));
        }
        if (batch.waving == engine::DrawList::kNone)
            shaders->UsePlain();
        else
            shaders->UseWaving(list.WavingOf(batch.waving), height);
        pages->Bind(batch.source);
        glDrawElements(GL_TRIANGLES, batch.count / 4 * 6, GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>((sentVertices + batch.first) / 4 * 6 * sizeof(std::uint32_t)));
        ++counts.calls;
    }
    sentVertices += list.Vertices().size();
}

/// They are the first of the vertices that were sent.
void Display::Parts::DrawCovers() {
    const engine::DrawList& covers = canvas->Covers();
    isCovered = !covers.Empty();
    if (!isCovered) return;
    Apply(kSolid);
    glDisable(GL_SCISSOR_TEST);
    glDepthRangef(0, kWorldDepth);
    shaders->UseSolid();
    glDrawElements(GL_TRIANGLES, static_cast<int>(covers.Vertices().size()) / 4 * 6, GL_UNSIGNED_INT, nullptr);
    ++counts.calls;
}

DepthRule Display::Parts::OverTheWorld() const {
    return {.hidden = isCovered, .hides = false, .blended = true};
}

void Display::Parts::DrawView(const View& view, glm::ivec2 corner, glm::ivec2 size) {
    glViewport(corner.x, corner.y, size.x, size.y);
    glEnable(GL_SCISSOR_TEST);
    glScissor(corner.x, corner.y, size.x, size.y);
    glDepthMask(true);
    glClearColor(view.background.r, view.background.g, view.background.b, view.background.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);

    if (!view.target) DrawCovers();

    const auto height = static_cast<float>(size.y);
    glDepthRangef(kWorldDepth, 1);
    DrawList(view.solids, kSolid, corner, height);
    DrawList(view.ground, kGround, corner, height);
    DrawList(view.lines, kLine, corner, height);
    DrawList(view.standing, kStanding, corner, height);
    glDepthRangef(kWorldDepth, kWorldDepth);
    glBlendColor(view.tint.r, view.tint.g, view.tint.b, 1);
    glBlendFunc(GL_ONE, GL_CONSTANT_COLOR);
    DrawList(view.tinted, OverTheWorld(), corner, height);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawList(view.effects, OverTheWorld(), corner, height);
}

/// Draws the frame into the bound framebuffer.
void Display::Parts::DrawPicture(glm::ivec2 corner) {
    const DriversLeak ignored;
    int frame = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
    sentVertices = canvas->Covers().Vertices().size();
    isCovered = false;
    const bool showsWorld = usedViews > 0 && !views[usedViews - 1]->target;
    // Clearing is needed only for the black bars, or if no camera draws to the screen.
    if (!showsWorld || corner != glm::ivec2(0)) {
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 1);
        glDepthMask(true);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    for (std::size_t i = 0; i < usedViews; ++i) {
        const View& view = *views[i];
        if (view.target) {
            pages->DrawInto(*view.target);
            DrawView(view, {0, 0}, view.target->Size());
            glBindFramebuffer(GL_FRAMEBUFFER, frame);
        } else {
            DrawView(view, corner, Screen::PictureSize());
        }
    }
    const glm::ivec2 size = Screen::PictureSize();
    glViewport(corner.x, corner.y, size.x, size.y);
    if (!showsWorld) DrawCovers();
    glDepthRangef(0, kWorldDepth);
    DrawList(canvas->Painted(), OverTheWorld(), corner, static_cast<float>(size.y));
    glDisable(GL_SCISSOR_TEST);
}

} // namespace engine
