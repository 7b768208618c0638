/*
 * Three benchmarks time the same scene at different depths: gathering it, gathering it and issuing
 * the draw calls, and the same with the wait for the graphics processor. Each builds its own Stage
 * ahead of its loop, which opens an offscreen display, fills a World with Floor's objects and a
 * camera, and draws one picture. Textures are painted in memory from named colours, so the one
 * file read from disk is a font. In a frame the world renderer draws first, then Interface paints
 * over it, and Show ends the picture.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/FigureRenderer.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Lamp.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/WorldRenderer.h"
#include "engine/motion/RigPlayer.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <string>

// How long drawing takes, on a scene of the size of the finished game: a floor of 25 rooms with walls,
// doors, things, lamps, shadows and dressed figures, and an interface of 300 shown pictures and some
// texts that change in every frame.

using namespace engine;

namespace {

using Pixel = Texture::Pixel;

/// A picture painted with rectangles, counted in parts of its sides from the upper left corner.
class Sketch {
public:
    // The whole picture starts in the ground colour, so whatever Fill leaves uncovered stays
    // visible as a gap or seam.
    Sketch(int width, int height, const Color& ground)
        : size_(width, height), pixels_(static_cast<std::size_t>(width) * height, ground.Packed()) {}

    // Nothing is clamped here: the parts must lie between 0 and 1, or the index leaves the pixel
    // array. Planks clamps its own values for that reason. Returning the sketch allows chained
    // calls, where a later rectangle covers an earlier one.
    Sketch& Fill(float left, float top, float right, float bottom, const Color& color) {
        // Both edges are cut down to whole pixels and the second is excluded, so rectangles that
        // share an edge neither overlap nor leave a gap. A left edge of 0.004 on 512 pixels is
        // 2.048 and starts at pixel 2.
        for (int y = static_cast<int>(top * size_.y); y < static_cast<int>(bottom * size_.y); ++y)
            for (int x = static_cast<int>(left * size_.x); x < static_cast<int>(right * size_.x); ++x)
                pixels_[static_cast<std::size_t>(y) * size_.x + x] = color.Packed();
        return *this;
    }
    // The pixels are moved out, so a sketch can be finished only once and must not be filled
    // afterwards.
    std::shared_ptr<const Texture> Done() { return std::make_shared<Texture>(size_, std::move(pixels_)); }

private:
    glm::ivec2 size_;
    std::vector<Pixel> pixels_;
};

Color Named(std::string_view name) {
    return Color::Parse(name).value();
}

// A share of 0 gives the first colour and 1 the second. The alpha of both is ignored and the
// result is opaque.
Color Mixed(const Color& a, const Color& b, float share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share, 1};
}

std::shared_ptr<const Texture> Planks() {
    const Color wood = Named("wood"), line = Mixed(wood, Named("ink"), 0.35f);
    Sketch sketch(512, 512, line);
    // A row holds planks half a picture wide. They start at -1 because odd rows are shifted by
    // 0.175, which would leave a hole at the left: there plank -1 runs from -0.321 to 0.171 and is
    // clamped to 0 to 0.171. Planks wholly outside are clamped to no width and paint nothing.
    for (int row = 0; row < 6; ++row)
        for (int plank = -1; plank < 3; ++plank) {
            const float left = (static_cast<float>(plank) + (row % 2 ? 0.35f : 0.0f)) / 3 * 1.5f;
            const float top = static_cast<float>(row) / 6;
            // The 7 keeps the number before the remainder from going negative: row 0 with plank -1
            // gives 4, so share 0. The shares run from 0 to 0.12 in four steps.
            const Color color = Mixed(wood, Named("sand"), 0.04f * static_cast<float>((row * 5 + plank * 3 + 7) % 4));
            sketch.Fill(std::clamp(left + 0.004f, 0.0f, 1.0f), top + 0.004f, std::clamp(left + 0.496f, 0.0f, 1.0f),
                        top + 1.0f / 6, color);
        }
    return sketch.Done();
}

std::shared_ptr<const Texture> WallPaper() {
    const Color dusk = Named("dusk"), line = Mixed(dusk, Named("haze"), 0.5f);
    Sketch sketch(512, 256, dusk);
    sketch.Fill(0, 0.86f, 1, 1, Named("haze")).Fill(0, 0.74f, 1, 0.86f, Named("night"));
    for (int panel = 0; panel < 4; ++panel) {
        // Four panels share the width, each 0.7 of its quarter with 0.15 free on both sides. The
        // first runs from 0.0375 to 0.2125.
        const float left = (static_cast<float>(panel) + 0.15f) / 4, right = left + 0.7f / 4;
        // The line colour is filled first and the ground colour laid over it slightly smaller,
        // which leaves a frame. The insets 0.006 and 0.012 differ because the picture is twice as
        // wide as it is high; both come to about 3 pixels.
        sketch.Fill(left, 0.12f, right, 0.62f, line).Fill(left + 0.006f, 0.132f, right - 0.006f, 0.608f, dusk);
    }
    return sketch.Done();
}

std::shared_ptr<const Texture> Shadow() {
    constexpr int side = 64;
    std::vector<Pixel> pixels;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // Distance from the middle, measured at pixel centres in half sides: 0 in the middle,
            // 1 where the circle touches the edge, more in the corners.
            const float away = glm::length((glm::vec2(x, y) + 0.5f) / (side / 2.0f) - 1.0f);
            // Full strength up to 0.75 of the radius, then a fade to nothing at the edge. At 0.9
            // it is 0.45 * 0.4 = 0.18.
            const float dark = 0.45f * std::clamp((1 - away) * 4, 0.0f, 1.0f);
            // The colour is already multiplied by its alpha, as in Blob; a new soft texture here
            // has to do the same to match.
            pixels.push_back(Color{0.1f * dark, 0.09f * dark, 0.15f * dark, dark}.Packed());
        }
    return std::make_shared<Texture>(glm::ivec2(side), std::move(pixels));
}

/// A round shape with an ink outline.
std::shared_ptr<const Texture> Blob(const Color& color) {
    constexpr int side = 128;
    const Color ink = Named("ink");
    std::vector<Pixel> pixels;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            const float away = glm::length(glm::vec2(x, y) + 0.5f - side / 2.0f);
            // Opaque up to 62 pixels from the middle and gone at 63, so the edge is smoothed over
            // one pixel and stays inside the picture.
            const float solid = std::clamp(side / 2.0f - 1 - away, 0.0f, 1.0f);
            // The given colour reaches out to 54 pixels and has turned to ink at 55, which leaves
            // an outline about 8 pixels wide.
            const Color shown = Mixed(ink, color, std::clamp(side / 2.0f - 9 - away, 0.0f, 1.0f));
            pixels.push_back(Color{shown.r * solid, shown.g * solid, shown.b * solid, solid}.Packed());
        }
    return std::make_shared<Texture>(glm::ivec2(side), std::move(pixels));
}

std::shared_ptr<const Material> MaterialOf(std::shared_ptr<const Texture> texture) {
    const auto material = std::make_shared<Material>();
    material->texture = std::move(texture);
    return material;
}

// Builds the whole floor in its constructor, as a grid of 5 by 5 rooms 8.5 units apart. The
// materials, the rig and the pictures are member initializers, so they are ready before the
// constructor's body creates the first object, and objects of one kind share them.
class Floor {
public:
    explicit Floor(World& world) : world_(world) {
        constexpr int cells = 5;
        for (int y = 0; y < cells; ++y)
            for (int x = 0; x < cells; ++x) AddRoom(x, y);
        // Five rooms in a row need six wall lines, so the loop includes the last one. That makes
        // 30 walls in each direction, 60 in all, of which 33 are shown.
        for (int line = 0; line <= cells; ++line)
            for (int cell = 0; cell < cells; ++cell) {
                // The walls in front of the row that the camera looks at are hidden.
                AddWall({cell * 8.5f + 4.5f, 1.5f, line * 8.5f + 0.25f}, {8.5f, 3, 0.5f}, line > 2);
                // These walls stand between neighbours in one row, so they are shown by row, from
                // the one the camera looks at backwards.
                AddWall({line * 8.5f + 0.25f, 1.5f, cell * 8.5f + 4.5f}, {0.5f, 3, 8}, cell >= 2);
            }
    }

private:
    // Returns the new renderer so that a caller can change what differs, such as the repeat, the
    // alpha or whether it is shown. Position and scale are set straight on the object, without a
    // parent.
    MeshRenderer& AddMesh(const char* name, MeshShape shape, const std::shared_ptr<const Material>& material,
                          const glm::vec3& position, const glm::vec3& scale, const glm::vec3& angles = glm::vec3(0)) {
        Object& object = world_.Create(name);
        object.Place().SetLocalPosition(position);
        object.Place().SetLocalScale(scale);
        object.Place().SetLocalAngles(angles);
        MeshRenderer& mesh = object.Add<MeshRenderer>();
        mesh.shape = shape;
        mesh.material = material;
        return mesh;
    }

    void AddWall(const glm::vec3& position, const glm::vec3& scale, bool shown) {
        MeshRenderer& wall = AddMesh("Wall", MeshShape::Box, wall_, position, scale);
        wall.cap = 0.14f;
        wall.SetEnabled(shown);
        // A wall that is longer in x runs across the view, and its door has to be turned the same
        // way.
        const bool opposite = scale.x > scale.z;
        // The door is 0.6 thick against the wall's 0.5, so it stands out by 0.05 on both sides
        // instead of sharing a surface with it. Its middle is 0.35 lower than the wall's, at 1.15,
        // which puts the lower edge of its 2.3 at height 0.
        const glm::vec3 doorScale = opposite ? glm::vec3(1.9f, 2.3f, 0.6f) : glm::vec3(0.6f, 2.3f, 1.9f);
        AddMesh("Door", MeshShape::Box, door_, position - glm::vec3(0, 0.35f, 0), doorScale).SetEnabled(shown);
    }

    void AddLamp(const glm::vec3& position) {
        Object& object = world_.Create("Lamp");
        object.Place().SetLocalPosition(position);
        object.Add<Lamp>();
        AddMesh("Shade", MeshShape::Quad, shade_, position + glm::vec3(0, 0, 0.05f), {0.35f, 0.45f, 1});
    }

    // The height passed in is ignored: shadows lie at 0.1, above the rug's 0.02. The quad is
    // turned flat by 90 degrees, so its second scale becomes the depth.
    void AddShadow(const glm::vec3& at, float size) {
        AddMesh("Shadow", MeshShape::Quad, shadow_, {at.x, 0.1f, at.z}, {size, size * 0.55f, 1}, {90, 0, 0});
    }

    void AddRoom(int cellX, int cellY) {
        const glm::vec3 middle(cellX * 8.5f + 4.5f, 0, cellY * 8.5f + 4.5f);
        AddMesh("Plate", MeshShape::Quad, floor_, {middle.x, -0.25f, middle.z}, {8.5f, 8.5f, 0.5f}, {90, 0, 0})
            .repeat = {1, 1.62f};
        AddMesh("Rug", MeshShape::Quad, rug_, {middle.x, 0.02f, middle.z}, {3, 2, 1}, {90, 0, 0}).color.a = 0.98f;
        AddLamp(middle + glm::vec3(-1.7f, 2, 3.7f));
        AddLamp(middle + glm::vec3(1.7f, 2, 3.7f));
        for (int i = 0; i < 4; ++i) {
            // The remainder picks left or right, the quotient the near or far pair. A height of
            // 0.5 puts a crate 1 high on the ground.
            const glm::vec3 at = middle + glm::vec3(i % 2 ? 3 : -3, 0.5f, i / 2 ? 2.4f : -1.6f);
            // Moved towards the camera, since a shadow right below the crate would show less: it
            // reaches about 0.42 beyond the crate's near side.
            AddShadow(at - glm::vec3(0, 0, 0.3f), 1.9f);
            AddMesh("Crate", MeshShape::Box, crate_, at, {1.2f, 1, 0.8f});
        }
        // The row in front of the camera gets two figures a room, the others one, so 5 * 2 + 20 =
        // 30 figures.
        for (int i = 0; i < (cellY == 2 ? 2 : 1); ++i)
            AddFigure(middle + glm::vec3(i ? 1.8f : -1.0f, 0.1f, i ? 0.5f : -0.6f));
    }

    void AddFigure(const glm::vec3& feet) {
        AddShadow(feet, 1.5f);
        Object& object = world_.Create("Figure");
        object.Place().SetLocalPosition(feet);
        object.Place().SetLocalAngles({40, 0, 0});
        RigPose& pose = object.Add<RigPlayer>().Pose();
        // The pose is assigned directly from the shared rig; no animation is set for these
        // figures.
        pose = RigPose(rig_);
        for (std::size_t i = 0; i < pose.slots.size(); ++i) {
            // Each figure's slot gets its own copy, because the attachment found belongs to the
            // rig that all figures share. The lookup uses the slot's name, which works since
            // MakeRig names each attachment like its slot. Renaming one alone would leave nothing
            // to copy.
            const auto worn = std::make_shared<Attachment>(*pose.slots[i].setup->Find(pose.slots[i].setup->name));
            // With 24 slots and 7 pictures the choice wraps around: slot 7 uses the first picture
            // again.
            worn->region = pictures_[i % pictures_.size()];
            pose.slots[i].attachment = worn;
        }
        object.Add<FigureRenderer>();
    }

    /// A body, a head, two eyes, limbs and clothes, 24 in all.
    static std::shared_ptr<const Rig> MakeRig() {
        std::string slots;
        const auto add = [&](const std::string& name, float x, float y, float width, float height) {
            slots += (slots.empty() ? "" : ",") + Format(R"({"name":"{0}","bone":"root","attachment":"{0}",)", name) +
                     Format(R"("attachments":{"{0}":{"x":{1},"y":{2},"width":{3},"height":{4}}}})", name, x, y, width,
                            height);
        };
        // Even limbs go to the left and odd ones to the right, each 0.05 higher than the one
        // before, from 0.15 to 0.9.
        for (int i = 0; i < 16; ++i)
            add("limb" + std::to_string(i), i % 2 ? 0.3f : -0.3f, 0.15f + 0.05f * static_cast<float>(i), 0.24f, 0.3f);
        add("body", 0, 0.7f, 0.9f, 0.95f);
        add("belt", 0, 0.5f, 0.8f, 0.3f);
        add("scarf", 0, 1.1f, 0.6f, 0.25f);
        add("hair", 0, 1.65f, 1.15f, 1.1f);
        add("head", 0, 1.55f, 1.05f, 1);
        add("eye1", 0.1f, 1.55f, 0.14f, 0.2f);
        add("eye2", 0.32f, 1.55f, 0.14f, 0.2f);
        add("hand", 0.45f, 0.6f, 0.25f, 0.25f);
        return Rig::Read(R"({"bones":[{"name":"root"}],"slots":[)" + slots + "]}");
    }

    static std::vector<std::shared_ptr<const Sprite>> MakePictures() {
        std::vector<std::shared_ptr<const Sprite>> pictures;
        for (const char* color : {"wood", "ember", "plum", "dusk", "lamp", "moss", "sand"}) {
            const auto sprite = std::make_shared<Sprite>();
            sprite->texture = Blob(Named(color));
            pictures.push_back(sprite);
        }
        return pictures;
    }

    // Kept as a reference, so the world has to outlive the floor.
    World& world_;
    std::shared_ptr<const Material> floor_ = MaterialOf(Planks());
    std::shared_ptr<const Material> wall_ = MaterialOf(WallPaper());
    std::shared_ptr<const Material> door_ =
        MaterialOf(Sketch(64, 64, Mixed(Named("wood"), Named("lamp"), 0.4f)).Done());
    std::shared_ptr<const Material> shade_ = MaterialOf(Sketch(64, 64, Named("lamp")).Done());
    std::shared_ptr<const Material> crate_ = MaterialOf(Sketch(64, 64, Named("plum")).Done());
    std::shared_ptr<const Material> rug_ = MaterialOf(Sketch(64, 64, {0.5f, 0.28f, 0.3f, 1}).Done());
    std::shared_ptr<const Material> shadow_ = MaterialOf(Shadow());
    std::shared_ptr<const Rig> rig_ = MakeRig();
    std::vector<std::shared_ptr<const Sprite>> pictures_ = MakePictures();
};

void AddCamera(World& world) {
    Object& object = world.Create("Main Camera");
    object.tag = "MainCamera";
    // Above and 9 units before the middle of room (2, 2), which is at x and z 21.5. A tilt of 48
    // degrees drops about 10 units over that distance, so the view meets the room's middle at a
    // height of about 1.4.
    object.Place().SetLocalPosition({2 * 8.5f + 4.5f, 11.4f, 2 * 8.5f + 4.5f - 9});
    object.Place().SetLocalAngles({48, 0, 0});
    const auto effect = std::make_shared<Material>();
    effect->SetFloat("_On", 1);
    object.Add<Camera>().effect = effect;
}

/// Stands for the interface: pictures of a screen full of cells and keys, and texts.
class Interface : public System {
public:
    explicit Interface(std::shared_ptr<const Font> font) : font_(std::move(font)) {}

    void Draw(World&) override {
        Display* display = Display::Current();
        if (!display) return;
        Painter& painter = display->BeginCanvas();
        const float width = Screen::Size().x;
        for (int i = 0; i < 290; ++i) {
            // Five rows of 58 cells spread over the width of the screen. Cell 60 is column 2 of
            // row 1, so its y is 28; the division of i by 58 must stay a whole-number one.
            const float x = 12 + static_cast<float>(i % 58) * (width - 40) / 58,
                        y = 8 + static_cast<float>(i / 58) * 20;
            Paint(painter, {x, y, x + 18, y + 18}, *cell_);
        }
        Paint(painter, {20, 612, 350, 702}, *paper_);
        Paint(painter, {width - 270, 650, width - 20, 702}, *paper_);
        // Without a font the pictures are still painted and only the texts are left out, which
        // makes the numbers lower.
        if (!font_) return;
        // The counter goes into both texts, so their layout has to be worked out anew instead of
        // repeating the same strings.
        ++frame_;
        PaintText(painter, {110, 690},
                  "守夜人 <color=ember>Lv. " + std::to_string(frame_ % 90) + "</color>\n饱腹 55 × 2 √ ￥");
        PaintText(painter, {width - 250, 686}, std::to_string(1280 + frame_ % 300) + " 距电梯");
    }

private:
    static void Paint(Painter& painter, const glm::vec4& box, const Texture& texture) {
        // The box holds two opposite corners as x, y and z, w. The corners go round the rectangle,
        // and the whole texture is spread over it.
        const PaintedQuad quad{{{{box.x, box.y}, {box.x, box.w}, {box.z, box.w}, {box.z, box.y}}}, {0, 0, 1, 1}, {}};
        painter.Paint(texture, {&quad, 1});
    }

    void PaintText(Painter& painter, glm::vec2 corner, std::string_view text) {
        // The block is a member, so the same object serves every text and frame.
        font_->Layout(text, {.size = 24, .color = Named("ink")}, block_);
        for (TextBlock::Run& run : block_.runs) {
            // The quads are moved in place from the layout's origin to the corner, so a block must
            // be laid out again before it is painted elsewhere. Each run is one call with one
            // texture.
            for (PaintedQuad& quad : run.quads)
                for (glm::vec2& point : quad.corners) point += corner;
            painter.Paint(*run.texture, run.quads);
        }
    }

    std::shared_ptr<const Font> font_;
    std::shared_ptr<const Texture> cell_ = Blob(Named("sand"));
    std::shared_ptr<const Texture> paper_ = Sketch(64, 64, Named("paper")).Done();
    TextBlock block_;
    int frame_ = 0;
};

// If the file cannot be opened, the stream yields no bytes and Read gets an empty string.
// Interface accepts a null font.
std::shared_ptr<const Font> SystemFont() {
    std::ifstream file("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", std::ios::binary);
    return ResourceKind<Font>::Read("", std::string(std::istreambuf_iterator<char>(file), {}));
}

/// The scene, drawn without a window. With PICTURE=file.png in the environment it is also saved.
class Stage {
public:
    Stage() {
        std::string problem;
        // Without a display nothing can be measured, so the whole program ends with an error code,
        // not just this benchmark.
        display_ = Display::Open({.title = "bench", .offscreen = true}, problem);
        if (!display_) {
            std::fprintf(stderr, "%s\n", problem.c_str());
            std::exit(1);
        }
        floor_ = std::make_unique<Floor>(world_);
        AddCamera(world_);
        world_.Frame(0.02f);
        // The first picture is drawn before any timing, so work done only once, on first use,
        // stays out of the results.
        Draw();
        if (const char* file = std::getenv("PICTURE")) display_->SavePicture(file);
    }

    void Collect() {
        renderer_.Draw(world_);
        interface_.Draw(world_);
    }
    void Draw() {
        Collect();
        display_->Show();
    }

    // Counts of the last picture shown, so at least one Draw must come first; the constructor sees
    // to that.
    void Report(benchmark::State& state) const {
        state.counters["calls"] = display_->LastCounts().calls;
        state.counters["vertices"] = display_->LastCounts().vertices;
    }

private:
    // Order matters: members go in reverse, so the floor goes before the world it refers to, and
    // the display goes last. The display is opened and the floor built only in the constructor's
    // body, after the systems and their textures exist.
    std::unique_ptr<Display> display_;
    World world_;
    WorldRenderer& renderer_ = world_.AddSystem<WorldRenderer>();
    Interface& interface_ = world_.AddSystem<Interface>(SystemFont());
    std::unique_ptr<Floor> floor_;
};

void CollectPicture(benchmark::State& state) {
    Stage stage;
    // Show is left out of the loop, so only the gathering is timed.
    for (auto _ : state) stage.Collect();
}

void MakeDrawCalls(benchmark::State& state) {
    Stage stage;
    for (auto _ : state) {
        stage.Draw();
        state.PauseTiming();
        // Waits for the graphics processor off the clock. Otherwise work left over from one
        // picture could slow the calls of the next.
        glFinish();
        state.ResumeTiming();
    }
    stage.Report(state);
}

void DrawPicture(benchmark::State& state) {
    Stage stage;
    for (auto _ : state) {
        stage.Draw();
        // Here the wait is part of the timing, so the result covers the picture until it is
        // completely drawn.
        glFinish();
    }
    stage.Report(state);
}

BENCHMARK(CollectPicture)->Unit(benchmark::kMillisecond);
// Wall-clock time counts, because time spent waiting for the graphics processor hardly appears as
// processor time.
BENCHMARK(MakeDrawCalls)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(DrawPicture)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
