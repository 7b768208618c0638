#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Routine.h"
#include "game/records/Engine.h"

#include <any>
#include <array>
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

// Content that is loaded by the bundle instead of one by one. A bundle is a folder of the package, such as
// "common/xls-bytes"; its assets are the files in it, in the order of their names. It is asked for by its
// location, which _makeBundlePath gives:
//
//     StartRoutine(ResourceManager::_loadBundleAllAssets<BundleFile>(location, [](auto files) { ... }));
//
// The callback runs in a later frame, or at once for a cached asset. If there is no such bundle, the routine fails and
// never calls it.

namespace engine {
class Object;
}

namespace game {

/// The raw bytes of a file of a bundle.
struct BundleFile {
    std::string path;
    std::string bytes;
};

template <class T> using Asset = std::shared_ptr<const T>;

class Bundle {
public:
    explicit Bundle(std::string location);

    bool Exists() const { return !files_.empty(); }
    /// Throws if there is no such bundle. Broken assets are left out. An asset lives only while somebody holds it.
    template <class T> std::vector<Asset<T>> LoadAllAssets() const;

private:
    /// Returns the resource paths of the bundle's files that have this extension.
    std::vector<std::string> Paths(std::string_view extension) const;

    std::string location_;
    std::vector<std::string> files_;
};

/// Caches the assets that were loaded singly, by the location of their bundle.
class ResourceCache {
public:
    static ResourceCache& Inst();

    /// Returns the stored Asset<T>, or an empty value.
    std::any Get(const std::string& name);
    void Set(const std::string& name, std::any obj);
    void ClearCache() { _cache.clear(); }

private:
    struct CacheEntry {
        /// In seconds of real time since the start.
        float lastAccessTime;
        std::any obj;
    };
    std::map<std::string, CacheEntry> _cache;
};

class ResourceManager {
public:
    static constexpr std::string_view BUNDLE_FILE_EXT = ".assetbundle";
    static constexpr std::string_view BUNDLE_FILE_PREFIX = "file://";
    static constexpr std::string_view COMMON_BUNDLE_PATH = "common";
    static constexpr std::string_view FX_BUNDLE_PATH = "fx";
    static constexpr std::string_view UI_BUNDLE_PATH = "ui";
    static constexpr std::string_view TEXTURE_BUNDLE_PATH = "textures";

    static std::string _makeBundlePath(std::string_view dir, std::string_view name);

    template <class T>
    static Routine _loadBundleAllAssets(std::string path, std::function<void(std::vector<Asset<T>>)> resultCallback);

    /// Passes the bundle's first asset of that type to the callback, or null if there is none. The asset is cached.
    template <class T> static Routine _loadBundle(std::string path, std::function<void(Asset<T>)> resultCallback);

    /// Loads the bundles that others depend on, once. They stay loaded.
    static Routine LoadDepBundles();

    /// Does nothing: a bundle brings no shaders.
    static void _fixShadersForObject(Object&) {}
    /// Returns nothing: bundles are found by their location alone.
    static std::optional<std::map<std::string, std::string>> buildBundleMap() { return std::nullopt; }

private:
    using Download = std::shared_ptr<const Bundle>;

    /// Starts a download, or returns the one that is already running for that path.
    static Download StartDownload(const std::string& path);

    static inline std::map<std::string, Download> _loading;
    static constexpr std::array<std::string_view, 2> depBundlesName = {"atlas", "SimHei"};
    static inline std::array<std::vector<Asset<BundleFile>>, 2> depBundles;
    static inline bool depBundleLoaded = false;
};

template <class T> std::vector<Asset<T>> Bundle::LoadAllAssets() const {
    std::vector<Asset<T>> assets;
    for (const std::string& path : Paths(ResourceKind<T>::kExtension)) {
        if (Asset<T> asset = Resources::Load<T>(path)) assets.push_back(std::move(asset));
        Resources::Unload<T>(path);
    }
    return assets;
}

template <class T> Routine
ResourceManager::_loadBundleAllAssets(std::string path, std::function<void(std::vector<Asset<T>>)> resultCallback) {
    const Download download = StartDownload(path);
    co_await NextFrame();
    _loading.erase(path);
    resultCallback(download->LoadAllAssets<T>());
}

template <class T>
Routine ResourceManager::_loadBundle(std::string path, std::function<void(Asset<T>)> resultCallback) {
    std::any cached = ResourceCache::Inst().Get(path);
    if (cached.has_value()) {
        const Asset<T>* asset = std::any_cast<Asset<T>>(&cached);
        if (!asset) throw std::runtime_error("An asset of another kind was loaded from " + path);
        resultCallback(*asset);
        co_return;
    }

    const Download download = StartDownload(path);
    co_await NextFrame();
    _loading.erase(path);
    // Another request may have cached it meanwhile.
    cached = ResourceCache::Inst().Get(path);
    if (!cached.has_value()) {
        const std::vector<Asset<T>> assets = download->LoadAllAssets<T>();
        if (!assets.empty()) ResourceCache::Inst().Set(path, cached = assets.front());
    }
    const Asset<T>* asset = std::any_cast<Asset<T>>(&cached);
    resultCallback(asset ? *asset : nullptr);
}

} // namespace game

template <> struct engine::ResourceKind<game::BundleFile> {
    static constexpr std::string_view kExtension = "";
    static std::shared_ptr<const game::BundleFile> Read(std::string_view path, std::string bytes) {
        return std::make_shared<const game::BundleFile>(game::BundleFile{std::string(path), std::move(bytes)});
    }
};
