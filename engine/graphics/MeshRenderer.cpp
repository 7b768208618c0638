#include "engine/graphics/MeshRenderer.h"

#include "engine/graphics/RenderView.h"
#include "engine/graphics/TexturePages.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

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

struct Face {
    /// The lower left corner, seen from the front.
    glm::vec3 corner;
    glm::vec3 right;
    glm::vec3 up;
    /// The range of the texture's height that the face shows, from the bottom.
    float texelFrom = 0;
    float texelTo = 1;

    /// Converts a share of the face's range to a texture coordinate, which counts from the top.
    float TexelAt(float share) const { return 1 - texelFrom - (texelTo - texelFrom) * share; }
};

/// Adds the faces of one mesh to a draw list.
struct FacePainter {
    RenderView& eye;
    DrawList& into;
    TexturePlace picture;
    glm::vec2 repeat;
    Color tint;
    Color glow;
    /// Set for a quad that is given the depth of this z, as if it stood upright there.
    std::optional<float> feet;

    void Paint(const Face& face) const {
        const Cells across = Split(glm::length(face.right), repeat.x, eye.Lit());
        const Cells upward = Split(glm::length(face.up), repeat.y, eye.Lit());
        Row rows[2];
        LightRow(face, across, 0, rows[0]);
        for (int i = 0; i < upward.count; ++i) {
            const Cell& cell = upward.cells[i];
            Row &below = rows[i % 2], &above = rows[(i + 1) % 2];
            LightRow(face, across, cell.to, above);
            AddCellsBetween(below, above, across, face.TexelAt(cell.texelFrom), face.TexelAt(cell.texelTo));
        }
    }

private:
    /// A projected and lit point of the grid, which up to four cells share.
    struct Corner {
        glm::vec4 position;
        std::uint32_t color;
        std::uint32_t glow;
    };
    using Row = std::array<Corner, kMaxCells + 1>;

    Corner LightCorner(const glm::vec3& point) const {
        const Light light = eye.LightAt(point);
        const glm::vec4 projected = eye.Project(point);
        const glm::vec3 bright = light.brightness * tint.a, warm = light.warmth + glm::vec3(glow.r, glow.g, glow.b);
        return {feet ? eye.AsUpright(projected, point, *feet) : projected,
                Color{tint.r * bright.r, tint.g * bright.g, tint.b * bright.b, tint.a}.Packed(),
                Color{warm.r, warm.g, warm.b, 0}.Packed() | picture.layer << 24};
    }

    void LightRow(const Face& face, const Cells& across, float y, Row& row) const {
        for (int i = 0; i <= across.count; ++i) {
            const float x = i == 0 ? 0 : across.cells[i - 1].to;
            row[i] = LightCorner(face.corner + face.right * x + face.up * y);
        }
    }

    void AddCellsBetween(const Row& below, const Row& above, const Cells& across, float bottom, float top) const {
        const auto vertex = [this](const Corner& at, float u, float v) {
            return Vertex{at.position, picture.At({u, v}), at.color, at.glow};
        };
        for (int i = 0; i < across.count; ++i) {
            if (RenderView::Misses(
                    {below[i].position, above[i].position, above[i + 1].position, below[i + 1].position}))
                continue;
            const Cell& cell = across.cells[i];
            Vertex* vertices = into.AddQuad(picture.source);
            vertices[0] = vertex(below[i], cell.texelFrom, bottom);
            vertices[1] = vertex(above[i], cell.texelFrom, top);
            vertices[2] = vertex(above[i + 1], cell.texelTo, top);
            vertices[3] = vertex(below[i + 1], cell.texelTo, bottom);
        }
    }
};

FacePainter PainterFor(const MeshRenderer& mesh, const Color& tint, RenderView& eye, DrawList& into) {
    const Material* material = mesh.material.get();
    const bool hasTexture = material && material->texture;
    return {.eye = eye,
            .into = into,
            .picture = hasTexture ? eye.Pages().PlaceOf(*material->texture) : eye.Pages().White(),
            .repeat = mesh.repeat,
            .tint = tint,
            .glow = material ? material->GetColor("_EmissionColor", kTransparent) : kTransparent};
}

enum Side { Front, Back, Left, Right, Top, Bottom };
constexpr Side kSides[] = {Front, Back, Left, Right, Top, Bottom};

