#pragma once

#include "game/records/Engine.h"

// Talents: what a role gets better at with the talent points of its level-ups.

namespace game {

enum class TalentType : int {
    TT_ENERGY,
    TT_GLOVE_HURT,
    TT_DAGGER_HURT,
    TT_KATANA_HURT,
    TT_FIRE_SKILL_HURT,
    TT_WIND_SKILL_HURT,
    TT_ICE_SKILL_HURT,
    TT_ELECTRIC_SKILL_HURT,
    TT_FIRE_BUFF_P,
    TT_WIND_BUFF_P,
    TT_ICE_BUFF_P,
    TT_ELECTRIC_BUFF_P,
    TT_TRUTH_FRAG_SENSITIVITY,
    TT_OBSTACLE_SENSITIVITY,
    TT_HUNGRY,
    TT_EXTRA_EXP,
    TT_EXTRA_COIN,
    TT_LUCKY,
    TT_HEAL_MUSHROOM,
    TT_BEHAVIOUR_MUSHROOM,
    TT_VALUE_MUSHROOM,
    TT_CLEAR_MUSHROOM,
    TT_LEVEL_LIMIT,
    TT_MAX, // how many there are
};
ENUM_NAMES(TalentType, TT_ENERGY, TT_GLOVE_HURT, TT_DAGGER_HURT, TT_KATANA_HURT, TT_FIRE_SKILL_HURT, TT_WIND_SKILL_HURT,
           TT_ICE_SKILL_HURT, TT_ELECTRIC_SKILL_HURT, TT_FIRE_BUFF_P, TT_WIND_BUFF_P, TT_ICE_BUFF_P, TT_ELECTRIC_BUFF_P,
           TT_TRUTH_FRAG_SENSITIVITY, TT_OBSTACLE_SENSITIVITY, TT_HUNGRY, TT_EXTRA_EXP, TT_EXTRA_COIN, TT_LUCKY,
           TT_HEAL_MUSHROOM, TT_BEHAVIOUR_MUSHROOM, TT_VALUE_MUSHROOM, TT_CLEAR_MUSHROOM, TT_LEVEL_LIMIT)

enum class TalentCategory : int { TC_BATTLE, TC_EXPLORE, TC_PROP, TC_LEVEL };

/// One role's talent levels and points.
struct TalentProgressData {
    /// The level reached in each talent; all are present from the start.
    std::map<TalentType, int> Progress = AllAtLevelZero();
    int TalentPoints = 0;

    FIELDS(TalentProgressData, Progress, TalentPoints)

private:
    static std::map<TalentType, int> AllAtLevelZero() {
        std::map<TalentType, int> levels;
        for (int talent = 0; talent < int(TalentType::TT_MAX); ++talent) levels[TalentType(talent)] = 0;
        return levels;
    }
};

} // namespace game
