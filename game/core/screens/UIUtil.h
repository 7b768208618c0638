#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "game/core/screens/Callback.h"
#include "game/records/Engine.h"

#include <glm/vec3.hpp>

#include <optional>
#include <string>

// Small things that windows do with their elements.

namespace game {

class UIUtil {
public:
    /// An element in the middle of its parent, with one component.
    template <class T> static T& CreateUIObject(Object& parent, std::string name) {
        return CreateElement(parent, std::move(name)).Add<T>();
    }
    /// Whoever adds a callback twice has it run twice.
    static void AddEventTrigger(Object& go, PointerAction type, Callback callback);
    /// Covers the space between the element's anchors. Nothing happens to an object of the world.
    static void FillParent(Object& go);
    /// From then on the fill amount shows the picture from the left edge on.
    static void SetImageAsSlider(Image& image) { image.fill = ImageFill::Left; }

    /// Where a point of the world shows on the canvas, from its lower left corner. None for a point behind the
    /// main camera, or without that camera.
    static std::optional<glm::vec3> CalcCharacterUIPostion(const glm::vec3& anchorPos, float heightOffset);
    /// Whether the player has the point in sight, or would have if nothing stood before it.
    static bool IsPositionInScreen(const glm::vec3& position);

private:
    static Object& CreateElement(Object& parent, std::string name);
};

/// Sets a value and tells whether it is another one than before.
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
