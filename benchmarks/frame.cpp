#include "benchmarks/common/Limits.h"

#include "engine/app/Shell.h"
#include "engine/base/Text.h"
#include "engine/contacts/Collider.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/FigureRenderer.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Lamp.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/motion/RigPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <string>

// What a frame costs in a scene of the size of the finished game: an interface of 60 panels with 4,000
// objects, 300 of them shown, and a floor of 25 rooms with 60 walls, 40 doors, 100 other things and 30
// moving figures, each dressed from seven atlases; lamps, shadows and darkened corners are on.
//
// With PICTURE=file.png in the environment the scene is also saved as a picture.

using namespace engine;

namespace {

Color Named(std::string_view name) {
    return Color::Parse(name).value();
}

Color Mixed(const Color& a, const Color& b, float share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share, 1};
}

// Pictures

/// The colour of each point, from its place between 0 and 1, counted from the upper left corner.
template <class Paint> std::shared_ptr<const Texture> Picture(glm::ivec2 size, Paint paint) {
    std::vector<Texture::Pixel> pixels;
    pixels.reserve(static_cast<std::size_t>(size.x) * size.y);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            const Color color = paint((glm::vec2(x, y) + 0.5f) / glm::vec2(size));
            pixels.push_back(Color{color.r * color.a, color.g * color.a, color.b * color.a, color.a}.Packed());
        }
    return std::make_shared<Texture>(size, std::move(pixels));
}

std::shared_ptr<const Texture> Plain(const Color& color) {
    return Picture({8, 8}, [&](glm::vec2) { return color; });
}

std::shared_ptr<const Texture> Planks() {
    return Picture({512, 512}, [](glm::vec2 at) {
        const float row = std::floor(at.y * 6), along = at.x * 2 + (std::fmod(row, 2) ? 0.35f : 0),
                    plank = std::floor(along);
        const bool seam = at.y * 6 - row < 0.04f || along - plank < 0.01f;
        const float shade = 0.05f * std::fmod(row * 5 + plank * 3, 4);
        return seam ? Mixed(Named("wood"), Named("ink"), 0.35f) : Mixed(Named("wood"), Named("sand"), shade);
    });
}

std::shared_ptr<const Texture> WallPaper() {
    return Picture({512, 256}, [](glm::vec2 at) {
        if (at.y > 0.86f) return Named("haze");
        if (at.y > 0.74f) return Named("night");
        const glm::vec2 inPanel(std::abs(std::fmod(at.x * 4, 1) - 0.5f), std::abs(at.y - 0.37f));
        const bool frame = inPanel.x < 0.35f && inPanel.y < 0.25f && (inPanel.x > 0.33f || inPanel.y > 0.235f);
        return frame ? Named("haze") : Named("dusk");
    });
}

std::shared_ptr<const Texture> Shadow() {
    return Picture({64, 64}, [](glm::vec2 at) {
        return Named("ink").WithAlpha(0.45f * std::clamp((1 - glm::length(at * 2.0f - 1.0f)) * 4, 0.0f, 1.0f));
    });
}

/// Eight round shapes with an ink outline.
std::shared_ptr<const Texture> Shapes(const Color& color) {
    return Picture({512, 256}, [&](glm::vec2 at) {
        const glm::vec2 inShape = glm::fract(at * glm::vec2(4, 2)) * 2.0f - 1.0f;
        const float away = glm::length(inShape) * 64;
        return Mixed(Named("ink"), color, std::clamp(55 - away, 0.0f, 1.0f))
            .WithAlpha(std::clamp(62 - away, 0.0f, 1.0f));
    });
}

std::shared_ptr<const Sprite> SpriteOf(std::shared_ptr<const Texture> texture, int shape = -1) {
    const auto sprite = std::make_shared<Sprite>();
    sprite->texture = std::move(texture);
    if (shape >= 0) {
        const glm::vec2 corner(static_cast<float>(shape % 4) / 4, static_cast<float>(shape / 4 % 2) / 2);
        sprite->region = {corner, corner + glm::vec2(0.25f, 0.5f)};
    }
    return sprite;
}

