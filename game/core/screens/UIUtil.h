#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

#include <glm/vec3.hpp>

#include <optional>
#include <string>

// Helpers for interface elements.

namespace game {

class UIUtil {
public:
    /// Creates an element in the middle of its parent, and returns its one component.
    template <class T> static T& CreateUIObject(Object& parent, std::string name) {
        return CreateElement(parent, std::move(name)).Add<T>();
    }
    /// Adds a callback for a pointer event. One that is added twice runs twice.
    static void AddEventTrigger(Object& go, PointerAction type, Callback callback);
    /// Stretches the element between its anchors. Does nothing for an object without a rectangle.
    static void FillParent(Object& go);
    /// Makes the image a bar that fills from the left.
    static void SetImageAsSlider(Image& image) { image.fill = ImageFill::Left; }

    /// Returns a world point's canvas position from the lower left corner, or nothing if it is behind the main camera
    /// or there is no such camera.
    static std::optional<glm::vec3> CalcCharacterUIPostion(const glm::vec3& anchorPos, float heightOffset);
    /// Returns whether the point projects onto the screen, even if something covers it.
    static bool IsPositionInScreen(const glm::vec3& position);

private:
    static Object& CreateElement(Object& parent, std::string name);
};

/// Setters that return whether the value has changed.
class SetPropertyUtilityExt {
public:
    template <class T> static bool SetClass(T& currentValue, const T& newValue) {
        if (currentValue == newValue) return false;
        currentValue = newValue;
        return true;
    }
    static bool SetColor(Color& currentValue, const Color& newValue) { return SetClass(currentValue, newValue); }
};

} // namespace game
