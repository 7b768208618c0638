/*
 * Keeps named colours, numbers and textures in maps, and reads and writes them through one pair of
 * templates. A missing name therefore behaves alike for the three kinds: reading gives a fallback,
 * and writing adds an entry.
 */
#pragma once

#include "engine/graphics/Texture.h"
#include "engine/graphics/Values.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

// A material is a texture and a set of named values. Resources are shared, so copy a material before changing it.

namespace engine {

class Material {
public:
    // std::less<> lets find compare a string_view with the keys directly, so a lookup builds no
    // temporary string.
    template <class T> using Named = std::map<std::string, T, std::less<>>;

    std::shared_ptr<const Texture> texture;
    Named<Color> colors;
    Named<float> floats;
    Named<std::shared_ptr<const Texture>> textures;
    FIELDS(Material, texture, colors, floats, textures)

    Color GetColor(std::string_view name, const Color& otherwise = {}) const { return Get(colors, name, otherwise); }
    // A missing name reads as 0, which a caller can't tell from a stored 0.
    float GetFloat(std::string_view name) const { return Get(floats, name, 0.0f); }
    std::shared_ptr<const Texture> GetTexture(std::string_view name) const { return Get(textures, name, {}); }

    void SetColor(std::string_view name, const Color& color) { Set(colors, name, color); }
    void SetFloat(std::string_view name, float value) { Set(floats, name, value); }
    void SetTexture(std::string_view name, std::shared_ptr<const Texture> value) { Set(textures, name, value); }

private:
    template <class T> static T Get(const Named<T>& values, std::string_view name, T otherwise) {
        const auto found = values.find(name);
        return found == values.end() ? otherwise : found->second;
    }
    // Going through find means that a std::string key is built only when the name is new.
    template <class T> static void Set(Named<T>& values, std::string_view name, const T& value) {
        const auto found = values.find(name);
        if (found == values.end())
            values.emplace(name, value);
        else
            found->second = value;
    }
};

template <> struct ResourceKind<Material> {
    static constexpr std::string_view kExtension = ".material";
    static std::shared_ptr<const Material> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