std::shared_ptr<const Material> MaterialOf(std::shared_ptr<const Texture> texture) {
    const auto material = std::make_shared<Material>();
    material->texture = std::move(texture);
    return material;
}

// The floor

constexpr int cells = 5;
constexpr float cellSide = 8.5f;

class Floor {
public:
    explicit Floor(World& world) : world_(world) {
        for (int row = 0; row < cells; ++row)
            for (int column = 0; column < cells; ++column) AddRoom(column, row);
        for (int line = 0; line <= cells; ++line)
            for (int cell = 0; cell < cells; ++cell) {
                const float along = (static_cast<float>(cell) + 0.5f) * cellSide + 0.25f;
                const float across = static_cast<float>(line) * cellSide + 0.25f;
                const bool inside = line > 0 && line < cells;
                // What stands in front of the player's row is not shown.
                AddWall({along, 1.5f, across}, {cellSide, 3, 0.5f}, inside, line > cells / 2);
                AddWall({across, 1.5f, along}, {0.5f, 3, cellSide - 0.5f}, inside, cell >= cells / 2);
            }
        AddPlayer();
    }

    Body& Player() { return *player_; }

private:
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

    void AddWall(const glm::vec3& position, const glm::vec3& scale, bool withDoor, bool shown) {
        MeshRenderer& wall = AddMesh("Wall", MeshShape::Box, wall_, position, scale);
        wall.cap = 0.14f;
        wall.SetEnabled(shown);
        wall.Owner()->Add<BoxCollider>();
        if (!withDoor) return;
        const glm::vec3 size = scale.x > scale.z ? glm::vec3(1.9f, 2.3f, 0.6f) : glm::vec3(0.6f, 2.3f, 1.9f);
        MeshRenderer& door = AddMesh("Door", MeshShape::Box, door_, position - glm::vec3(0, 0.35f, 0), size);
        door.SetEnabled(shown);
        door.Owner()->Add<BoxCollider>().sensor = true;
    }

    void AddShadow(const glm::vec3& at, float size) {
        AddMesh("Shadow", MeshShape::Quad, shadow_, {at.x, 0.1f, at.z}, {size, size * 0.55f, 1}, {90, 0, 0});
    }

    /// With a carpet, a crate and two lamps.
    void AddRoom(int column, int row) {
        const glm::vec3 middle((static_cast<float>(column) + 0.5f) * cellSide + 0.25f, 0,
                               (static_cast<float>(row) + 0.5f) * cellSide + 0.25f);
        AddMesh("Plate", MeshShape::Quad, floor_, {middle.x, -0.25f, middle.z}, {cellSide, cellSide, 1}, {90, 0, 0})
            .repeat = {1, 1.62f};
        AddMesh("Carpet", MeshShape::Quad, carpet_, {middle.x, 0, middle.z}, {3, 2, 1}, {90, 0, 0}).color.a = 0.98f;
        const glm::vec3 crate = middle + glm::vec3(-2.8f, 0.5f, 2);
        AddShadow(crate - glm::vec3(0, 0, 0.3f), 1.9f);
        AddMesh("Crate", MeshShape::Box, crate_, crate, {1.2f, 1, 0.8f}).Owner()->Add<BoxCollider>();
        for (const float side : {-1.7f, 1.7f}) {
            const glm::vec3 place = middle + glm::vec3(side, 2, 3.9f);
            AddMesh("Lamp", MeshShape::Quad, shade_, place, {0.35f, 0.45f, 1}).Owner()->Add<Lamp>();
        }
        AddFigure(middle + glm::vec3(-1, 0.1f, -0.6f));
        if (row == cells / 2) AddFigure(middle + glm::vec3(1.8f, 0.1f, 0.5f));
    }

