#include "engine/ui/Image.h"

#include "engine/ui/RectTransform.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

// An image is drawn as patches: axis-aligned rectangles, each with its region of the texture. A sprite without borders
// is one patch, and a nine-sliced one up to nine. A horizontal fill clips the patches at a vertical line. A radial
// fill, which needs a sprite without borders, draws the whole quarters and, for the last one, a rectangle and a right
// triangle. That triangle is a patch with two corners in one place.

namespace engine {

namespace {

struct Patch {
    glm::vec2 lower;
    glm::vec2 upper;
    /// Left, top, right, bottom in the texture.
    glm::vec4 region;

    glm::vec2 Size() const { return upper - lower; }

    /// Returns the part between two points, given as fractions from the lower left corner.
    Patch Part(glm::vec2 from, glm::vec2 to) const {
        const glm::vec2 leftBottom = glm::mix(glm::vec2(region.x, region.w), glm::vec2(region.z, region.y), from);
        const glm::vec2 rightTop = glm::mix(glm::vec2(region.x, region.w), glm::vec2(region.z, region.y), to);
        return {lower + Size() * from, lower + Size() * to, {leftBottom.x, rightTop.y, rightTop.x, leftBottom.y}};
    }
};

class PatchPainter {
public:
    /// Moves the patches down by `drop`, and leaves out what of them lies above `top` before that.
    PatchPainter(std::vector<PaintedQuad>& quads, const Color& color, float drop = 0, float top = INFINITY)
        : quads_(quads), color_(color), drop_(0, -drop), top_(top) {}

    void Add(const Patch& patch) {
        if (patch.lower.y >= top_) return;
        AddWhole(patch.upper.y <= top_ ? patch : patch.Part({0, 0}, {1, (top_ - patch.lower.y) / patch.Size().y}));
    }

    /// Adds the upper left half of a patch.
    void AddTriangle(const Patch& patch) {
        AddWhole(patch);
        quads_.back().corners[3] = quads_.back().corners[0];
    }

private:
    void AddWhole(const Patch& patch) {
        const glm::vec2 a = patch.lower + drop_, b = patch.upper + drop_;
        quads_.push_back({{a, {a.x, b.y}, b, {b.x, a.y}}, patch.region, color_});
    }

    std::vector<PaintedQuad>& quads_;
    Color color_;
    glm::vec2 drop_;
    float top_;
};

void AddLeftOf(float line, const Patch& patch, PatchPainter& painter) {
    if (patch.lower.x >= line || patch.Size().x <= 0 || patch.Size().y <= 0) return;
    const float shown = std::min((line - patch.lower.x) / patch.Size().x, 1.0f);
    painter.Add(shown == 1 ? patch : patch.Part({0, 0}, {shown, 1}));
}

/// The nine-slice cuts along one axis, and the range of the sprite between them: both borders, and as much of the
/// middle as fits. A middle that is too long is cropped, and one that is too short is stretched.
struct Cuts {
    float place[4];
    float from[3];
    float to[3];

