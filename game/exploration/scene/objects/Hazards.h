#pragma once

#include "engine/graphics/Lamp.h"
#include "engine/graphics/MeshRenderer.h"
#include "game/records/Engine.h"

// Patches of floor that hurt or hinder the player who walks over them. Templates make one with the part `Hazard`.
//
// Every hazard glows. The glow pulses only for a role whose talent for hazards has reached the hazard's level. No
// hazard acts on a player who is invincible or in a battle, and nothing of a hazard is saved.

namespace game {

/// The kind of a hazard. Maps number the kinds differently, by GlobalEnums::ObstacleType.
enum class ObstacleType { OT_GLASS, OT_MAGMA, OT_POISON, OT_DIZZY };

class Obstacle : public Component {
public:
    ObstacleType OType;

    FIELDS(Obstacle, patch, light, MaxBrightness, MinBrightness, ShineInterval, ShineDuration, ObstacleSensitivityLevel)

    void OnStarted() override;
    void OnFrame(float seconds) override;
    void OnContactBegin(Collider& own, Collider& other) override;
    void OnContactStay(Collider& own, Collider& other) override;
    void OnContactEnd(Collider& own, Collider& other) override;

protected:
    explicit Obstacle(ObstacleType type) : OType(type) {}

    /// The player has entered, is still inside (every physics step), or has left.
    virtual void Do() = 0;
    virtual void DoStay() {}
    virtual void DoExit() {}
    virtual void DoUpdate(float) {}

    /// Takes `value` HP, or that percentage of the current HP.
    void HurtPlayer(float value, bool isPercent) const;

private:
    void TurnShining(bool on);
    void Pulse(float seconds);
    void SetEmission(float level);

    Ref<MeshRenderer> patch;
    /// Throws the hazard's own colour on the floor around it, as brightly as the patch glows.
    Ref<Lamp> light;
    float MaxBrightness = 1;
    float MinBrightness = 0.3f;
    /// Seconds from the bottom of the pulse to its top.
    float ShineInterval = 1;
    /// Seconds for which a hurt player is tinted red.
    float ShineDuration = 0.03f;
    int ObstacleSensitivityLevel = 0;

    bool Shining = true;
    /// True while the pulse brightens.
    bool IsTurningLight = false;
    float emission_ = 0;
    /// The patch's own copy of its material.
    std::shared_ptr<Material> material_;
};

/// Hurts once at every entry.
class Glass final : public Obstacle {
public:
    Glass() : Obstacle(ObstacleType::OT_GLASS) {}
    FIELDS_AFTER(Obstacle, Glass, IsPercent, HurtValue)

private:
    void Do() override { HurtPlayer(HurtValue, IsPercent); }

    bool IsPercent = false;
    float HurtValue = 10;
};

/// Hurts in the first frame after the entry, and then at a fixed interval. Rests behind the windows that pause hunger.
class Poison final : public Obstacle {
public:
    Poison() : Obstacle(ObstacleType::OT_POISON) {}
    FIELDS_AFTER(Obstacle, Poison, IsPercent, HurtValue, HurtInterval)

private:
    void Do() override;
    void DoExit() override { beginHurt = false; }
    void DoUpdate(float seconds) override;

    bool IsPercent = false;
    float HurtValue = 10;
    float HurtInterval = 0.5f;

    float timer = 0;
    bool beginHurt = false;
};

/// Slows the joystick, for some seconds of walking after the player has left.
class Magma final : public Obstacle {
public:
    Magma() : Obstacle(ObstacleType::OT_MAGMA) {}
    FIELDS_AFTER(Obstacle, Magma, slowdownTimer, slowdownScale)

private:
    void Do() override;
    void DoStay() override { Do(); }

    float slowdownTimer = 5;
    float slowdownScale = 0.5f;
};

/// Inverts the joystick, for some seconds of walking after the player has left.
class Dizzy final : public Obstacle {
public:
    Dizzy() : Obstacle(ObstacleType::OT_DIZZY) {}
    FIELDS_AFTER(Obstacle, Dizzy, dizzyTimer)

private:
    void Do() override;
    void DoStay() override { Do(); }

    float dizzyTimer = 5;
};

} // namespace game
