#pragma once

#include "engine/base/ValueTypes.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>

// Loads and caches resources: templates, pictures, sounds, rigs, fonts, texts. A resource is asked for by its path
// without extension, and by its kind:
//
//     std::shared_ptr<const Sprite> icon = Resources::Load<Sprite>("Sprites/BagUI/Knife");
//
// A missing or broken resource gives null and is logged once; so does a path with "..", a backslash or a leading "/",
// since some come from the server. A loaded resource stays cached until UnloadUnused finds that nobody holds it.
//
// Each kind says in its own header how it is read, by specialising ResourceKind.

namespace engine {

/// struct ResourceKind<Sprite> {
///     static constexpr std::string_view kExtension = ".sprite";
///     static std::shared_ptr<const Sprite> Read(std::string_view path, std::string_view bytes);
///     // or std::string bytes, to keep them
/// };
template <class T> struct ResourceKind;

class Resources {
public:
    /// Sets the folder of the built package, from which everything is loaded.
    static void Open(std::filesystem::path package);
    static const std::filesystem::path& Package();

    template <class T> static std::shared_ptr<const T> Load(std::string_view path) {
        return std::static_pointer_cast<const T>(
            Load(path, typeid(T), ResourceKind<T>::kExtension, [](auto path, auto&& bytes) {
                return std::static_pointer_cast<const void>(ResourceKind<T>::Read(path, std::move(bytes)));
            }));
    }

    static bool Exists(std::string_view path, std::string_view extension);
    /// Drops a resource from the cache. Whoever holds it keeps it.
    template <class T> static void Unload(std::string_view path) { Unload(path, typeid(T)); }
    static void UnloadUnused();

private:
    using Reader = std::shared_ptr<const void> (*)(std::string_view path, std::string&& bytes);

    static std::shared_ptr<const void> Load(std::string_view path, std::type_index kind, std::string_view extension,
                                            Reader read);
    static void Unload(std::string_view path, std::type_index kind);
};

/// While one exists, resource fields stay null when they are read, and their paths are passed to Check. So content can
/// be checked before all of it is built.
class ResourceCheck {
public:
    ResourceCheck() : outer_(std::exchange(current_, this)) {}
    virtual ~ResourceCheck() { current_ = outer_; }
    ResourceCheck(const ResourceCheck&) = delete;
    ResourceCheck& operator=(const ResourceCheck&) = delete;

    static ResourceCheck* Current() { return current_; }

    /// Throws JsonError if there is no such resource.
    virtual void Check(const std::string& path, std::string_view extension) = 0;

private:
    static inline ResourceCheck* current_ = nullptr;
    ResourceCheck* outer_;
};

/// A resource field is written as its path. A missing resource is read as null.
template <class T>
requires requires {
    ResourceKind<T>::kExtension;
}
struct ValueOps<std::shared_ptr<const T>> {
    static void Read(std::shared_ptr<const T>& value, const Json& from) {
        value = nullptr;
        if (IsNull(from)) return;
        const std::string& path = JsonString(from);
        if (ResourceCheck* check = ResourceCheck::Current()) return check->Check(path, ResourceKind<T>::kExtension);
        value = Resources::Load<T>(path);
    }
};

} // namespace engine
