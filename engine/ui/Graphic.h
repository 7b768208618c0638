#pragma once

#include "engine/graphics/Painter.h"
#include "engine/graphics/Values.h"
#include "engine/motion/Colored.h"
#include "engine/scene/Component.h"
#include "engine/ui/ScreenPlace.h"

#include <glm/vec2.hpp>

#include <vector>

// What an object of the interface shows: a picture, a text. Its fields are plain data that anybody
// may change at any time. When it is painted, it compares them with those it was last painted from,
// and works its quads out anew only if something differs. An object may have several graphics; they
// lie upon each other in the order in which they were added.

namespace engine {

class Texture;

class Graphic : public Component, public Colored {
public:
    Color color;
    /// Whether it catches the pointer. What catches nothing lets it through to what lies below.
    bool raycastTarget = true;

    Color GetColor() const override { return color; }
    void SetColor(const Color& value) override { color = value; }

    /// The size that the content has by itself; texts are broken at the width, if it isn't 0.
    virtual glm::vec2 ContentSize(float width) const = 0;

    /// How its object wants it painted.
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
    /// Quads of one texture, counted from the lower left corner; none for plain colour.
    struct Layer {
        const Texture* texture = nullptr;
        std::vector<PaintedQuad> quads;
    };

    /// The next layer, empty, for Draw to fill.
    std::vector<PaintedQuad>& AddLayer(const Texture* texture);
    /// Calls TrackFields with all fields that change what is drawn.
    virtual void DetectChanges() const = 0;
    virtual void Draw(const Look& look) = 0;

    template <class Fields, class Seen> void TrackFields(const Fields& fields, Seen& seen) const {
        if (fields == seen) return;
        seen = fields;
        ++version_;
    }
    /// Grows whenever the fields were seen to differ.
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
