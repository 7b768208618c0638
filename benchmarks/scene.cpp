/*
 * Measures what a tree of objects costs: copying it into a World, reading one from packed bytes,
 * and running a frame of a full world. MakePanel builds the source tree in memory for
 * InstancePanel and Frame, while ReadTemplate writes its tree as JSON, packs it once and times
 * only the reading. The component classes give the copies fields, references and per-frame work to
 * deal with. Frame counts allocations instead of holding to a time.
 */
#include "benchmarks/common/Limits.h"
#include "engine/base/VectorValues.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

// Components of the size and kind that a panel is made of.

class Rectangle : public Component, public Placer {
public:
    glm::vec2 anchor{0.5f}, pivot{0.5f}, position{0}, size{100};

    void UpdatePlace() override {}

    FIELDS(Rectangle, anchor, pivot, position, size)
};

class Picture : public Component {
public:
    std::string sprite = "Sprites/Common/PanelBackground";
    glm::vec4 color{1};
    bool catchesTouches = true;

    FIELDS(Picture, sprite, color, catchesTouches)
};

class Panel : public Component {
public:
    std::vector<Ref<Object>> parts;
    Ref<Picture> background;
    int frames = 0;

    void OnFrame(float) override { ++frames; }

    FIELDS(Panel, parts, background)
};

class Figure : public Component {
public:
    float way = 0;

    void OnFrame(float seconds) override {
        // The way grows by the seconds of each frame and Blink sets it back to 0 about every half
        // second, so local x stays between 0 and roughly 0.5.
        way += seconds;
        Owner()->Place().SetLocalPosition({way, 0, 0});
    }
    void OnShown() override { StartRoutine(Blink()); }

    FIELDS(Figure, way)

private:
    Routine Blink() {
        for (;;) {
            // This wait hands control back in each round; without it the endless loop would never
            // let the frame finish.
            co_await Seconds(0.5f);
            way = 0;
        }
    }
};

/// 200 objects, ten to a row, each with a rectangle and a picture.
std::unique_ptr<Object> MakePanel(int objects) {
    auto root = std::make_unique<Object>("Panel_Bag");
    Panel& panel = root->Add<Panel>();
    Object* row = root.get();
    for (int i = 1; i < objects; ++i) {
        // Objects 1, 11, 21 and so on go below the root and start a row; the nine after each go
        // below that row. The root counts too, so 200 objects are the root and 1 to 199, in 20
        // rows, the last with nine objects.
        Object& object = (i % 10 == 1 ? root.get() : row)->Adopt(std::make_unique<Object>("Cell" + std::to_string(i)));
        if (i % 10 == 1) row = &object;
        object.Add<Rectangle>();
        panel.background = &object.Add<Picture>();
        if (i % 10 == 1) panel.parts.push_back(&object);
    }
    return root;
}

void InstancePanel(benchmark::State& state) {
    const std::unique_ptr<Object> panel = MakePanel(static_cast<int>(state.range(0)));
    World world;
    for (auto _ : state) {
        Object& instance = world.Instance(*panel);
        // Removing the copy and the frame after it run off the clock, so the time is that of
        // Instance alone.
        state.PauseTiming();
        instance.Destroy();
        world.Frame(0);
        state.ResumeTiming();
    }
}
BENCHMARK(InstancePanel)->Arg(200)->Arg(4000);

/// The same tree from its file.
void ReadTemplate(benchmark::State& state) {
    // The JSON below names its classes by text, so they are registered before it is read.
    ComponentTypes::Add<Rectangle>();
    ComponentTypes::Add<Picture>();
    ComponentTypes::Add<Panel>();
    std::string children;
    for (int i = 0; i < state.range(0); ++i) {
        children += (i ? "," : "") + std::string(R"({"name": "Cell)") + std::to_string(i) + R"(", "components": [
            {"class": "Rectangle", "fields": {"anchor": [0.5, 1], "position": [16, -20], "size": [300, 40]}},
            {"class": "Picture", "fields": {"sprite": "Sprites/BagUI/Cell", "color": [1, 1, 1, 0.5]}}]})";
    }
    const std::string bytes = Template::Pack(*ParseJson(R"({"name": "Panel", "children": [)" + children + "]}"));
    for (auto _ : state) benchmark::DoNotOptimize(ResourceKind<Template>::Read("Panel", bytes));
}
BENCHMARK(ReadTemplate)->Arg(200)->Arg(4000);

/// 60 panels of 67 objects, five of them shown, and a floor of 25 rooms with 230 objects, 30 of them moving.
void Frame(benchmark::State& state) {
    World world;
    const std::unique_ptr<Object> panel = MakePanel(67);
    for (int i = 0; i < 60; ++i) world.Instance(*panel).SetActive(i < 5);
    Object& floor = world.Create("Floor");
    for (int i = 0; i < 230; ++i) {
        Object& object = world.Create("Thing", &floor);
        if (i < 30) object.Add<Figure>();
        world.Create("Shadow", &object);
    }
    world.Frame(0.022f);
    // Counted only after one full frame, so that what the world allocates the first time doesn't
    // break the limit of 0.
    const long before = Allocations();
    for (auto _ : state) world.Frame(0.022f);
    AtMost(state, 0, PerIteration(state, Allocations() - before), "allocations");
}
BENCHMARK(Frame);

} // namespace
