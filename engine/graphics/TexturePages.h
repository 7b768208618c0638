#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Texture.h"

#include <memory>
#include <vector>

// The graphics processor's copies of all textures. They share the layers of one large texture, the
// pages, so that pictures of any kind go out in one call. When the pages are full they are emptied at
// the next frame, and what is still shown comes back as it is drawn.
//
// A texture that a camera draws into stands alone and is a source of its own.

namespace engine {

class TexturePages {
public:
    TexturePages();
    ~TexturePages();
    TexturePages(const TexturePages&) = delete;
    TexturePages& operator=(const TexturePages&) = delete;

    void BeginFrame();
    /// Empties the pages at the next frame if they are more than a third full. Call it where a slow frame does no harm,
    /// so that they don't run full where it would.
    void MakeRoom();

    /// Brings over what is new in the texture's pixels.
    TexturePlace PlaceOf(const Texture& texture);
    /// A place that is white all over.
    TexturePlace White() { return PlaceOf(white_); }

    void Bind(int source) const;
    /// The texture stands alone from now on, and can be drawn into.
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
    void CopyMissing(const Texture& texture);

    bool IsTarget(const Texture& texture) const;

    Texture white_;
    /// Which copies in the textures are ours, and which of them still stand on the pages.
    const unsigned owner_;
    unsigned generation_ = 0;
    unsigned pages_ = 0;
    bool full_ = false;
    std::vector<Gap> gaps_;
    std::vector<Target> targets_;
    std::vector<Texture::Pixel> scratch_;
};

} // namespace engine
