#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"

#include <glm/vec2.hpp>

#include <memory>

// A box or a flat quad with a picture on it, 1 unit wide, high and deep before the object's scale.
//
//     MeshRenderer: {shape: Box, material: Material/Wall1/sideWall, cap: 0.14}
//     MeshRenderer: {material: Material/Floor1/floor, repeat: [2, 1.62]}      # a quad
//
// It uses its material's texture, "_Color" and "_EmissionColor".
//
// A horizontal quad is drawn as a floor plate if its texture is opaque, and otherwise as a decal; upright shapes hide
// what is behind them. A quad's picture faces a camera that looks along the quad's z axis, so one that is turned by 90
// degrees about x lies on the floor.

namespace engine {

enum class MeshShape { Quad, Box };
ENUM_NAMES(MeshShape, Quad, Box)

class MeshRenderer : public Renderer {
public:
    MeshShape shape = MeshShape::Quad;
    std::shared_ptr<const Material> material;
    /// How often the texture repeats on each face.
    glm::vec2 repeat{1};
    /// The part of a box's picture, counted from below, that its top and bottom show; the upright faces
    /// show the rest. With 0 each face shows all of it.
    float cap = 0;
    /// Width of the ink line along a box's edges, in units of the screen.
    float ink = 4;
    /// True for a box that continues in a neighbour at both ends. Its upright edges get no ink line.
    bool joined = false;
    FIELDS(MeshRenderer, color, shape, material, repeat, cap, ink, joined)

    Ball Extent() const override;
    float Order(const RenderView& eye) const override;
    void Draw(RenderView& eye) const override;

private:
    /// Returns whether it is opaque.
    bool Solid() const;
    bool Lies() const;
    float Feet() const;
    Color Shown() const;
    void DrawQuad(RenderView& eye) const;
    void DrawBox(RenderView& eye) const;
};

} // namespace engine
