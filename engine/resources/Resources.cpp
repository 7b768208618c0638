/*
 * Turns a path and a kind into a shared resource, read from the package folder and kept in a map.
 * Load joins path and extension, reads the whole file and hands its bytes to the kind's reader.
 * The key holds type and path, so one path can be cached once per kind. The folder and the map are
 * globals without a lock, so calls must not overlap on several threads.
 */
#include "engine/resources/Resources.h"

#include "engine/base/Log.h"
#include "engine/base/ResourcePath.h"

#include <exception>
#include <fstream>
#include <map>
#include <optional>
#include <utility>

namespace engine {

namespace {

using Key = std::pair<std::type_index, std::string>;

std::filesystem::path package;
std::map<Key, std::shared_ptr<const void>> loaded;

std::filesystem::path FileOf(std::string_view path, std::string_view extension) {
    return package / (std::string(path) += extension);
}

std::optional<std::string> ReadFile(const std::filesystem::path& file) {
    std::error_code problem;
    if (!std::filesystem::is_regular_file(file, problem)) return std::nullopt;
    std::string bytes(std::filesystem::file_size(file, problem), '\0');
    std::ifstream stream(file, std::ios::binary);
    // An empty file succeeds here and gives an empty string, not nullopt.
    if (problem || !stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) return std::nullopt;
    return bytes;
}

} // namespace

void Resources::Open(std::filesystem::path folder) {
    package = std::move(folder);
    // Otherwise resources from the former folder would answer for equal paths in the new one.
    loaded.clear();
}

const std::filesystem::path& Resources::Package() {
    return package;
}

bool Resources::Exists(std::string_view path, std::string_view extension) {
    return IsResourcePath(path) && std::filesystem::is_regular_file(FileOf(path, extension));
}

void Resources::Unload(std::string_view path, std::type_index kind) {
    loaded.erase(Key(kind, path));
}

void Resources::UnloadUnused() {
    // A count of 1 means that only the cache holds it. The null entry of a failed load has count 0
    // and stays, so that failure isn't logged again until Unload or Open.
    std::erase_if(loaded, [](const auto& entry) { return entry.second.use_count() == 1; });
}

std::shared_ptr<const void> Resources::Load(std::string_view path, std::type_index kind, std::string_view extension,
                                            Reader read) {
    // The entry exists, as null, before anything is read. A failure below leaves it so, and a
    // resource that asks for itself while being read gets null instead of recursing.
    const auto [entry, isNew] = loaded.try_emplace(Key(kind, path));
    if (!isNew) return entry->second;

    const std::string name = std::string(path) += extension;
    std::optional<std::string> bytes = IsResourcePath(path) ? ReadFile(FileOf(path, extension)) : std::nullopt;
    if (!bytes) {
        Log::Warning("There is no resource {0}", name);
        return nullptr;
    }
    std::shared_ptr<const void> resource;
    try {
        resource = read(path, std::move(*bytes));
        if (!resource) Log::Error("The resource {0} is broken", name);
    } catch (const std::exception& error) {
        Log::Error("The resource {0} is broken: {1}", name, error.what());
    }
    // Reading may have loaded other resources, which doesn't invalidate a map's iterators.
    return entry->second = std::move(resource);
}

} // namespace engine
