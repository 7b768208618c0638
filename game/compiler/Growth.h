#pragma once

#include "game/compiler/TextTable.h"

#include <array>

// The planned progression, floor by floor. content/tables/Growth.tsv holds a few targets for each floor. The numbers of
// fights, levels and prices are derived from them with the battle's formulas.

namespace game {

class Growth {
public:
    /// Returns the planned value at a level of a quantity that percentages can refer to:
    ///     HP Attack Armor Critical AntiCritical CriticalTime ArmorPenetration    a role without equipment
    ///     MonsterHP MonsterAttack                                               a monster
    ///     LevelExp                                                              the experience to the next level
    ///     FightExp FightCoins                                                   what a fight gives
    ///     FloorCoins                                                            what a floor earns
    double At(std::string_view quantity, int level) const;

    /// The level at which a floor is first entered.
    int LevelOfFloor(int floor) const;

    static Growth Read(const std::filesystem::path& tables);

private:
    /// Constants of a battle rate: value / (value + [0] + [1] x level), and a base.
    using Rate = std::array<double, 3>;

    struct Fighter {
        double attack, armor, penetration, critical, antiCritical, criticalTime;
    };

    /// The two floors between whose first levels this level lies.
    struct Stretch {
        const TextTable::Line& from;
        const TextTable::Line& to;
        double start, length;
    };

    Stretch StretchOf(int level) const;
    double Planned(std::string_view column, int level) const;
    double PointsFor(std::string_view share, const Rate& rate, int level) const;
    double ExpectedHit(const Fighter& from, const Fighter& on, int level) const;
    Fighter RoleWithoutAttack(int level) const;

    TextTable plan_;
    Rate injuryFree_{}, penetration_{}, penetrationFactor_{}, critical_{}, antiCritical_{}, criticalTime_{};
    double rightShield_ = 0;
};

} // namespace game
