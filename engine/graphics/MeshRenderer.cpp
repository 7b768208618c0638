#include "engine/graphics/MeshRenderer.h"

#include "engine/graphics/RenderView.h"
#include "engine/graphics/TexturePages.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <array>
#include <cmath>

// A face is drawn as a grid of cells: light is computed at their corners, and a repeating texture restarts at a cell's
// edge. A face that no lamp reaches is divided only by the texture's repeats.

namespace engine {

namespace {

constexpr Color kInkColor{27 / 255.0f, 24 / 255.0f, 38 / 255.0f, 1};
constexpr Color kTransparent{0, 0, 0, 0};
constexpr float kCellSize = 1.5f;
constexpr int kMaxCells = 64;

/// One cell's range along a side of a face and in the texture, both from 0 to 1.
struct Cell {
    float from;
    float to;
    float texelFrom;
    float texelTo;
};

struct Cells {
    std::array<Cell, kMaxCells> cells;
    int count = 0;
};

Cells Split(float length, float repeat, bool lit) {
    Cells split;
    for (float tile = 0; tile < repeat; ++tile) {
        const float share = std::min(repeat - tile, 1.0f);
        const int parts = lit ? std::max(1, static_cast<int>(std::ceil(length * share / repeat / kCellSize))) : 1;
        for (int part = 0; part < parts && split.count < kMaxCells; ++part) {
            const float from = share * static_cast<float>(part) / static_cast<float>(parts);
            const float to = share * static_cast<float>(part + 1) / static_cast<float>(parts);
            split.cells[split.count++] = {(tile + from) / repeat, (tile + to) / repeat, from, to};
        }
    }
    return split;
}

struct Corner {
    glm::vec4 position;
    std::uint32_t color;
    std::uint32_t glow;
};

} // namespace

struct MeshRenderer::Face {
    /// The lower left corner, seen from the front.
    glm::vec3 corner;
    glm::vec3 right;
    glm::vec3 up;
    /// The range of the texture's height that the face shows, from the bottom.
    float texelFrom = 0;
    float texelTo = 1;
};

Color MeshRenderer::Shown() const {
    return material ? material->GetColor("_Color") * color : color;
}

bool MeshRenderer::Solid() const {
    return Shown().a >= 1 && (!material || !material->texture || material->texture->Opaque());
}

bool MeshRenderer::Lies() const {
    if (shape == MeshShape::Box) return false;
    const glm::vec3 normal(Owner()->Place().ToWorld()[2]);
    return std::abs(normal.y) > 0.9f * glm::length(normal);
}

/// Returns the z of the mesh's edge that is nearest to the camera.
float MeshRenderer::Feet() const {
    const glm::mat4& place = Owner()->Place().ToWorld();
    if (shape == MeshShape::Quad) return place[3].z - place[1].z / 2;
    return place[3].z - (std::abs(place[0].z) + std::abs(place[1].z) + std::abs(place[2].z)) / 2;
}

Ball MeshRenderer::Extent() const {
    const glm::mat4& place = Owner()->Place().ToWorld();
    const float depth = shape == MeshShape::Box ? glm::dot(place[2], place[2]) : 0;
    return {glm::vec3(place[3]), std::sqrt(glm::dot(place[0], place[0]) + glm::dot(place[1], place[1]) + depth) / 2};
}

float MeshRenderer::Order(const RenderView& eye) const {
    if (!Lies()) return Feet() - eye.Position().z;
    return Solid() ? 3e6f : 2e6f - 1000 * Owner()->Place().Position().y;
}

void MeshRenderer::Draw(RenderView& eye) const {
    if (Shown().a <= 0) return;
    eye.LightUp(Extent());
    shape == MeshShape::Box ? DrawBox(eye) : DrawQuad(eye);
}

void MeshRenderer::DrawQuad(RenderView& eye) const {
    const glm::mat4& place = Owner()->Place().ToWorld();
    const glm::vec3 right(place[0]), up(place[1]);
    View& view = eye.Into();
    DrawFace(eye,
             Lies()    ? view.ground
             : Solid() ? view.solids
                       : view.standing,
             {glm::vec3(place[3]) - (right + up) / 2.0f, right, up});
}

void MeshRenderer::DrawBox(RenderView& eye) const {
    const glm::mat4& place = Owner()->Place().ToWorld();
    const glm::vec3 middle(place[3]);
    glm::vec3 x = glm::vec3(place[0]) / 2.0f, y = glm::vec3(place[1]) / 2.0f;
    const glm::vec3 z = glm::vec3(place[2]) / 2.0f;
    // The texture stays upright however the box is turned.
    if (y.y < 0) x = -x, y = -y;

    enum Side { Front, Back, Left, Right, Top, Bottom };
    const float upright = cap, lying = cap > 0 ? cap : 1;
    // The narrow ends of a wall use the texture of its top.
    const bool isWall = glm::length(z) < 0.2f * glm::length(x);
    const float endFrom = isWall ? 0 : upright, endTo = isWall ? lying : 1;
    const Face faces[] = {
        {middle - x - y - z, 2.0f * x, 2.0f * y, upright, 1},
        {middle + x - y + z, -2.0f * x, 2.0f * y, upright, 1},
        {middle - x - y + z, -2.0f * z, 2.0f * y, endFrom, endTo},
        {middle + x - y - z, 2.0f * z, 2.0f * y, endFrom, endTo},
        {middle - x + y - z, 2.0f * x, 2.0f * z, 0, lying},
        {middle - x - y + z, 2.0f * x, -2.0f * z, 0, lying},
    };
    const glm::vec3 outward[] = {-z, z, -x, x, y, -y};

    View& view = eye.Into();
    DrawList& into = Solid() ? view.solids : view.standing;
    bool seen[6];
    for (int side = 0; side < 6; ++side) {
        seen[side] = glm::dot(outward[side], eye.Position() - middle - outward[side]) > 0;
        if (seen[side]) DrawFace(eye, into, faces[side]);
    }

    if (ink <= 0) return;
    // An edge is drawn if one of its two sides faces the camera.
    struct Edge {
        Side one, other;
        glm::vec3 along;
    };
    const Edge edges[] = {{Front, Top, x},  {Front, Bottom, x}, {Back, Top, x},  {Back, Bottom, x},
                          {Front, Left, y}, {Front, Right, y},  {Back, Left, y}, {Back, Right, y},
                          {Left, Top, z},   {Left, Bottom, z},  {Right, Top, z}, {Right, Bottom, z}};
    const float alpha = Shown().a;
    const std::uint32_t packed = Color{kInkColor.r * alpha, kInkColor.g * alpha, kInkColor.b * alpha, alpha}.Packed();
    for (const Edge& edge : edges) {
        if (!seen[edge.one] && !seen[edge.other]) continue;
        // Wall pieces in a row should look like one wall, so their seams get no line.
        const bool isSeam = (isWall && edge.other == Top && edge.along == z) || (joined && edge.along == y);
        if (isSeam) continue;
        const glm::vec3 at = middle + outward[edge.one] + outward[edge.other];
        eye.DrawLine(Solid() ? view.lines : view.standing, at - edge.along, at + edge.along, ink, packed);
    }
}

void MeshRenderer::DrawFace(RenderView& eye, DrawList& into, const Face& face) const {
    const TexturePlace picture =
        material && material->texture ? eye.Pages().PlaceOf(*material->texture) : eye.Pages().White();
    const Color shown = Shown(), glow = material ? material->GetColor("_EmissionColor", kTransparent) : kTransparent;
    const float alpha = shown.a;
    const bool lit = eye.Lit();
    const bool leans = &into == &eye.Into().standing && shape == MeshShape::Quad;
    const float feet = leans ? Feet() : 0;
    const Cells across = Split(glm::length(face.right), repeat.x, lit),
                upward = Split(glm::length(face.up), repeat.y, lit);

    const auto corner = [&](float x, float y) -> Corner {
        const glm::vec3 point = face.corner + face.right * x + face.up * y;
        const Light light = eye.LightAt(point);
        glm::vec4 projected = eye.Project(point);
        if (leans) projected = eye.AsUpright(projected, point, feet);
        const glm::vec3 bright = light.brightness * alpha, warm = light.warmth + glm::vec3(glow.r, glow.g, glow.b);
        return {projected, Color{shown.r * bright.r, shown.g * bright.g, shown.b * bright.b, alpha}.Packed(),
                (Color{warm.r, warm.g, warm.b, 0}.Packed()) | picture.layer << 24};
    };
    const auto row = [&](float y, std::array<Corner, kMaxCells + 1>& corners) {
        corners[0] = corner(0, y);
        for (int i = 0; i < across.count; ++i) corners[i + 1] = corner(across.cells[i].to, y);
    };

    std::array<Corner, kMaxCells + 1> rows[2];
    row(0, rows[0]);
    for (int j = 0; j < upward.count; ++j) {
        const Cell& high = upward.cells[j];
        const auto &below = rows[j % 2], &above = rows[(j + 1) % 2];
        row(high.to, rows[(j + 1) % 2]);
        const float height = face.texelTo - face.texelFrom;
        const float bottom = 1 - face.texelFrom - height * high.texelFrom,
                    top = 1 - face.texelFrom - height * high.texelTo;
        for (int i = 0; i < across.count; ++i) {
            const Cell& wide = across.cells[i];
            const auto vertex = [&](const Corner& at, float u, float v) {
                return Vertex{at.position, picture.At({u, v}), at.color, at.glow};
            };
            if (RenderView::Misses(
                    {below[i].position, above[i].position, above[i + 1].position, below[i + 1].position}))
                continue;
            Vertex* vertices = into.AddQuad(picture.source);
            vertices[0] = vertex(below[i], wide.texelFrom, bottom);
            vertices[1] = vertex(above[i], wide.texelFrom, top);
            vertices[2] = vertex(above[i + 1], wide.texelTo, top);
            vertices[3] = vertex(below[i + 1], wide.texelTo, bottom);
        }
    }
}

} // namespace engine