    Cuts(float length, float sprite, float first, float last) {
        // Borders shrink together when there is too little room for them.
        const float shrink = std::min(length / std::max(first + last, 1.0f), 1.0f);
        const float middle = sprite - first - last, room = length - (first + last) * shrink;
        const float unused = std::max(middle - room, 0.0f) / 2;
        const float places[] = {0, first * shrink, length - last * shrink, length};
        std::copy(std::begin(places), std::end(places), place);
        from[0] = 0, to[0] = first / sprite;
        from[1] = (first + unused) / sprite, to[1] = (sprite - last - unused) / sprite;
        from[2] = (sprite - last) / sprite, to[2] = 1;
    }
};

void AddSliced(const Sprite& sprite, glm::vec2 size, float line, PatchPainter& painter) {
    const glm::vec4& border = sprite.border;
    const Patch whole{glm::vec2(0), size, sprite.region};
    if (border == glm::vec4(0)) return AddLeftOf(line, whole, painter);

    const Cuts x(size.x, sprite.size.x, border.x, border.z), y(size.y, sprite.size.y, border.w, border.y);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Patch part = whole.Part({x.from[column], y.from[row]}, {x.to[column], y.to[row]});
            AddLeftOf(line, {{x.place[column], y.place[row]}, {x.place[column + 1], y.place[row + 1]}, part.region},
                      painter);
        }
}

/// Draws `share` of one quarter of a radial fill, which sweeps from the direction `first` to `last`.
void AddQuarter(const Patch& whole, glm::vec2 first, glm::vec2 last, float share, PatchPainter& painter) {
    const glm::vec2 middle(0.5f);
    const glm::vec2 corner = middle + (first + last) / 2.0f;
    if (share <= 0) return;
    if (share >= 1) return painter.Add(whole.Part(middle, corner));

    const float slope = std::tan(glm::radians(90 * share));
    const glm::vec2 foot = middle + first / 2.0f / std::max(slope, 1.0f);
    const glm::vec2 tip = foot + last / 2.0f * std::min(slope, 1.0f);
    painter.AddTriangle(first.x == 0 ? whole.Part(middle, tip) : whole.Part(tip, middle));
    if (slope > 1) painter.Add(whole.Part(foot, corner));
}

void AddSwept(const Patch& whole, float amount, PatchPainter& painter) {
    const glm::vec2 up(0, 1), right(1, 0);
    AddQuarter(whole, up, right, amount * 4, painter);
    AddQuarter(whole, right, -up, amount * 4 - 1, painter);
    AddQuarter(whole, -up, -right, amount * 4 - 2, painter);
    AddQuarter(whole, -right, up, amount * 4 - 3, painter);
}

} // namespace

// Image

void Image::SetNativeSize() {
    if (sprite && Owner()) RectTransform::In(*Owner()).SetSize(sprite->size);
}

glm::vec2 Image::ContentSize(float) const {
    return sprite ? sprite->size : glm::vec2(0);
}

void Image::DetectChanges() const {
    TrackFields(std::tie(sprite, fill, fillAmount, shadow), seen_);
}

void Image::Draw(const Look& look) {
    static const Sprite plain;
    const Sprite& shown = sprite ? *sprite : plain;
    auto& quads = AddLayer(shown.texture.get());
    const Color shade = look.color.WithAlpha(look.color.a * look.opacity);
    const auto add = [&](float drop) {
        // Above its lower border a stretched picture has straight sides, and hides all of its shadow.
        const bool isShadowOfBox = drop > 0 && shown.border.w > 0;
        PatchPainter painter(quads, shade, drop, isShadowOfBox ? shown.border.w + drop : INFINITY);
        if (fill == ImageFill::Radial && fillAmount < 1)
            AddSwept({glm::vec2(0), look.size, shown.region}, fillAmount, painter);
        else
            AddSliced(shown, look.size, look.size.x * std::min(fillAmount, 1.0f), painter);
    };
    if (const float drop = shadow - look.sunk; drop > 0) {
        // The shadow is drawn at two offsets, so that no gap shows between it and the picture.
        add(drop);
        add(drop / 2);
    }
    add(0);
}

// RawImage

void RawImage::SetNativeSize() {
    if (texture && Owner()) RectTransform::In(*Owner()).SetSize(texture->Size());
}

glm::vec2 RawImage::ContentSize(float) const {
    return texture ? glm::vec2(texture->Size()) : glm::vec2(0);
}

void RawImage::DetectChanges() const {
    TrackFields(texture, seen_);
}

void RawImage::Draw(const Look& look) {
    const Color shade = look.color.WithAlpha(look.color.a * look.opacity);
    PatchPainter(AddLayer(texture.get()), shade).Add({glm::vec2(0), look.size, {0, 0, 1, 1}});
}

} // namespace engine
