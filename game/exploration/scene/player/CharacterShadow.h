#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"

namespace game {

/// The round shadow that lies below a character's feet, on a floor and in battle.
class CharacterShadow : public Component {
public:
    /// The height at which it lies.
    float Y = 0.1f;

    FIELDS(CharacterShadow)

    void Hide();

    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    Ref<Object> shadow_;
};

} // namespace game
