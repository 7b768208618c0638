#include "game/exploration/scene/player/CharacterShadow.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENTS(CharacterShadow)

void CharacterShadow::OnCreated() {
    if (const auto shadow = Resources::Load<Template>("Blueprints/PlayerShadow"))
        shadow_ = &GetWorld()->Instance(shadow->Root(), Owner());
}

void CharacterShadow::Hide() {
    if (shadow_) shadow_->SetActive(false);
}

void CharacterShadow::OnFrame(float) {
    if (!shadow_) return;
    // The figure leans toward the camera, and so its feet are nearer than its middle.
    constexpr float feet = 0.6f;
    const glm::vec3 middle = Owner()->Place().Position();
    const float size = (12.4f - middle.y) / 10;
    shadow_->Place().SetPosition({middle.x, Y, middle.z - feet});
    shadow_->Place().SetScale({size, size, 1});
}

} // namespace game
