#pragma once

#include "engine/compiler/Look.h"
#include "engine/compiler/Package.h"
#include "engine/compiler/Problems.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <filesystem>
#include <map>
#include <string>
#include <vector>

// Pictures are drawn as SVG, in units of the screen, and rendered fine enough for 1080 lines.
//
//     Sprites/BagUI/Knife.svg         the sprite Sprites/BagUI/Knife
//     Rigs/Ghost/Ghost.atlas.svg      an atlas: each <svg id="eye" x= y= width= height=> in it is a picture
//     Texture/Floor1.texture.svg      a texture by itself
//     Sprites/Food/fruit.sprites.svg  a set: each <svg id="Apple"> in it is a sprite, Sprites/Food/Apple
//     Texture/walls.textures.svg      the same for textures
//
// The pictures of a set have its size, and share its <defs> and all that stands outside of them. So a variant
// takes one line: <svg id="GreenApple"><use href="#apple" fill="var(--moss)"/></svg>
//
// On the outermost <svg>, data-border="20" or "left top right bottom" names the borders that keep their
// width when a sprite is stretched, and data-density="1" how many pixels a unit gets, if not 1.5.
//
// Rendered pictures are cached by their content, so only changed ones are rendered again.

namespace engine {

class Pictures {
public:
    Pictures(const Look& look, Package& package, Problems& problems, std::filesystem::path kept);

    /// Queues a picture under its resource path.
    void Add(const std::filesystem::path& file, const std::string& shownAs, const std::string& path);
    /// Returns whether the path names a set of pictures, which are loaded by their own names.
    static bool IsSet(std::string_view path) { return path.ends_with(".sprites") || path.ends_with(".textures"); }
    /// Renders all queued pictures into the package.
    void Build();

    /// Returns the size in units of a picture of an atlas, or null if there is no such picture.
    const glm::vec2* SizeInAtlas(const std::string& atlas, const std::string& name) const;

private:
    struct Picture {
        std::string path;
        std::string svg;
        /// The cache key: a digest of everything that affects the result.
        std::string key;
        glm::vec2 size{0};
        glm::vec4 border{0};
        float density = 1.5f;
    };

    std::filesystem::path CachedFile(const std::string& key) const { return kept_ / (key + ".png"); }
    void AddSet(const std::string& text, const std::string& shownAs, const std::string& path);
    void AddOne(std::string text, const std::string& shownAs, const std::string& path);
    void ReportIdenticalSprites();
    void Render(const std::vector<Picture*>& pictures);
    void RenderOne(const Picture& picture) const;
    void BuildAtlas(const Picture& picture);
    void BuildSprite(const Picture& picture);

    const Look& look_;
    Package& package_;
    Problems& problems_;
    std::filesystem::path kept_;
    std::vector<Picture> sprites_;
    std::vector<Picture> atlases_;
    std::vector<Picture> textures_;
    std::map<std::string, std::map<std::string, glm::vec2>> sizes_;
    /// Maps the path of each picture in a set to the set's file.
    std::map<std::string, std::string> setOf_;
};

} // namespace engine
