#include "game/compiler/Growth.h"

#include "engine/base/Text.h"

#include <algorithm>
#include <stdexcept>

// Assumptions: the visitor of a floor wears what fits its level, which adds the share "Gear" to HP and
// attack. It strikes once for each point of energy, then the monster strikes once; half of those strikes
// meet the right shield. Monsters guard and hit critically as well as roles do.
//
// Real fights differ: the player mostly strikes first, combinations and talents shorten them, and bosses and items
// lengthen them. "Toughness" (HP) and "Ferocity" (attack) make up for that, by what the climbs of tests/climb have
// measured.

namespace game {
namespace {

double NumberIn(const TextTable& table, const TextTable::Line& line, std::string_view column) {
    const int at = table.ColumnAt(column);
    std::string_view text = table.Cell(line, at);
    const bool percent = text.ends_with('%');
    if (percent) text.remove_suffix(1);
    const auto number = engine::ParseNumber<double>(text);
    if (!number)
        throw std::runtime_error(table.Place(line, at) + "a number is missing in the column " + std::string(column));
    return percent ? *number / 100 : *number;
}

double RateOf(double points, const std::array<double, 3>& rate, int level) {
    return points / (points + rate[0] + rate[1] * level);
}

} // namespace

Growth Growth::Read(const std::filesystem::path& tables) {
    Growth growth;
    growth.plan_ = ReadTextTable(tables / "Growth.tsv");
    if (growth.plan_.lines.size() < 2) throw std::runtime_error(growth.plan_.file + ": it needs two lines or more");

    const TextTable parameters = ReadTextTable(tables / "Battle_Param.tsv");
    if (parameters.lines.size() < 3) throw std::runtime_error(parameters.file + ": it needs the rows 0, 1 and 2");
    const auto rate = [&parameters](std::string_view column) {
        Rate values{};
        for (std::size_t row = 0; row < values.size(); ++row)
            values[row] = NumberIn(parameters, parameters.lines[row], column);
        return values;
    };
    growth.injuryFree_ = rate("InjuryFree");
    growth.penetration_ = rate("Penetration");
    growth.penetrationFactor_ = rate("PenetrationFactor");
    growth.critical_ = rate("Critical");
    growth.antiCritical_ = rate("AntiCritical");
    growth.criticalTime_ = rate("CriticalTime");

    const TextTable ratios = ReadTextTable(tables / "Battle_AttackRatio.tsv");
    if (ratios.lines.empty()) throw std::runtime_error(ratios.file + ": it needs the row 0");
    growth.rightShield_ = NumberIn(ratios, ratios.lines[0], "RightShield");
    return growth;
}

int Growth::LevelOfFloor(int floor) const {
    const auto line = plan_.lines.begin() + std::clamp<int>(floor, 1, static_cast<int>(plan_.lines.size())) - 1;
    return static_cast<int>(NumberIn(plan_, *line, "Level"));
}

Growth::Stretch Growth::StretchOf(int level) const {
    auto next = plan_.lines.begin() + 1;
    while (next + 1 != plan_.lines.end() && NumberIn(plan_, *next, "Level") <= level) ++next;
    const double start = NumberIn(plan_, *(next - 1), "Level");
    return {*(next - 1), *next, start, NumberIn(plan_, *next, "Level") - start};
}

/// Returns a column of the plan for a level, interpolated linearly between floors.
double Growth::Planned(std::string_view column, int level) const {
    const Stretch stretch = StretchOf(level);
    const double way = (level - stretch.start) / stretch.length;
    return NumberIn(plan_, stretch.from, column) * (1 - way) + NumberIn(plan_, stretch.to, column) * way;
}

/// Returns the attribute points that give the planned share, such as the armour that blocks a fifth of all damage.
double Growth::PointsFor(std::string_view share, const Rate& rate, int level) const {
    const double planned = Planned(share, level);
    return planned / (1 - planned) * (rate[0] + rate[1] * level);
}

Growth::Fighter Growth::RoleWithoutAttack(int level) const {
    return {0,
            PointsFor("Armor", injuryFree_, level),
            PointsFor("ArmorPenetration", penetration_, level),
            PointsFor("Critical", critical_, level),
            PointsFor("AntiCritical", antiCritical_, level),
            PointsFor("CriticalTime", criticalTime_, level)};
}

/// Returns the expected damage of a plain strike, by the battle's formula.
double Growth::ExpectedHit(const Fighter& from, const Fighter& on, int level) const {
    const double reach = (on.armor + penetration_[0] + penetration_[1] * level) / penetrationFactor_[0];
    const double pierced = std::min(on.armor, reach) * RateOf(from.penetration, penetration_, level);
    const double keptOff = RateOf(on.armor - pierced, injuryFree_, level);
    const double critical =
        RateOf(from.critical, critical_, level) * (1 - RateOf(on.antiCritical, antiCritical_, level));
    const double criticalTime = criticalTime_[2] + RateOf(from.criticalTime, criticalTime_, level);
    return from.attack * (1 - critical + critical * criticalTime) * 1.06 * (1 - keptOff);
}

double Growth::At(std::string_view quantity, int level) const {
    Fighter role = RoleWithoutAttack(level);
    if (quantity == "Armor") return role.armor;
    if (quantity == "ArmorPenetration") return role.penetration;
    if (quantity == "Critical") return role.critical;
    if (quantity == "AntiCritical") return role.antiCritical;
    if (quantity == "CriticalTime") return role.criticalTime;
    if (quantity == "HP" || quantity == "Attack") return Planned(quantity, level);

    const double gear = 1 + Planned("Gear", level);
    const double fights = Planned("Fights", level);
    if (quantity == "MonsterHP") {
        role.attack = Planned("Attack", level) * gear;
        return Planned("Toughness", level) * Planned("HitsToWin", level) * ExpectedHit(role, role, level);
    }
    if (quantity == "MonsterAttack") {
        const double hurt = (1 - Planned("HPLeft", level)) * Planned("HP", level) * gear / fights;
        const double strikes = Planned("HitsToWin", level) / Planned("Energy", level);
        role.attack = 1;
        return Planned("Ferocity", level) * hurt / (strikes * (1 + rightShield_) / 2 * ExpectedHit(role, role, level));
    }
    if (quantity == "FightExp") return Planned("Exp", level) / fights;
    if (quantity == "LevelExp") {
        // All levels of a floor are earned from that floor's monsters, so this value isn't interpolated.
        const Stretch floor = StretchOf(level);
        return NumberIn(plan_, floor.from, "Exp") * NumberIn(plan_, floor.from, "Visits") / floor.length;
    }
    if (quantity == "FloorCoins") return Planned("Coins", level);
    if (quantity == "FightCoins") return Planned("Coins", level) / fights;
    throw std::logic_error("nothing grows by the name " + std::string(quantity));
}

} // namespace game
