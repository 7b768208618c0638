/*
 * Measures the work of the interface itself: painting it unchanged, with new texts and while
 * panels move, finding what a pointer hits, reading a place and copying panels. Each benchmark
 * builds a Screenful of its own, whose world, interface and list of texts it then changes
 * directly. TableFont lays out plain squares and CountingPainter only counts, which keeps glyph
 * drawing and the graphics card out of the figures.
 */
#include "benchmarks/common/Limits.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

// The interface of the finished game: 60 panels with 4,000 objects, 300 of them shown.

using namespace engine;

namespace {

/// As much work as finding glyphs that have been drawn before.
class TableFont : public Font {
public:
    void Layout(std::string_view text, const TextStyle& style, TextBlock& into) const override {
        into.runs.resize(1);
        // The run keeps a pointer to the font's own texture, so the font must outlive the block.
        into.runs[0].texture = &texture;
        // Clearing keeps the memory of the vector, so laying out a text of the same length again
        // needs no allocation.
        into.runs[0].quads.clear();
        float x = 0;
        // Each Chinese character in the texts here takes three bytes of UTF-8, so a step of 3
        // makes one quad for each: 15 bytes give five quads. Measure divides by 3 in the same way,
        // and the two widths agree only for lengths that 3 divides.
        for (std::size_t at = 0; at < text.size(); at += 3, x += style.size)
            into.runs[0].quads.push_back(
                {{glm::vec2(x, 0), {x, style.size}, {x + style.size, style.size}, {x + style.size, 0}},
                 {},
                 style.color});
        into.size = {x, style.size};
    }
    glm::vec2 Measure(std::string_view text, const TextStyle& style) const override {
        return {static_cast<float>(text.size()) / 3 * style.size, style.size};
    }

private:
    Texture texture{{1, 1}};
};

class CountingPainter : public Painter {
public:
    void Paint(const Texture&, std::span<const PaintedQuad> quads) override { count += quads.size(); }
    void PaintTriangles(std::span<const glm::vec2> corners, const Color&) override { count += corners.size(); }
    void PushClip(const glm::vec4&) override {}
    void PopClip() override {}

    std::size_t count = 0;
};

class Screenful {
public:
    Screenful() {
        // The font and the sprite are ready before the first panel is added, since the cells use
        // the sprite and the texts the common font.
        Text::SetCommonFont(std::make_shared<TableFont>());
        sprite->texture = std::make_shared<Texture>(glm::ivec2(1, 1));
        sprite->size = {40, 40};
        sprite->border = glm::vec4(14);
        root.Add<Canvas>();
        for (int i = 0; i < 60; ++i) AddPanel(i < 4 ? 75 : 66).SetActive(i < 4);
    }

    // Members are initialised in the order of their declaration, so the world must stay ahead of
    // the interface and the root, which are taken from it.
    World world;
    Interface& interface = world.Get<Interface>();
    CountingPainter painter;
    std::vector<Text*> texts;

private:
    /// Rows of five cells, each a button with a picture and a text.
    Object& AddPanel(int objects) {
        Object& panel = Add(root, {600, 500});
        panel.Add<ColumnLayout>().spacing = 4;
        Object* row = nullptr;
        // Here i counts objects, eleven to a row: 1 is the row, 2, 4, 6, 8 and 10 are cells, each
        // followed by its text, and 12 starts the next row. The first pass always makes a row, so
        // the pointer is set before a cell needs it. An argument of 75 gives seven rows with 34
        // cells, 66 gives six rows with 30.
        for (int i = 1; i < objects; ++i) {
            if (i % 11 == 1) {
                row = &Add(panel, {0, 84});
                row->Add<RowLayout>().spacing = 4;
                continue;
            }
            Object& cell = Add(*row, {84, 84});
            cell.Add<Image>().sprite = sprite;
            cell.Add<Button>();
            Text& text = Add(cell, {80, 20}).Add<Text>();
            text.text = "守夜人短刀";
            texts.push_back(&text);
            // The text has taken a number of its own.
            ++i;
        }
        return panel;
    }

    Object& Add(Object& parent, glm::vec2 size) {
        Object& object = world.Create("Object", &parent);
        object.Add<RectTransform>().SetSize(size);
        return object;
    }

    std::shared_ptr<Sprite> sprite = std::make_shared<Sprite>();
    Object& root = world.Create("UIRoot");
};

void PaintUnchanged(benchmark::State& state) {
    Screenful screen;
    // The first painting does the work that is needed once; only the repeats have to manage
    // without allocations.
    screen.interface.Paint(screen.painter);
    const long before = Allocations();
    for (auto _ : state) screen.interface.Paint(screen.painter);
    AtMost(state, 0, PerIteration(state, Allocations() - before), "allocations");
}

void PaintWithTwentyNewTexts(benchmark::State& state) {
    Screenful screen;
    screen.interface.Paint(screen.painter);
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        // Each text changes in every frame, between six characters and four, so neither its quads
        // nor its width can be kept from the frame before. The first 20 texts all belong to the
        // first panel, which is shown.
        for (int i = 0; i < 20; ++i) screen.texts[i]->text = frame % 2 ? "血量一百二十" : "血量九十";
        screen.interface.Paint(screen.painter);
    }
}

void PaintWhileAllMoves(benchmark::State& state) {
    Screenful screen;
    float x = 0;
    for (auto _ : state) {
        // Moves the four shown panels. x rises by 1 with each of them, so the first frame uses 1
        // to 4 and the next 5 to 8; after 101 it starts again at 0. No panel keeps its place from
        // one frame to the next.
        for (int i = 0; i < 4; ++i)
            screen.world.Find("UIRoot")->Child(i)->Place().SetLocalPosition({x = x > 100 ? 0 : x + 1, 0, 0});
        screen.interface.Paint(screen.painter);
    }
}

void FindWhatIsUnderAPointer(benchmark::State& state) {
    Screenful screen;
    for (auto _ : state) benchmark::DoNotOptimize(screen.interface.HitAt({5, 5}));
}

void ReadAPlaceInALayout(benchmark::State& state) {
    Screenful screen;
    // Text 30 is in the first cell of the seventh row of the first panel, so a column layout and a
    // row layout lie above it.
    const Object& text = *screen.texts[30]->Owner();
    for (auto _ : state) benchmark::DoNotOptimize(text.Place().Position());
}

/// The first panel has 75 objects, the others have 66.
void InstanceThreePanels(benchmark::State& state) {
    Screenful screen;
    Object& root = *screen.world.Find("UIRoot");
    for (auto _ : state) {
        Object* made[3];
        // Children 0 to 2 are among the shown panels that the constructor made with 75. The copies
        // go below the same root, and are removed off the clock before the next round.
        for (int i = 0; i < 3; ++i) made[i] = &screen.world.Instance(*root.Child(i), &root);
        state.PauseTiming();
        for (Object* panel : made) panel->Destroy();
        screen.world.Frame(0.02f);
        state.ResumeTiming();
    }
}

BENCHMARK(PaintUnchanged);
BENCHMARK(PaintWithTwentyNewTexts);
BENCHMARK(PaintWhileAllMoves);
BENCHMARK(FindWhatIsUnderAPointer);
BENCHMARK(ReadAPlaceInALayout);
BENCHMARK(InstanceThreePanels);

} // namespace