    void AddFigure(const glm::vec3& feet) {
        AddShadow(feet, 1.5f);
        Object& object = world_.Create("Figure");
        object.Place().SetLocalPosition(feet);
        object.Place().SetLocalAngles({40, 0, 0});
        RigPlayer& player = object.Add<RigPlayer>();
        player.rig = rig_;
        player.Track().Set("idle", true);
        int worn = 0;
        for (RigPose::Slot& slot : player.Pose().slots) {
            const auto attachment = std::make_shared<Attachment>(*slot.setup->Find(slot.setup->name));
            attachment->region = SpriteOf(atlases_[worn % atlases_.size()], worn);
            slot.attachment = attachment;
            ++worn;
        }
        object.Add<FigureRenderer>();

        Object& name = world_.Create("Name");
        name.Place().SetLocalPosition(feet + glm::vec3(0, 1.9f, 1.5f));
        name.Add<Label>().text = "守夜人";
    }

    /// 17 bones that all move, and 32 slots, as a person has.
    static std::shared_ptr<const Rig> MakeRig() {
        std::string bones = R"({"name": "root"})", slots, keys;
        for (int i = 1; i < 17; ++i) {
            const std::string name = Format("bone{0}", i);
            bones += ",{\"name\": \"" + name + "\", \"parent\": \"root\"}";
            keys += (i > 1 ? ",\"" : "\"") + name +
                    R"(": {"rotation": [[0, -2], [0.5, 3], [1, -2]], "y": [[0, 0], [0.5, 0.03], [1, 0]]})";
        }
        int bone = 0;
        const auto add = [&](const std::string& name, float x, float y, float width, float height) {
            slots += (slots.empty() ? "" : ",") +
                     Format(R"({"name": "{0}", "bone": "bone{1}", "attachment": "{0}", )", name, 1 + bone++ % 16) +
                     Format(R"("attachments": {"{0}": {"x": {1}, "y": {2}, "width": {3}, "height": {4}}}})", name, x, y,
                            width, height);
        };
        for (int i = 0; i < 24; ++i)
            add(Format("limb{0}", i), i % 2 ? 0.3f : -0.3f, 0.15f + 0.03f * static_cast<float>(i), 0.24f, 0.3f);
        add("body", 0, 0.7f, 0.9f, 0.95f);
        add("belt", 0, 0.5f, 0.8f, 0.3f);
        add("scarf", 0, 1.1f, 0.6f, 0.25f);
        add("hair", 0, 1.65f, 1.15f, 1.1f);
        add("head", 0, 1.55f, 1.05f, 1);
        add("eye1", 0.1f, 1.55f, 0.14f, 0.2f);
        add("eye2", 0.32f, 1.55f, 0.14f, 0.2f);
        add("hand", 0.45f, 0.6f, 0.25f, 0.25f);
        return Rig::Read("{\"bones\": [" + bones + "], \"slots\": [" + slots +
                         "], \"animations\": [{\"name\": \"idle\", \"bones\": {" + keys + "}}]}");
    }

    void AddPlayer() {
        Object& player = world_.Create("Player");
        player.Place().SetLocalPosition({cells * cellSide / 2, 0, cells * cellSide / 2 - 2});
        player.Add<CircleCollider>().radius = 0.4f;
        player_ = &player.Add<Body>();
        CircleCollider& feeler = world_.Create("Trigger", &player).Add<CircleCollider>();
        feeler.sensor = true;
    }

    World& world_;
    Body* player_ = nullptr;
    std::shared_ptr<const Material> floor_ = MaterialOf(Planks());
    std::shared_ptr<const Material> wall_ = MaterialOf(WallPaper());
    std::shared_ptr<const Material> door_ = MaterialOf(Plain(Mixed(Named("wood"), Named("lamp"), 0.4f)));
    std::shared_ptr<const Material> shade_ = MaterialOf(Plain(Named("lamp")));
    std::shared_ptr<const Material> crate_ = MaterialOf(Plain(Named("plum")));
    std::shared_ptr<const Material> carpet_ = MaterialOf(Plain({0.5f, 0.28f, 0.3f, 1}));
    std::shared_ptr<const Material> shadow_ = MaterialOf(Shadow());
    std::shared_ptr<const Rig> rig_ = MakeRig();
    std::vector<std::shared_ptr<const Texture>> atlases_{
        Shapes(Named("wood")), Shapes(Named("ember")), Shapes(Named("plum")), Shapes(Named("dusk")),
        Shapes(Named("lamp")), Shapes(Named("moss")),  Shapes(Named("sand"))};
};

