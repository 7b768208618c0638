/*
 * Gives the interface tests a world with a canvas, a font with predictable sizes and a painter
 * that remembers what it is asked to draw. A test adds objects by their place on the screen, sends
 * input through Do or Tap, and then compares BoxOf or Painted with the Box matcher. Do runs one
 * frame after its events, while Painted paints without a frame, so changes made directly by a test
 * are seen as they stand.
 */
#pragma once

#include "engine/base/Text.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

/// A font whose glyphs are squares of the font size, without line spacing.
class SquareFont : public Font {
public:
    // A block may be used again, so its single run is replaced and loses its old quads. An empty
    // text leaves that run without quads. The run points to this font's texture, so the font has
    // to outlive the block.
    void Layout(std::string_view text, const TextStyle& style, TextBlock& into) const override {
        into.runs.resize(1);
        into.runs[0] = {&texture, {}};
        into.size = Walk(text, style, [&](glm::vec2 upperLeft) {
            const glm::vec2 a = upperLeft - glm::vec2(0, style.size), b = upperLeft + glm::vec2(style.size, 0);
            into.runs[0].quads.push_back({{a, {a.x, b.y}, b, {b.x, a.y}}, {0, 0, 1, 1}, style.color});
        });
    }
    glm::vec2 Measure(std::string_view text, const TextStyle& style) const override {
        return Walk(text, style, [](glm::vec2) {});
    }

private:
    // Shared by Layout and Measure so that both break lines alike. It visits the upper left corner
    // of each glyph, with y falling from 0, and returns the size of the text. A width of 0 or less
    // means no wrapping. At size 20 and width 100 the sixth glyph would end at 120, so it starts a
    // line at y = -20.
    template <class Visit> static glm::vec2 Walk(std::string_view text, const TextStyle& style, Visit visit) {
        glm::vec2 end(0), size(0, text.empty() ? 0 : style.size);
        for (std::size_t at = 0; at < text.size(); NextCharacter(text, at)) {
            if (style.width > 0 && end.x + style.size > style.width) {
                end = {0, end.y - style.size};
                size.y += style.size;
            }
            visit(end);
            end.x += style.size;
            size.x = std::max(size.x, end.x);
        }
        return size;
    }

    Texture texture{{1, 1}};
};

/// Records the bounding box of each painted quad, from its lower left to its upper right corner.
class RecordingPainter : public Painter {
public:
    struct Painted {
        glm::vec4 box;
        Color color;
        glm::vec4 region{0};
    };
    std::vector<Painted> painted;
    std::vector<glm::vec4> clips;

    void Paint(const Texture&, std::span<const PaintedQuad> quads) override {
        for (const PaintedQuad& quad : quads) Add(quad.corners, quad.color, quad.region);
    }
    void PaintTriangles(std::span<const glm::vec2> corners, const Color& color) override { Add(corners, color, {}); }
    void PushClip(const glm::vec4& rectangle) override { clips.push_back(rectangle); }
    void PopClip() override {}

private:
    // Needs at least one corner, since the first one starts both bounds. Triangles painted in one
    // call are recorded as a single box, and a turned quad as the upright box around it.
    void Add(std::span<const glm::vec2> corners, const Color& color, const glm::vec4& region) {
        glm::vec2 lower = corners[0], upper = corners[0];
        for (glm::vec2 corner : corners) lower = glm::min(lower, corner), upper = glm::max(upper, corner);
        painted.push_back({{lower, upper}, color, region});
    }
};

/// A world with a canvas of 1280 x 720 units.
class Stage : public testing::Test {
protected:
    // The members below are already built when this runs, but objects added by a derived class or
    // a test come later and find the font in place.
    Stage() { Text::SetCommonFont(std::make_shared<SquareFont>()); }

    /// Adds an object of that size, centred on a screen position.
    Object& Add(std::string name, glm::vec2 middle, glm::vec2 size, Object* parent = nullptr) {
        Object& object = world.Create(std::move(name), parent ? parent : &root);
        auto& rect = object.Add<RectTransform>();
        rect.SetSize(size);
        // FromScreen counts from the parent's pivot, while a new rectangle is anchored to the
        // parent's middle. The object therefore lands on the given place only if the parent has
        // its pivot in the middle. The parent needs a RectTransform.
        rect.SetAnchoredPosition(RectTransform::Of(object.Parent())->FromScreen(middle));
        return object;
    }
    /// Like Add, but with a plain image, which catches pointers.
    Object& AddBox(std::string name, glm::vec2 middle, glm::vec2 size, Object* parent = nullptr) {
        Object& object = Add(std::move(name), middle, size, parent);
        object.Add<Image>();
        return object;
    }

    /// Returns the rectangle's lower left and upper right corner on the screen.
    static glm::vec4 BoxOf(const Object& object) {
        const RectTransform& rect = *RectTransform::Of(&object);
        // Local coordinates start at the pivot, so the lower left corner lies at minus pivot times
        // size. For a turned rectangle the result is two opposite corners, not its bounds.
        const glm::vec2 lower = -rect.Pivot() * rect.Size();
        return {rect.ToScreen(lower), rect.ToScreen(lower + rect.Size())};
    }

    void Do(std::initializer_list<InputEvent> events) {
        for (const InputEvent& event : events) interface.Push(event);
        world.Frame(0.02f);
    }
    void Tap(glm::vec2 place) { Do({InputEvent::Down(place), InputEvent::Up(place)}); }

    std::vector<RecordingPainter::Painted> Painted() {
        RecordingPainter painter;
        interface.Paint(painter);
        return painter.painted;
    }

    // The order of these members matters, because each is initialised from ones above it: the
    // interface and the root from the world, the canvas from the root.
    World world;
    Interface& interface = world.Get<Interface>();
    Object& root = world.Create("UIRoot");
    Canvas& canvas = root.Add<Canvas>();
};

MATCHER_P4(Box, left, bottom, right, top, "") {
    const glm::vec4 wanted(left, bottom, right, top);
    const glm::vec4 off = glm::abs(arg - wanted);
    *result_listener << "is " << arg.x << ", " << arg.y << ", " << arg.z << ", " << arg.w;
    // Each side may be off by less than 0.01 units to allow for rounding. A NaN fails the
    // comparison.
    return off.x < 0.01f && off.y < 0.01f && off.z < 0.01f && off.w < 0.01f;
}
