#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Texture.h"

#include <memory>
#include <span>
#include <vector>

// The GPU's copies of all textures. They share the layers of one array texture, the pages, so that any pictures can be
// drawn in one call. Full pages are emptied at the next frame, and textures are uploaded again as they are drawn.
//
// A render target is a separate GPU texture, and a source of its own.

namespace engine {

class TexturePages {
public:
    /// The source of all textures but the render targets.
    static constexpr int kSource = 0;

    TexturePages();
    ~TexturePages();
    TexturePages(const TexturePages&) = delete;
    TexturePages& operator=(const TexturePages&) = delete;

    void BeginFrame();
    /// Allocates all layers, and empties the pages at the next frame if they are more than a third full. Call it where
    /// a slow frame does no harm, so that they don't run full during play.
    void MakeRoom();

    /// Uploads the texture's changed pixels, and returns its location. The location is empty if the pages are full.
    TexturePlace PlaceOf(const Texture& texture);
    /// Returns the location of a plain white texture.
    TexturePlace White() { return PlaceOf(white_); }

    /// Points a quad that is drawn small at a smaller copy of its picture. `viewSize` is in pixels.
    static void ChooseLevel(std::span<Vertex, 4> quad, glm::vec2 viewSize);

    void Bind(int source) const;
    /// Gives the texture a GPU texture of its own, so that a camera can render into it.
    void MakeTarget(const Texture& texture);
    void DrawInto(const Texture& target) const;

private:
    /// A free rectangle of a page.
    struct Gap {
        int layer;
        glm::ivec2 corner;
        glm::ivec2 size;

        int Area() const { return size.x * size.y; }
    };
    struct Target {
        unsigned texture;
        unsigned depth;
        unsigned frame;
    };

    void Empty();
    bool FindRoom(const Texture& texture);
    void GrowTo(int layers);
    void CopyMissing(const Texture& texture);

    bool IsTarget(const Texture& texture) const;

    Texture white_;
    /// A texture's copy carries one of these two numbers: `owner_` if it is a render target of this object, and
    /// `generation_`, which changes when the pages are emptied, if it is still on the pages.
    const unsigned owner_;
    unsigned generation_ = 0;
    unsigned pages_ = 0;
    int layers_;
    bool full_ = false;
    std::vector<Gap> gaps_;
    std::vector<Target> targets_;
    std::vector<Texture::Pixel> scratch_;
};

} // namespace engine
