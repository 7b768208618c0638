#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "game/core/NotBuiltYet.h"
#include "game/exploration/scene/CharacterControl.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

/// The stage on which battles are fought. Until there are any, whoever comes to it is led back.
class BattleControl final : public Component {
public:
    /// Where the camera stands in a battle.
    Ref<Object> battleCameraPos;
    /// Lets players see the opponent's buffs before the guide has come to that.
    bool IsCanShowDetail = false;

    FIELDS(BattleControl, battleCameraPos)

    void Init(unsigned) { NotBuiltYet(); }
    void InitCharacters(CharacterControl&) { NotBuiltYet(); }

    void OnShown() override { StartRoutine(LeadBack()); }

private:
    Routine LeadBack();
};

} // namespace game
