/*
 * Finds two lamps by the names of their objects, keeps references to them, and switches the whole
 * objects on and off.
 */
#include "game/exploration/scene/floor/LightManager.h"

#include "engine/scene/World.h"

namespace game {

static Lamp* FindLamp(std::string_view name) {
    const Object* object = World::Current().Find(name);
    return object ? object->Get<Lamp>() : nullptr;
}

LightManager& LightManager::Instance() {
    static LightManager instance;
    return instance;
}

void LightManager::InitAllLight() {
    if (!SceneLight) SceneLight = FindLamp("Directional light2");
    if (!PlayerLight) PlayerLight = FindLamp("PlayerSpotlight");
}

// The search sees only shown objects, so the lights must be found before they are hidden.
// ShowAllLight then relies on the kept references.
void LightManager::HideAllLight() {
    InitAllLight();
    SetActive(false);
}

void LightManager::SetActive(bool active) {
    for (const Lamp* light : {SceneLight.Get(), PlayerLight.Get()})
        if (light) light->Owner()->SetActive(active);
}

} // namespace game
