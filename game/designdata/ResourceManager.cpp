/*
 * Finds a bundle's files from its location and keeps singly loaded assets for reuse.
 * _makeBundlePath builds the location, and StartDownload hands it to a Bundle, whose constructor
 * turns it back into a folder and lists the files at once. The loading routines wait a frame
 * before they read assets from that list. The location string is the key of both the running
 * downloads and the cache.
 */
#include "game/designdata/ResourceManager.h"

#include "engine/base/Clock.h"
#include "engine/base/ResourcePath.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <filesystem>

namespace game {
namespace {

/// The part of a location between the package's path and the bundle's name.
constexpr std::string_view kBundles = "!/assets/android5/";

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return lower;
}

/// Returns a bundle's folder in the package, or an empty text if the location names no bundle.
std::string FolderOf(std::string_view location) {
    // The last marker counts, as the package's own path may contain one. A location ending in
    // "!/assets/android5/common/xls-bytes.assetbundle" is cut to "common/xls-bytes".
    const std::size_t bundles = location.rfind(kBundles);
    if (bundles == location.npos || !location.ends_with(ResourceManager::BUNDLE_FILE_EXT)) return {};
    location.remove_prefix(bundles + kBundles.size());
    location.remove_suffix(ResourceManager::BUNDLE_FILE_EXT.size());
    return std::string(IsResourcePath(location) ? location : "");
}

} // namespace

// Bundles

Bundle::Bundle(std::string location) : location_(std::move(location)) {
    const std::string folder = FolderOf(location_);
    if (folder.empty()) return;
    std::error_code missing;
    // With an error code, a folder that can't be opened gives an empty range instead of throwing,
    // so Exists() is false.
    for (const auto& entry : std::filesystem::directory_iterator(Resources::Package() / folder, missing))
        files_.push_back(folder + "/" + entry.path().filename().string());
    // Directory order is unspecified, and _loadBundle takes the first asset, so the sort decides
    // which one that is.
    std::ranges::sort(files_);
}

std::vector<std::string> Bundle::Paths(std::string_view extension) const {
    if (!Exists()) throw std::runtime_error("There is no bundle " + location_);
    std::vector<std::string> paths;
    for (const std::string& file : files_)
        if (file.ends_with(extension)) paths.push_back(file.substr(0, file.size() - extension.size()));
    return paths;
}

// The cache

ResourceCache& ResourceCache::Inst() {
    static ResourceCache _inst;
    return _inst;
}

std::any ResourceCache::Get(const std::string& name) {
    const auto entry = _cache.find(name);
    if (entry == _cache.end()) return {};
    entry->second.lastAccessTime = static_cast<float>(Clock::RealTime());
    return entry->second.obj;
}

void ResourceCache::Set(const std::string& name, std::any obj) {
    _cache[name] = {static_cast<float>(Clock::RealTime()), std::move(obj)};
}

// Loading

std::string ResourceManager::_makeBundlePath(std::string_view dir, std::string_view name) {
    return Format("jar:{0}{1}{2}{3}/{4}{5}", BUNDLE_FILE_PREFIX, Resources::Package().string(), kBundles,
                  LowerCase(dir), LowerCase(name), BUNDLE_FILE_EXT);
}

ResourceManager::Download ResourceManager::StartDownload(const std::string& path) {
    Download& download = _loading[path];
    // The entry lasts until a loading routine erases it, so requests made before then share one
    // listing.
    if (!download) download = std::make_shared<const Bundle>(path);
    return download;
}

Routine ResourceManager::LoadDepBundles() {
    if (depBundleLoaded) co_return;
    std::vector<Bundle> downloads;
    for (const std::string_view name : depBundlesName)
        downloads.emplace_back(_makeBundlePath(COMMON_BUNDLE_PATH, name));
    co_await NextFrame();
    // A missing bundle throws here, before the flag is set, so a later call tries again.
    for (std::size_t i = 0; i < downloads.size(); ++i) depBundles[i] = downloads[i].LoadAllAssets<BundleFile>();
    depBundleLoaded = true;
}

} // namespace game
