#pragma once

#include "engine/graphics/Values.h"
#include "engine/scene/Component.h"
#include "game/records/Battle.h"

#include <glm/vec2.hpp>

#include <functional>
#include <string>
#include <string_view>

// The base of the characters on a floor: the exploring player, monsters and haters.

namespace engine {
class Body;
}

namespace game {

class AvatarControl;

enum class PropEffectType { Normal, Invincible };
enum class CharacterStatus { Idle, Running, Battle, Chase };

class CharacterControl : public Component {
public:
    /// The animation that the figure loops.
    std::string CurSequence = "idle";
    /// The side of the character's footprint, in units of the floor's grid.
    int borderWidth = 2;
    CharacterType characterType = CharacterType::None;
    PropEffectType effect = PropEffectType::Normal;
    CharacterStatus status = CharacterStatus::Idle;
    /// The direction of the last Run. For the player, zero after an arrival on a floor and after the start of a fight.
    glm::vec2 RunDirection{0};
    float BattlePower = 0;
    std::function<void()> dieCallback;

    // Init takes these from the character's own object; null if it has none.
    AvatarControl* avatarControl = nullptr;
    Body* rigibody = nullptr;

    void OnCreated() override { Init(); }

    virtual void Init();
    /// Moves in a direction for this physics step. The flag starts the run animation.
    virtual void Run(const glm::vec2&, bool) {}
    virtual void Idle();
    virtual void Die();
    /// Loops an animation from a clean pose.
    virtual void UpdateAnimation(std::string_view name);
    void StopAnimation();
    /// A hook for the end of an animation, which no character needs.
    virtual void OnMovieStopPlay(const std::string&) {}
    virtual Routine WaitForDead(float seconds);

    /// The room below the character's feet.
    int CurrRoomId() const;
    /// The corner of the character's footprint, on the floor and in whole units of the grid.
    glm::vec2 Position() const;
    glm::ivec2 GridPosition() const;

    void SetColor(bool isHurt);
    void EnableCollider(bool enable);
};

} // namespace game
