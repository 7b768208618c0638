#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "game/records/Engine.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <map>
#include <span>
#include <string>
#include <vector>

// Helpers for scene objects: instancing, showing and hiding children, random picks, a pulsing alpha.

namespace game {

class CommonTool {
public:
    // New objects

    /// Instances the source as an active child with a reset transform. An empty name keeps the default one.
    static Object& AddChild(Object* parent, const Object& source, std::string name);
    /// The same, but returns the instance's component, or null if it has none.
    template <class T> static T* AddChild(Object* parent, const Object& source, std::string name) {
        return AddChild(parent, source, std::move(name)).template Get<T>();
    }
    template <class T> static T& GetOrAddComponent(Object& go) { return go.GetOrAdd<T>(); }
    /// Creates an empty child at the world's origin, wherever the parent is.
    static Object& CreateEmptyObject(Object& parent, std::string name);
    /// Returns the child by name or path. A missing one is instanced from the source, or created empty without one.
    static Object& LoadOrCreateChild(Object& parent, std::string name, const Object* source = nullptr);
    /// Creates a box with a solid collider.
    static Object& CreateCube(const glm::vec3& pos, const glm::vec3& scale, const glm::quat& rotation);
    static Object& CreateQuad(const glm::vec3& pos, const glm::vec3& scale, const glm::quat& rotation);

    // Existing objects

    static void ResetTransform(Object& go) { go.Place().Reset(); }
    static void DestroyAllChild(Object& parent);
    static void HideAllChild(Object& parent);
    static void ShowAllChild(Object& parent);
    /// Sets the layer of the object and of all its descendants.
    static void SetAllChildLayer(Object& go, int layer);
    /// Sets the object's active flag, unless its state in the hierarchy already equals `show`.
    static void SetEnable(Object& go, bool show);
    /// Enables or disables the mesh renderers of the object and of its active descendants.
    static void HideMeshRenderer(Object& go, bool show);

    // Numbers

    /// Returns the distance on the floor plane, ignoring height.
    static float GetHorizontalDistance(const glm::vec3& position1, const glm::vec3& position2);
    /// Returns a random point whose distance from the origin is between min and max.
    static glm::vec2 RandomAnnulus2(float min, float max);
    /// Returns a random item other than the current one, which may be -1 for none. `items` must not be empty; a single
    /// item is always returned.
    static int RandomIdFromExcel(std::span<const int> items, int currentGemId);
    static bool IsContainInBoolArray(const std::vector<bool>& array, bool value);

    /// Returns the number of each value of an enum that has ENUM_NAMES, by name.
    template <HasEnumNames T> static std::map<std::string, int> GetEnumDict() {
        std::map<std::string, int> numbers;
        for (const auto& [name, number] : EnumTableOf(T{}).Entries()) numbers.emplace(name, int(number));
        return numbers;
    }

    /// For content tools. Logs and returns the files directly in a folder that have that extension, such as ".png".
    /// Each path starts at its first "Assets", if it has one.
    static std::vector<std::string> GetPathInDictory(const std::string& dirPath, const std::string& postfix);

    /// Pulses an image's alpha once in each interval, from `min` to halfway between `min` and `max`, and back. The
    /// caller advances and wraps the timer.
    static void Bling(float interval, float timer, Image& image, const Color& color = {}, float min = 0.5f,
                      float max = 1);
};

} // namespace game
