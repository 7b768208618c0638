#pragma once

#include "game/battle/BattleEnvironment.h"

// A battle field owns the state of one side and runs, once a frame, the step of BattleControl that belongs to the
// side's turn state.

namespace game {

class BattleControl;

class BattleField {
public:
    BattleEnvironment battleEnv;
    /// Set while a tutorial step holds the fight.
    bool IsPause = false;

    virtual ~BattleField() = default;

    void Dispatch(BattleControl& battleControl);

private:
    virtual void RunStep(BattleControl& battleControl) = 0;
};

class PlayerBattleField final : public BattleField {
    void RunStep(BattleControl& battleControl) override;
};

class HaterBattleField : public BattleField {
protected:
    void RunStep(BattleControl& battleControl) override;
};

/// Runs the steps of a hater, and those of the profession specials.
class MonsterBattleField final : public HaterBattleField {
    void RunStep(BattleControl& battleControl) override;
};

} // namespace game