// The interface

/// A template of a panel: a frame with cells, each with a picture and a count.
class PanelKind {
public:
    std::unique_ptr<Object> Make(int cellCount) const {
        auto panel = std::make_unique<Object>("Panel");
        SetUp(*panel, {8 * 42 + 8, 3 * 42 + 8});
        panel->Add<Image>().sprite = frame_;
        GridLayout& grid = panel->Add<GridLayout>();
        grid.columns = 8;
        grid.cell = {40, 40};
        grid.spacing = 2;
        grid.padding = 5;
        for (int i = 0; i < cellCount; ++i) {
            Object& cell = Add(*panel, "Cell", {40, 40});
            cell.Add<Image>().sprite = cell_;
            cell.Add<Button>();
            Add(cell, "Icon", {30, 30}).Add<Image>().sprite = icon_;
            Text& count = Add(cell, "Count", {38, 16}).Add<Text>();
            count.text = Format("× {0}", i);
            count.size = 14;
        }
        return panel;
    }

private:
    static void SetUp(Object& object, glm::vec2 size) { RectTransform::In(object).SetSize(size); }

    static Object& Add(Object& parent, const char* name, glm::vec2 size) {
        Object& object = parent.Adopt(std::make_unique<Object>(name));
        SetUp(object, size);
        return object;
    }

    static std::shared_ptr<const Sprite> Framed(const char* color) {
        const auto sprite = std::make_shared<Sprite>(*SpriteOf(Picture({32, 32}, [&](glm::vec2 at) {
            const glm::vec2 toEdge = glm::min(at, 1.0f - at);
            return std::min(toEdge.x, toEdge.y) < 0.1f ? Named("ink") : Named(color);
        })));
        sprite->size = {32, 32};
        sprite->border = glm::vec4(8);
        return sprite;
    }

    std::shared_ptr<const Sprite> frame_ = Framed("paper");
    std::shared_ptr<const Sprite> cell_ = Framed("sand");
    std::shared_ptr<const Sprite> icon_ = SpriteOf(Shapes(Named("moss")), 0);
};

class Panels {
public:
    explicit Panels(World& world) {
        Object& root = world.Create("UIRoot");
        root.Add<Canvas>();
        const auto panel = kind_.Make(22);
        constexpr glm::vec2 places[] = {{-450, 280}, {450, 280}, {-450, -280}, {0, -280}, {450, -280}};
        for (int i = 0; i < 60; ++i) {
            Object& copy = world.Instance(*panel, &root);
            copy.SetActive(i < 5);
            if (i >= 5) continue;
            RectTransform::Of(&copy)->SetAnchoredPosition(places[i]);
            changing_.push_back(copy.GetBelow<Text>());
        }
        // The last one is half full: 300 objects are shown.
        for (int i = 10; i < 22; ++i) root.Child(4)->Child(i)->SetActive(false);
    }

    void Reword() {
        ++frame_;
        for (Text* text : changing_) text->text = Format("血 {0}", 100 + frame_ % 300);
    }

private:
    PanelKind kind_;
    std::vector<Text*> changing_;
    int frame_ = 0;
};

std::shared_ptr<const Font> SystemFont() {
    std::ifstream file("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", std::ios::binary);
    return ResourceKind<Font>::Read("", std::string(std::istreambuf_iterator<char>(file), {}));
}

// The whole game

