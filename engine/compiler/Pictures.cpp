#include "engine/compiler/Pictures.h"

#include "engine/base/Crypto.h"
#include "engine/base/Text.h"
#include "engine/compiler/Svg.h"
#include "engine/graphics/Atlas.h"
#include "engine/graphics/Texture.h"

#include <SDL_image.h>
#include <glm/common.hpp>
#include <glm/exponential.hpp>
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <thread>

// Each picture is rendered by itself, several at a time. The sprites of a folder are then laid out in
// rows, the highest first. Their outermost pixels are repeated around them, so that a sprite's edge never
// takes in colour from its neighbour.

extern char** environ;

namespace engine {

namespace {

namespace fs = std::filesystem;

constexpr int margin = 2;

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
        hex += "0123456789abcdef"[byte >> 4 & 15];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

Surface NewSurface(glm::ivec2 size) {
    return Surface(SDL_CreateRGBSurfaceWithFormat(0, size.x, size.y, 32, SDL_PIXELFORMAT_RGBA32));
}

Surface LoadSurface(const fs::path& png) {
    const Surface read(IMG_Load(png.c_str()));
    return Surface(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
}

/// The picture with its outermost pixels repeated all around.
void PlaceWithMargin(const SDL_Surface& picture, SDL_Surface& page, glm::ivec2 corner) {
    const auto row = [](const SDL_Surface& surface, int y) {
        return reinterpret_cast<std::uint32_t*>(static_cast<char*>(surface.pixels) + y * surface.pitch);
    };
    for (int y = -margin; y < picture.h + margin; ++y) {
        const std::uint32_t* from = row(picture, std::clamp(y, 0, picture.h - 1));
        std::uint32_t* to = row(page, corner.y + y) + corner.x;
        for (int x = -margin; x < picture.w + margin; ++x) to[x] = from[std::clamp(x, 0, picture.w - 1)];
    }
}

void SavePng(SDL_Surface& surface, const fs::path& file) {
    const fs::path aside = file.string() + ".new";
    if (IMG_SavePNG(&surface, aside.c_str()) != 0)
        throw std::runtime_error(file.string() + " can't be written: " + SDL_GetError());
    fs::rename(aside, file);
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

/// Each picture is the whole file, with a style sheet that hides the others.
void Pictures::AddSet(const std::string& text, const std::string& shownAs, const std::string& path) {
    const std::size_t end = text.rfind("</svg>");
    if (end == text.npos) throw std::runtime_error(shownAs + ": its <svg> isn't closed");
    for (const Svg::Part& part : ReadSvg(text, shownAs).parts) {
        const std::string own = FolderOf(path) + "/" + part.name;
        if (!setOf_.emplace(own, shownAs).second) throw std::runtime_error(shownAs + ": " + own + " stands twice");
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
    picture.pixels = glm::ivec2(glm::ceil(svg.size * svg.density - 0.001f));
    if (std::max(picture.pixels.x, picture.pixels.y) > Texture::maxSide - 2 * margin)
        throw std::runtime_error(Format("{0}: it would get {1} x {2} pixels, and {3} are the most; lower data-density",
                                        shownAs, picture.pixels.x, picture.pixels.y, Texture::maxSide - 2 * margin));
    picture.key = Hex(Md5(ToText(svg.density) + picture.svg));

    const auto add = [&](std::vector<Picture>& to, std::string_view ending) {
        picture.path = path.substr(0, path.size() - ending.size());
        to.push_back(std::move(picture));
    };
    if (path.ends_with(".atlas")) {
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
    Render(all);
    FindTwins();

    std::map<std::string, std::vector<Picture*>> folders;
    for (Picture& sprite : sprites_) folders[FolderOf(sprite.path)].push_back(&sprite);
    for (auto& [folder, pictures] : folders) problems_.Guard([&] { BuildFolder(folder, std::move(pictures)); });
    for (const Picture& atlas : atlases_) problems_.Guard([&] { BuildAtlas(atlas); });
    for (const Picture& texture : textures_)
        problems_.Guard([&] { package_.Copy(texture.path + ".png", Kept(texture.key)); });
}

/// Reports sprites of sets that came out the same, as they do when a colour or a detail had no effect.
void Pictures::FindTwins() {
    std::map<std::string, std::string> pathByPixels;
    for (const Picture& sprite : sprites_) {
        if (!setOf_.contains(sprite.path) || !fs::exists(Kept(sprite.key))) continue;
        const auto [first, isNew] = pathByPixels.emplace(ReadWhole(Kept(sprite.key)), sprite.path);
        if (!isNew)
            problems_.Add(Format("{0}: {1} looks the same as {2}", setOf_[sprite.path], sprite.path, first->second));
    }
}

const glm::vec2* Pictures::SizeInAtlas(const std::string& atlas, const std::string& name) const {
    const auto sizes = sizes_.find(atlas);
    if (sizes == sizes_.end()) return nullptr;
    const auto size = sizes->second.find(name);
    return size == sizes->second.end() ? nullptr : &size->second;
}

// Rendering

void Pictures::Render(const std::vector<Picture*>& pictures) {
    std::map<std::string, const Picture*> missing;
    for (const Picture* picture : pictures)
        if (!fs::exists(Kept(picture->key))) missing[picture->key] = picture;
    std::vector<const Picture*> left;
    for (const auto& [key, picture] : missing) left.push_back(picture);

    std::atomic<std::size_t> next = 0;
    std::mutex lock;
    const auto work = [&] {
        for (std::size_t i; (i = next++) < left.size();) {
            try {
                RenderOne(*left[i]);
            } catch (const std::exception& error) {
                const std::lock_guard hold(lock);
                problems_.Add(error.what());
            }
        }
    };
    std::vector<std::jthread> workers;
    const std::size_t most = std::max(std::thread::hardware_concurrency(), 1u);
    for (std::size_t i = 0; i < std::min(left.size(), most); ++i) workers.emplace_back(work);
}

void Pictures::RenderOne(const Picture& picture) const {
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
    if (status != 0) throw std::runtime_error(picture.path + ".svg can't be rendered");
    fs::rename(png, Kept(picture.key));
}

// Packing

void Pictures::BuildAtlas(const Picture& picture) {
    AtlasData data{.texture = picture.path, .sprites = {}};
    for (const Svg::Part& part : Svg::Read(picture.svg).parts)
        data.sprites[part.name] = {.region = glm::vec4(part.corner, part.corner + part.size) * picture.density,
                                   .size = part.size};
    package_.Copy(picture.path + ".png", Kept(picture.key));
    package_.Write(picture.path + ".atlas", ToJson(data));
}

void Pictures::BuildFolder(const std::string& folder, std::vector<Picture*> pictures) {
    std::ranges::sort(pictures, [](const Picture* a, const Picture* b) {
        return a->pixels.y != b->pixels.y ? a->pixels.y > b->pixels.y : a->path < b->path;
    });
    float area = 0;
    int width = 0;
    for (const Picture* picture : pictures) {
        const glm::ivec2 needed = picture->pixels + 2 * margin;
        area += static_cast<float>(needed.x) * static_cast<float>(needed.y);
        width = std::max(width, needed.x);
    }
    width = std::min(std::max(width, static_cast<int>(std::sqrt(area * 1.1f))), Texture::maxSide);

    int pages = 0;
    std::vector<Picture*> page;
    glm::ivec2 next(0);
    int bottom = 0;
    const auto finish = [&] {
        PackPage(Format("{0}/pictures{1}", folder, ++pages), page, {width, bottom});
        page.clear();
        next = glm::ivec2(0);
        bottom = 0;
    };
    for (Picture* picture : pictures) {
        const glm::ivec2 needed = picture->pixels + 2 * margin;
        if (next.x + needed.x > width) next = {0, bottom};
        if (next.y + needed.y > Texture::maxSide) finish();
        picture->corner = next + margin;
        next.x += needed.x;
        bottom = std::max(bottom, next.y + needed.y);
        page.push_back(picture);
    }
    finish();
}

void Pictures::PackPage(const std::string& texture, const std::vector<Picture*>& pictures, glm::ivec2 size) {
    std::string keys = Format("{0} {1}", size.x, margin);
    for (const Picture* picture : pictures) keys += picture->key;
    const std::string key = Hex(Md5(keys));
    if (!fs::exists(Kept(key))) {
        const Surface page = NewSurface(size);
        for (const Picture* picture : pictures)
            if (const Surface rendered = LoadSurface(Kept(picture->key)))
                PlaceWithMargin(*rendered, *page, picture->corner);
        SavePng(*page, Kept(key));
    }
    package_.Copy(texture + ".png", Kept(key));
    for (const Picture* picture : pictures) {
        const glm::vec2 corner(picture->corner);
        package_.Write(picture->path + ".sprite",
                       ToJson(SpriteData{.texture = texture,
                                         .region = glm::vec4(corner, corner + picture->size * picture->density),
                                         .size = picture->size,
                                         .border = picture->border}));
    }
}

} // namespace engine
