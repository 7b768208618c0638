/*
 * Turns SVG files into the PNG, sprite and atlas files of the package. Add fills in the look's
 * values, splits sets and sorts each picture into sprites, atlases or textures; Build then renders
 * what the cache folder lacks and writes the results to the package. A picture's key, a hash of
 * its final text and density, names its cached PNG and connects the two stages. Worker threads
 * take part only in rendering and share the list of problems under a lock.
 */
#include "engine/compiler/Pictures.h"

#include "engine/base/Crypto.h"
#include "engine/base/Text.h"
#include "engine/compiler/Svg.h"
#include "engine/graphics/Atlas.h"
#include "engine/graphics/Texture.h"

#include <glm/common.hpp>
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <thread>

// Pictures are rendered in parallel, each into a texture of its own. At run time the display packs those that are drawn
// onto its texture pages.

extern char** environ;

namespace engine {

namespace {

namespace fs = std::filesystem;

std::string FolderOf(const std::string& path) {
    return path.substr(0, path.rfind('/'));
}

Svg ReadSvg(const std::string& text, const std::string& shownAs) {
    try {
        return Svg::Read(text);
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(shownAs + ": " + error.what());
    }
}

std::string Hex(std::string_view bytes) {
    std::string hex;
    for (const char byte : bytes) {
        // The mask keeps four bits, so a negative char works too: the byte 0x9f gives "9f".
        hex += "0123456789abcdef"[byte >> 4 & 15];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

} // namespace

Pictures::Pictures(const Look& look, Package& package, Problems& problems, fs::path kept)
    : look_(look), package_(package), problems_(problems), kept_(std::move(kept)) {
    fs::create_directories(kept_);
}

void Pictures::Add(const fs::path& file, const std::string& shownAs, const std::string& path) {
    std::string text = look_.InPicture(ReadWhole(file), shownAs);
    if (IsSet(path)) return AddSet(text, shownAs, path);
    AddOne(std::move(text), shownAs, path);
}

/// Adds each nested <svg> of a set as a picture: the whole file, with a style sheet that hides the others.
void Pictures::AddSet(const std::string& text, const std::string& shownAs, const std::string& path) {
    // The last closing tag is that of the outer <svg>, as nested ones close before it.
    const std::size_t end = text.rfind("</svg>");
    if (end == text.npos) throw std::runtime_error(shownAs + ": its <svg> isn't closed");
    for (const Svg::Part& part : ReadSvg(text, shownAs).parts) {
        const std::string own = FolderOf(path) + "/" + part.name;
        // Names must be unique across the sets of a folder, since the set's own name isn't part of
        // the path. The entry also tells ReportIdenticalSprites which file a sprite came from.
        if (!setOf_.emplace(own, shownAs).second) throw std::runtime_error(shownAs + ": " + own + " stands twice");
        // The selector matches nested <svg> elements only, so the outer one stays visible. The
        // part's name in it also gives each picture of a set its own text, and so its own key.
        const std::string style = "<style>svg svg:not(#" + part.name + ") {display: none}</style>";
        AddOne(std::string(text).insert(end, style), shownAs, path.ends_with(".textures") ? own + ".texture" : own);
    }
}

void Pictures::AddOne(std::string text, const std::string& shownAs, const std::string& path) {
    Picture picture;
    picture.svg = std::move(text);
    const Svg svg = ReadSvg(picture.svg, shownAs);
    picture.size = svg.size;
    picture.border = svg.border;
    picture.density = svg.density;
    // The small deduction absorbs float errors: 20.0004 pixels still count as 20 and not as 21.
    const glm::ivec2 pixels = glm::ivec2(glm::ceil(svg.size * svg.density - 0.001f));
    if (std::max(pixels.x, pixels.y) > Texture::kMaxSide)
        throw std::runtime_error(Format("{0}: it would get {1} x {2} pixels, and {3} are the most; lower data-density",
                                        shownAs, pixels.x, pixels.y, Texture::kMaxSide));
    // The text already has its colours and sizes filled in, so a change in look.yaml causes new
    // renders only for pictures that use the changed value.
    picture.key = Hex(Md5(ToText(svg.density) + picture.svg));

    // Moves the picture away, so it may run only once for each picture and nothing may read
    // `picture` after it.
    const auto add = [&](std::vector<Picture>& to, std::string_view ending) {
        picture.path = path.substr(0, path.size() - ending.size());
        to.push_back(std::move(picture));
    };
    if (path.ends_with(".atlas")) {
        // Sizes are noted here and not in Build, so SizeInAtlas can answer as soon as the atlas
        // has been added.
        auto& sizes = sizes_[path.substr(0, path.size() - 6)];
        for (const Svg::Part& part : svg.parts) sizes[part.name] = part.size;
        add(atlases_, ".atlas");
    } else if (path.ends_with(".texture")) {
        add(textures_, ".texture");
    } else {
        add(sprites_, "");
    }
}

void Pictures::Build() {
    std::vector<Picture*> all;
    for (auto* pictures : {&sprites_, &atlases_, &textures_})
        for (Picture& picture : *pictures) all.push_back(&picture);
    // Must come first: the steps below read the rendered files from the cache.
    Render(all);
    ReportIdenticalSprites();

    for (const Picture& sprite : sprites_) problems_.Guard([&] { BuildSprite(sprite); });
    for (const Picture& atlas : atlases_) problems_.Guard([&] { BuildAtlas(atlas); });
    for (const Picture& texture : textures_)
        problems_.Guard([&] { package_.Copy(texture.path + ".png", CachedFile(texture.key)); });
}

/// Reports sprites of sets that came out the same, as they do when a colour or a detail had no effect.
void Pictures::ReportIdenticalSprites() {
    std::map<std::string, std::string> pathByPixels;
    for (const Picture& sprite : sprites_) {
        // Only sprites from sets are compared. One that failed to render has no cached file and is
        // skipped.
        if (!setOf_.contains(sprite.path) || !fs::exists(CachedFile(sprite.key))) continue;
        const auto [first, isNew] = pathByPixels.emplace(ReadWhole(CachedFile(sprite.key)), sprite.path);
        if (!isNew)
            problems_.Add(Format("{0}: {1} looks the same as {2}", setOf_[sprite.path], sprite.path, first->second));
    }
}

// Returns null if the atlas or the name in it is unknown.
const glm::vec2* Pictures::SizeInAtlas(const std::string& atlas, const std::string& name) const {
    const auto sizes = sizes_.find(atlas);
    if (sizes == sizes_.end()) return nullptr;
    const auto size = sizes->second.find(name);
    return size == sizes->second.end() ? nullptr : &size->second;
}

// Rendering

void Pictures::Render(const std::vector<Picture*>& pictures) {
    // Pictures with the same key are rendered once. Otherwise two workers could write the same
    // temporary files at the same time.
    std::map<std::string, const Picture*> missing;
    for (const Picture* picture : pictures)
        if (!fs::exists(CachedFile(picture->key))) missing[picture->key] = picture;
    std::vector<const Picture*> left;
    for (const auto& [key, picture] : missing) left.push_back(picture);

    std::atomic<std::size_t> next = 0;
    std::mutex lock;
    const auto work = [&] {
        for (std::size_t i; (i = next++) < left.size();) {
            // An exception that left the thread would end the program. Caught here, it becomes a
            // problem and the worker takes the next picture.
            try {
                RenderOne(*left[i]);
            } catch (const std::exception& error) {
                const std::lock_guard hold(lock);
                problems_.Add(error.what());
            }
        }
    };
    // Declared after all that the workers use, so it is destroyed first, and its destructor waits
    // for them to finish.
    std::vector<std::jthread> workers;
    // The number of cores may be reported as 0. With 3 pictures and 8 cores only 3 threads start.
    const std::size_t most = std::max(std::thread::hardware_concurrency(), 1u);
    for (std::size_t i = 0; i < std::min(left.size(), most); ++i) workers.emplace_back(work);
}

void Pictures::RenderOne(const Picture& picture) const {
    // The PNG gets its final name only after a successful render, so a broken-off one is never
    // taken for a cached picture.
    const fs::path svg = kept_ / (picture.key + ".svg"), png = kept_ / (picture.key + ".new");
    WriteWhole(svg, picture.svg);
    std::string words[] = {"rsvg-convert", "--zoom=" + ToText(picture.density), "--output=" + png.string(),
                           svg.string()};
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, "rsvg-convert", nullptr, nullptr, arguments, environ) != 0)
        throw std::runtime_error("rsvg-convert can't be run; install the package librsvg2-bin");
    int status = 0;
    waitpid(child, &status, 0);
    fs::remove(svg);
    // Not zero if the program returned an error or was ended by a signal.
    if (status != 0) throw std::runtime_error(picture.path + ".svg can't be rendered");
    fs::rename(png, CachedFile(picture.key));
}

// Packing

void Pictures::BuildAtlas(const Picture& picture) {
    AtlasData data{.texture = picture.path, .sprites = {}};
    // Regions are in pixels, from corner to opposite corner, while sizes stay in SVG units. At
    // density 2, a part at (10, 20) of size (30, 40) gets the region (20, 40, 80, 120).
    for (const Svg::Part& part : Svg::Read(picture.svg).parts)
        data.sprites[part.name] = {.region = glm::vec4(part.corner, part.corner + part.size) * picture.density,
                                   .size = part.size};
    package_.Copy(picture.path + ".png", CachedFile(picture.key));
    package_.Write(picture.path + ".atlas", ToJson(data));
}

// The region covers the whole picture: size (40, 30) at density 2 gives (0, 0, 80, 60).
void Pictures::BuildSprite(const Picture& picture) {
    package_.Copy(picture.path + ".png", CachedFile(picture.key));
    package_.Write(picture.path + ".sprite",
                   ToJson(SpriteData{.texture = picture.path,
                                     .region = glm::vec4(0, 0, picture.size * picture.density),
                                     .size = picture.size,
                                     .border = picture.border}));
}

} // namespace engine
