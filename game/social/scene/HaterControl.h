#pragma once

#include "engine/ui/Label.h"
#include "game/exploration/scene/CharacterControl.h"
#include "game/records/Haters.h"

namespace game {

/// A dead role of some player, as it stands on the floor where it fell. Touching it starts a fight, which reads the
/// role's level, equipment and talents from the task.
class HaterControl : public CharacterControl {
public:
    HaterType haterType = HaterType::HT_NONREWARD;
    /// Shared with the list that it came from.
    std::shared_ptr<HaterTaskInfo> haterTaskInfo;
    Ref<Label> haterNameText;

    FIELDS(HaterControl, haterNameText)

    void Init() override;
    // Pass the contact on to the player: one with a sensor is only reported to the sensor.

    void OnContactBegin(Collider& own, Collider& other) override;
    void OnContactStay(Collider& own, Collider& other) override;
    void OnContactEnd(Collider& own, Collider& other) override;

    /// Computes the battle power of the task's role and dresses the figure. Returns false if the role's profession,
    /// level, equipment or look is unknown here.
    bool InitData(HaterType type);
    /// Does nothing: a hater neither wanders nor chases.
    void UpdateStatus() {}

private:
    /// Writes the look of the equipment into the task's own record.
    void UpdateAvatarDataWithEquipments();
};

} // namespace game
