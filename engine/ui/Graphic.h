#pragma once

#include "engine/graphics/Painter.h"
#include "engine/graphics/Values.h"
#include "engine/motion/Colored.h"
#include "engine/scene/Component.h"
#include "engine/ui/ScreenPlace.h"

#include <glm/vec2.hpp>

#include <vector>

// The base of what an interface object draws, such as an image or a text. Its fields are plain data that anybody may
// change at any time. When it is painted, it compares them with the last painted values, and rebuilds its quads only if
// they differ. An object's graphics are drawn in the order in which they were added.

namespace engine {

class Texture;

class Graphic : public Component, public Colored {
public:
    Color color;
    /// Whether it catches pointers. If not, they pass through to what is behind it.
    bool raycastTarget = true;

    Color GetColor() const override { return color; }
    void SetColor(const Color& value) override { color = value; }

    /// Returns the content's preferred size. Texts wrap at the width, unless it is 0.
    virtual glm::vec2 ContentSize(float width) const = 0;

    /// The placement and style that the graphic is painted with.
    struct Look {
        /// The lower left corner.
        ScreenPlace place;
        glm::vec2 size{0};
        Color color;
        float opacity = 1;
        /// How far a button is pressed down, which hides that much of its shadow.
        float sunk = 0;

        bool operator==(const Look&) const = default;
    };
    virtual void Paint(Painter& painter, const Look& look);

    FIELDS(Graphic, color, raycastTarget)

protected:
    /// The quads of one texture. Draw gives them relative to the lower left corner, and Paint moves them onto the
    /// screen. The texture is null for plain colour.
    struct Layer {
        const Texture* texture = nullptr;
        std::vector<PaintedQuad> quads;
    };

    /// Appends an empty layer for Draw to fill.
    std::vector<PaintedQuad>& AddLayer(const Texture* texture);
    /// Calls TrackFields with all fields that change what is drawn.
    virtual void DetectChanges() const = 0;
    virtual void Draw(const Look& look) = 0;

    template <class Fields, class Seen> void TrackFields(const Fields& fields, Seen& seen) const {
        if (fields == seen) return;
        seen = fields;
        ++version_;
    }
    /// Returns a number that grows whenever DetectChanges finds a change.
    unsigned Version() const { return version_; }

private:
    void PaintPlain(Painter& painter, const std::vector<PaintedQuad>& quads) const;

    std::vector<Layer> layers_;
    std::size_t used_ = 0;
    Look painted_;
    unsigned paintedVersion_ = 0;
    mutable unsigned version_ = 1;
};

} // namespace engine