/// A box in the world, as one camera sees it.
struct Box {
    glm::vec3 middle;
    /// From the middle to the right side, the top and the back.
    glm::vec3 x, y, z;
    bool isWall;
    /// From the middle to each side.
    std::array<glm::vec3, 6> outward;
    std::array<bool, 6> facesCamera;

    Box(const glm::mat4& toWorld, const glm::vec3& camera)
        : middle(toWorld[3]), x(toWorld[0] / 2.0f), y(toWorld[1] / 2.0f), z(toWorld[2] / 2.0f),
          isWall(glm::length(z) < 0.2f * glm::length(x)) {
        // The texture stays upright however the box is turned.
        if (y.y < 0) x = -x, y = -y;
        outward = {-z, z, -x, x, y, -y};
        for (const Side side : kSides) facesCamera[side] = glm::dot(outward[side], camera - middle - outward[side]) > 0;
    }
};

void DrawFaces(const Box& box, float cap, const FacePainter& painter) {
    const glm::vec3 &middle = box.middle, &x = box.x, &y = box.y, &z = box.z;
    const float upright = cap, lying = cap > 0 ? cap : 1;
    // The narrow ends of a wall use the texture of its top.
    const float endFrom = box.isWall ? 0 : upright, endTo = box.isWall ? lying : 1;
    const Face faces[] = {
        {middle - x - y - z, 2.0f * x, 2.0f * y, upright, 1},
        {middle + x - y + z, -2.0f * x, 2.0f * y, upright, 1},
        {middle - x - y + z, -2.0f * z, 2.0f * y, endFrom, endTo},
        {middle + x - y - z, 2.0f * z, 2.0f * y, endFrom, endTo},
        {middle - x + y - z, 2.0f * x, 2.0f * z, 0, lying},
        {middle - x - y + z, 2.0f * x, -2.0f * z, 0, lying},
    };
    for (const Side side : kSides)
        if (box.facesCamera[side]) painter.Paint(faces[side]);
}

/// Draws an ink line along each edge that has a side facing the camera.
void DrawEdges(const Box& box, const MeshRenderer& mesh, float opacity, RenderView& eye, DrawList& into) {
    struct Edge {
        Side one, other;
        glm::vec3 along;
    };
    const glm::vec3 &x = box.x, &y = box.y, &z = box.z;
    const Edge edges[] = {{Front, Top, x},  {Front, Bottom, x}, {Back, Top, x},  {Back, Bottom, x},
                          {Front, Left, y}, {Front, Right, y},  {Back, Left, y}, {Back, Right, y},
                          {Left, Top, z},   {Left, Bottom, z},  {Right, Top, z}, {Right, Bottom, z}};
    const std::uint32_t color = kInkColor.WithAlpha(opacity).Premultiplied().Packed();
    for (const Edge& edge : edges) {
        if (!box.facesCamera[edge.one] && !box.facesCamera[edge.other]) continue;
        // Wall pieces in a row should look like one wall, so their seams get no line.
        const bool isSeam = (box.isWall && edge.other == Top && edge.along == z) || (mesh.joined && edge.along == y);
        if (isSeam) continue;
        const glm::vec3 at = box.middle + box.outward[edge.one] + box.outward[edge.other];
        eye.DrawLine(into, at - edge.along, at + edge.along, mesh.ink, color);
    }
}

} // namespace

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

/// Returns the z of a quad's lower edge, or of a box's side that is nearest to the camera.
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
    View& view = eye.Into();
    DrawList& into = Lies() ? view.ground : Solid() ? view.solids : view.standing;
    FacePainter painter = PainterFor(*this, Shown(), eye, into);
    if (&into == &view.standing) painter.feet = Feet();

    const glm::mat4& place = Owner()->Place().ToWorld();
    const glm::vec3 right(place[0]), up(place[1]);
    painter.Paint({glm::vec3(place[3]) - (right + up) / 2.0f, right, up});
}

void MeshRenderer::DrawBox(RenderView& eye) const {
    View& view = eye.Into();
    const Box box(Owner()->Place().ToWorld(), eye.Position());
    const Color tint = Shown();
    const bool isSolid = Solid();
    DrawFaces(box, cap, PainterFor(*this, tint, eye, isSolid ? view.solids : view.standing));
    if (ink > 0) DrawEdges(box, *this, tint.a, eye, isSolid ? view.lines : view.standing);
}

} // namespace engine
