/*
 * Builds and stretches interface elements, attaches pointer callbacks, and projects world points
 * onto the screen through the camera tagged as the main one.
 */
#include "game/core/screens/UIUtil.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "game/records/GlobalDefinition.h"

namespace game {

Object& UIUtil::CreateElement(Object& parent, std::string name) {
    Object& element = World::Current().Create(std::move(name), &parent);
    RectTransform::In(element);
    element.layer = parent.layer;
    return element;
}

void UIUtil::AddEventTrigger(Object& go, PointerAction type, Callback callback) {
    // An empty callback is accepted and ignored when the event comes.
    go.GetOrAdd<PointerEvents>().On(type).Add([callback = std::move(callback)](const PointerEvent&) {
        if (callback) callback();
    });
}

void UIUtil::FillParent(Object& go) {
    if (RectTransform* rect = RectTransform::Of(&go)) rect->SetOffsets(glm::vec2(0), glm::vec2(0));
}

std::optional<glm::vec3> UIUtil::CalcCharacterUIPostion(const glm::vec3& anchorPos, float heightOffset) {
    const Object* object = World::Current().FindWithTag(Tag_MainCamera);
    const Camera* camera = object ? object->Get<Camera>() : nullptr;
    if (!camera) return std::nullopt;
    const glm::vec3 seen = camera->WorldToScreen(anchorPos);
    // A point behind the camera would still give an x and y, so its depth has to be checked.
    if (seen.z <= 0) return std::nullopt;
    // The offset is added after the projection, so it stays the same at any distance from the
    // camera.
    return glm::vec3(seen.x, seen.y + heightOffset, 0);
}

bool UIUtil::IsPositionInScreen(const glm::vec3& position) {
    const auto seen = CalcCharacterUIPostion(position, 0);
    const glm::vec2 size = Screen::Size();
    // The borders count as inside: at a width of 1920, both x = 0 and x = 1920 pass.
    return seen && seen->x >= 0 && seen->x <= size.x && seen->y >= 0 && seen->y <= size.y;
}

} // namespace game
