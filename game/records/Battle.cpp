/*
 * Turns the words of the design tables into the enum values that battles work with. Each converter
 * handles one kind of word and falls back to a fixed default, so a conversion cannot fail and
 * reports nothing about a misspelt word. ToBuffInfo runs the converters over one table row and
 * copies the plain numbers and flags unchanged.
 */
#include "game/records/Battle.h"

#include <algorithm>

namespace game {

// The design tables write enum values as words. The defaults for unknown or missing words are part of their format: an
// unknown buff name means every buff, and an unknown type means a cleansing one.

ElementCounterType ElementCounterInfo::Convert(std::string_view word) {
    return EnumValue<ElementCounterType>(word).value_or(ElementCounterType::None);
}

ElementCounter ElementCounterInfo::ToElementCounter() const {
    // The values are matched by position, so their order must stay that of the fields in
    // ElementCounter.
    return {Convert(Ice), Convert(Fire), Convert(Wind), Convert(Electric)};
}

SkillOrPropEffectType BuffInfoInfo::ConvertEffectType(std::string_view word) {
    using enum SkillOrPropEffectType;
    // These words differ from the enumerator names, hence a table of their own. Effects without a
    // row here, such as BUFF_UP, cannot be named by a design table and come out as NONE.
    static constexpr std::pair<std::string_view, SkillOrPropEffectType> words[] = {
        {"skill_electric", SKILL_ELECTRIC},
        {"skill_fire", SKILL_FIRE},
        {"skill_ice", SKILL_ICE},
        {"skill_wind", SKILL_WIND},
        {"addblood", ADDBLOOD},
        {"boom", BOOM},
        {"debuff_confusion", DEBUFF_CONFUSION},
        {"debuff_despair", DEBUFF_DESPAIR},
        {"debuff_fire", DEBUFF_FIRE},
        {"debuff_grudge", DEBUFF_GRUDGE},
        {"debuff_ice", DEBUFF_ICE},
        {"debuff_oblivion", DEBUFF_OBLIVION},
        {"debuff_slow", DEBUFF_SLOW},
        {"dispel", DISPEL},
        {"reflect", REFLECT},
        {"smog", SMOG},
    };
    // The match is exact, including case: "Boom" is not found and gives NONE.
    const auto found = std::ranges::find(words, word, &std::pair<std::string_view, SkillOrPropEffectType>::first);
    return found == std::end(words) ? NONE : found->second;
}

BuffInfoType BuffInfoInfo::ConvertType(std::string_view word) {
    return EnumValue<BuffInfoType>(word).value_or(BuffInfoType::Clear);
}

BuffInfoName BuffInfoInfo::ConvertName(std::string_view word) {
    const BuffInfoName name = EnumValue<BuffInfoName>(word).value_or(BuffInfoName::All);
    // Escape is a valid buff type but is not accepted as a buff name; it is treated like an
    // unknown word.
    return name == BuffInfoName::Escape ? BuffInfoName::All : name;
}

TalentType BuffInfoInfo::ConvertNumLimitType(std::string_view word) {
    const TalentType type = EnumValue<TalentType>(word).value_or(TalentType::TT_CLEAR_MUSHROOM);
    // Compares by position in the enum, so the carry limits must stay together between these two
    // enumerators. Any other talent, even a valid one, gives TT_CLEAR_MUSHROOM.
    const bool isCarryLimit = type >= TalentType::TT_HEAL_MUSHROOM && type <= TalentType::TT_VALUE_MUSHROOM;
    return isCarryLimit ? type : TalentType::TT_CLEAR_MUSHROOM;
}

static CountOnTurnType ConvertCountOnTurn(std::string_view word) {
    if (word == "Enemy") return CountOnTurnType::ENEMY;
    if (word == "Both") return CountOnTurnType::BOTH;
    if (word == "PlayerAttack") return CountOnTurnType::PlayerAttack;
    return CountOnTurnType::SELF;
}

// A missing word is passed on as empty text and so takes its converter's default. The field
// specialBuff is not set from the table and stays false.
BuffInfo BuffInfoInfo::ToBuffInfo(int itemID) const {
    BuffInfo buff;
    buff.ID = itemID;
    buff.EffectType = ConvertEffectType(EffectType.value_or(""));
    buff.Type = ConvertType(Type.value_or(""));
    buff.Name = ConvertName(Name.value_or(""));
    buff.NumLimitType = ConvertNumLimitType(NumLimitType.value_or(""));
    buff.Duration = Duration;
    buff.Percentage = Percentage;
    buff.Delta = Delta;
    buff.Self = Self;
    buff.ShowIcon = ShowIcon;
    buff.CountOnTurn = ConvertCountOnTurn(CountOnTurn.value_or(""));
    return buff;
}

} // namespace game