void AddCamera(World& world) {
    Object& object = world.Create("Main Camera");
    object.tag = "MainCamera";
    object.Place().SetLocalPosition({cells * cellSide / 2, 11.4f, cells * cellSide / 2 - 9});
    object.Place().SetLocalAngles({48, 0, 0});
    const auto effect = std::make_shared<Material>();
    effect->SetFloat("_On", 1);
    object.Add<Camera>().effect = effect;
}

class Game {
public:
    Game() {
        Text::SetCommonFont(SystemFont());
        Shell::AddSystems(world_);
        floor_ = std::make_unique<Floor>(world_);
        panels_ = std::make_unique<Panels>(world_);
        AddCamera(world_);
        WarmUp();
    }

    World& GetWorld() { return world_; }

    /// Until all lists have the room that they need.
    void WarmUp() {
        for (int i = 0; i < 100; ++i) RewordedFrame();
    }

    void Frame() {
        // To and fro between two walls.
        floor_->Player().velocity = ++frame_ / 45 % 2 ? glm::vec3(-3, 0, -1) : glm::vec3(3, 0, 1);
        world_.Frame(1.0f / Shell::framesPerSecond);
    }
    void RewordedFrame() {
        panels_->Reword();
        Frame();
    }

private:
    World world_;
    std::unique_ptr<Floor> floor_;
    std::unique_ptr<Panels> panels_;
    int frame_ = 0;
};

Game& TheGame() {
    static Game game;
    return game;
}

/// From the first call on, the game is drawn.
Display& TheDisplay() {
    static Shell& shell = [&]() -> Shell& {
        // Mesa then works on draw calls in a thread of its own, so that making them can be told from drawing.
        setenv("mesa_glthread", "true", 1);
        setenv("MESA_DEBUG", "silent", 1);
        static Shell opened({.title = "bench", .offscreen = true});
        TheGame().WarmUp();
        return opened;
    }();
    return shell.GetDisplay();
}

/// Runs before there is a display.
void FrameWithoutDrawing(benchmark::State& state) {
    Game& game = TheGame();
    for (auto _ : state) game.RewordedFrame();
    AtMostMilliseconds(state, 1);
}
BENCHMARK(FrameWithoutDrawing);

/// 66 cells of three objects, and the panel.
void InstancePanelOf200(benchmark::State& state) {
    World& world = TheGame().GetWorld();
    const auto panel = PanelKind().Make(66);
    Object* root = world.Find("UIRoot");
    for (auto _ : state) {
        Object& copy = world.Instance(*panel, root);
        state.PauseTiming();
        copy.Destroy();
        world.Frame(0);
        state.ResumeTiming();
    }
    AtMostMilliseconds(state, 1);
}
BENCHMARK(InstancePanelOf200);

// One frame at a time: it takes all processors, and the best of many had them for itself.

void MakeDrawCalls(benchmark::State& state) {
    Display& display = TheDisplay();
    for (auto _ : state) {
        TheGame().RewordedFrame();
        display.Show();
    }
    glFinish();
    AtMostMilliseconds(state, 1.5);
    AtMost(state, 150, display.LastCounts().calls, "calls");
}
BENCHMARK(MakeDrawCalls)->Iterations(1)->Repetitions(200);

void DrawWholeFrame(benchmark::State& state) {
    Display& display = TheDisplay();
    for (auto _ : state) {
        TheGame().RewordedFrame();
        display.Show();
        glFinish();
    }
    AtMostMilliseconds(state, 15);
}
BENCHMARK(DrawWholeFrame)->Iterations(1)->Repetitions(200);

void DrawUnchangedFrame(benchmark::State& state) {
    Display& display = TheDisplay();
    if (const char* file = std::getenv("PICTURE")) display.SavePicture(file);
    const long before = Allocations();
    for (auto _ : state) {
        TheGame().Frame();
        display.Show();
        glFinish();
    }
    AtMost(state, 0, PerIteration(state, Allocations() - before), "allocations");
}
BENCHMARK(DrawUnchangedFrame)->Iterations(100)->Repetitions(1);

} // namespace
