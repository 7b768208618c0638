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

// Small things that windows and floors do with objects: put one below another, show or hide what is below,
// draw a lot, let a picture glow.

namespace game {

class CommonTool {
public:
    // New objects

    /// A shown copy that stands exactly at its parent's place. Without a name it keeps the one that copies get.
    static Object& AddChild(Object* parent, const Object& source, std::string name);
    /// The component of such a copy; none if it lacks it.
    template <class T> static T* AddChild(Object* parent, const Object& source, std::string name) {
        return AddChild(parent, source, std::move(name)).template Get<T>();
    }
    template <class T> static T& GetOrAddComponent(Object& go) { return go.GetOrAdd<T>(); }
    /// Stands at the world's origin, wherever the parent is.
    static Object& CreateEmptyObject(Object& parent, std::string name);
    /// The child by name or path. If there is none, a copy of the source or, without one, an empty object.
    static Object& LoadOrCreateChild(Object& parent, std::string name, const Object* source = nullptr);
    /// A box that stops whoever walks into it.
    static Object& CreateCube(const glm::vec3& pos, const glm::vec3& scale, const glm::quat& rotation);
    static Object& CreateQuad(const glm::vec3& pos, const glm::vec3& scale, const glm::quat& rotation);

    // Objects that are there

    static void ResetTransform(Object& go) { go.Place().Reset(); }
    static void DestroyAllChild(Object& parent);
    static void HideAllChild(Object& parent);
    static void ShowAllChild(Object& parent);
    /// The object's own layer, too.
    static void SetAllChildLayer(Object& go, int layer);
    /// Leaves an object alone that is seen, or not seen, as wanted because of what is above it.
    static void SetEnable(Object& go, bool show);
    /// Those of the object and of all that is shown below it.
    static void HideMeshRenderer(Object& go, bool show);

    // Numbers

    /// On the floor, whatever the heights.
    static float GetHorizontalDistance(const glm::vec3& position1, const glm::vec3& position2);
    /// A point on a circle around the origin, whose radius lies between the two.
    static glm::vec2 RandomAnnulus2(float min, float max);
    /// One of the items, and another one than the current; -1 for no current one. There has to be an item.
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

    /// Lets a picture glow once in an interval. The caller moves the timer on and starts it again.
    static void Bling(float interval, float timer, Image& image, const Color& color = {}, float min = 0.5f,
                      float max = 1);
};

} // namespace game
