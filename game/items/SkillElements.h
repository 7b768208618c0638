#pragma once

#include "game/records/Battle.h"

// The texts and look-ups with which windows describe the element of a skill.

namespace game {

struct SkillElementInfo {
    Element element;
    std::string_view name;
    /// The name of the buff that a skill of this element can apply.
    std::string_view buffName;
    /// The talent that gives the chance of that buff, in percent.
    TalentType chance;
};

/// Returns null for E_NONE and E_CURE, which lay no buff.
inline const SkillElementInfo* FindSkillElement(Element element) {
    static constexpr SkillElementInfo kElements[] = {
        {Element::E_ICE, "冰", "冰冻", TalentType::TT_ICE_BUFF_P},
        {Element::E_FIRE, "火", "灼烧", TalentType::TT_FIRE_BUFF_P},
        {Element::E_WIND, "风", "减速", TalentType::TT_WIND_BUFF_P},
        {Element::E_ELECTRIC, "电", "混乱", TalentType::TT_ELECTRIC_BUFF_P},
    };
    for (const SkillElementInfo& candidate : kElements)
        if (candidate.element == element) return &candidate;
    return nullptr;
}

} // namespace game
