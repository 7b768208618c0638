#pragma once

#include "engine/base/ValueTypes.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>

// All that the game loads: templates, pictures, sounds, rigs, fonts, texts. A resource is asked for
// by its path without extension, and by its kind:
//
//     std::shared_ptr<const Sprite> icon = Resources::Load<Sprite>("Sprites/BagUI/Knife");
//
// What is missing or broken gives none and is named in the log once; so does a path with "..", a
// backslash or a leading "/", since some come from the server. A loaded resource is shared as long
// as somebody holds it or until UnloadUnused.
//
// Each kind says in its own header how it is read, by specialising ResourceKind.

namespace engine {

/// struct ResourceKind<Sprite> {
///     static constexpr std::string_view extension = ".sprite";
///     static std::shared_ptr<const Sprite> Read(std::string_view path, std::string_view bytes);
///     // or std::string bytes, to keep them
/// };
template <class T> struct ResourceKind;

class Resources {
public:
    /// The folder of the built package; everything that is loaded lies below it.
    static void Open(std::filesystem::path package);
    static const std::filesystem::path& Package();

    template <class T> static std::shared_ptr<const T> Load(std::string_view path) {
        return std::static_pointer_cast<const T>(
            Load(path, typeid(T), ResourceKind<T>::extension, [](auto path, auto&& bytes) {
                return std::static_pointer_cast<const void>(ResourceKind<T>::Read(path, std::move(bytes)));
            }));
    }

    static bool Exists(std::string_view path, std::string_view extension);
    static void UnloadUnused();

private:
    using Reader = std::shared_ptr<const void> (*)(std::string_view path, std::string&& bytes);

    static std::shared_ptr<const void> Load(std::string_view path, std::type_index kind, std::string_view extension,
                                            Reader read);
};

/// While one exists, fields that hold resources stay empty, and it is told what they ask for. So content
/// can be checked before all of it is built.
class ResourceCheck {
public:
    ResourceCheck() : outer_(std::exchange(current_, this)) {}
    virtual ~ResourceCheck() { current_ = outer_; }
    ResourceCheck(const ResourceCheck&) = delete;
    ResourceCheck& operator=(const ResourceCheck&) = delete;

    static ResourceCheck* Current() { return current_; }

    /// Throws JsonError if there is no such thing.
    virtual void Check(const std::string& path, std::string_view extension) = 0;

private:
    static inline ResourceCheck* current_ = nullptr;
    ResourceCheck* outer_;
};

/// A field that holds a resource is written as its path. What is missing reads as none.
template <class T>
requires requires {
    ResourceKind<T>::extension;
}
struct ValueOps<std::shared_ptr<const T>> {
    static void Read(std::shared_ptr<const T>& value, const Json& from) {
        value = nullptr;
        if (IsNull(from)) return;
        const std::string& path = JsonString(from);
        if (ResourceCheck* check = ResourceCheck::Current()) return check->Check(path, ResourceKind<T>::extension);
        value = Resources::Load<T>(path);
    }
};

} // namespace engine
