#include "game/battle/Specials.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/battle/BattleControl.h"
#include "game/designdata/rows/MonsterRows.h"

#include <algorithm>
#include <cmath>

namespace game {

bool CoolsIn(CoolType type, BattleRoleType round) {
    return type == CoolType::Both || type == (round == BattleRoleType::Monster ? CoolType::Self : CoolType::Enemy);
}

std::map<float, float> ParseBloodSections(std::string_view text) {
    std::map<float, float> sections;
    for (std::string section : Split(text, ',')) {
        // "[", ":" and "]" are all separators, so "[0.5:0.2]" has four parts, of which the outer two are empty.
        std::ranges::replace_if(
            section, [](char sign) { return sign == '[' || sign == ']'; }, ':');
        const std::vector<std::string> parts = Split(section, ':');
        if (parts.size() != 4) continue;
        const auto upper = ParseNumber<float>(parts[1]);
        const auto lower = ParseNumber<float>(parts[2]);
        if (upper && lower) sections.emplace(*upper, *lower);
    }
    return sections;
}

// Loading

/// A -1 anywhere in the list means that the monster has no specials.
void BattleControl::LoadSpecials(const std::vector<int>& specialIDs) {
    if (std::ranges::count(specialIDs, -1) > 0) return;
    for (int specialID : specialIDs) {
        if (const auto* row = SpecificSkill_SpecificSkill::GetData(specialID))
            MonsterSpecialSkillInfo.push_back({row->ID, CoolType(row->CoolType), row->CoolTime,
                                               SpecialSkillMappingType(row->SpecialSkillmappingType), row->MappingID});
        else
            Log::Error("SpecificSkill_SpecificSkill has no row {0}; the monster fights without it", specialID);
    }
}

/// A monster without specials stays in this state until its first round.
void BattleControl::TT_Immediately() {
    if (MonsterSpecialSkillInfo.empty()) return;
    for (const SpecialSkillInfo& special : MonsterSpecialSkillInfo) ActivateSpecial(special);
    UpdateBuffIcons();
    MonsterEnv().turnType = TurnType::TT_WAITFOR_TIME;
}

/// Loads the special unless it is loaded already, and raises a police shield that is ready. A special without a row in
/// its profession's sheet does nothing.
void BattleControl::ActivateSpecial(const SpecialSkillInfo& special) {
    const int key = special.MappingID;
    switch (special.specialSkillMappingType) {
    case SpecialSkillMappingType::PoliceSkill:
        return RaisePoliceShield(key);
    case SpecialSkillMappingType::MonsterHPDecreaseTotal:
        if (const auto* row = PrisonBreakerProfessor_PrisonBreakerProfessor::GetData(key); row && !IsHasPBPSpeciality) {
            IsHasPBPSpeciality = monsterBattle->IsHasPBPSpeciality = true;
            prisonBreakerProfessor = {row->ReboundDamage, row->ChangedDefenseCoefficient,
                                      row->ChangedAttackCoefficient};
        }
        return;
    case SpecialSkillMappingType::DoctorSpecialSkill:
        if (const auto* row = Doctor_Doctor::GetData(key); row && !IsHasDSpeciality) {
            IsHasDSpeciality = true;
            doctor = {row->RestoreHealth, row->AddAttack};
        }
        return;
    case SpecialSkillMappingType::MathematicianSpeciaclSkill:
        if (const auto* row = Mathematician_Mathematician::GetData(key); row && !IsHasMSpeciality) {
            IsHasMSpeciality = true;
            mathematician = {ParseBloodSections(row->TriggerBlood), row->DurationTime, row->CoolTime};
        }
        return;
    }
}

// Rounds

void BattleControl::TT_DetectionSpecial() {
    BattleEnvironment& opponent = MonsterEnv();
    opponent.turnType = TurnType::TT_MonsterStartAttack;
    bool asks = false;
    for (const SpecialSkillInfo& special : MonsterSpecialSkillInfo) {
        ActivateSpecial(special);
        asks = special.specialSkillMappingType == SpecialSkillMappingType::MathematicianSpeciaclSkill &&
               MathematicianAsks();
    }
    // Of several specials, the last one decides how the round goes on.
    if (!asks) return;
    opponent.turnType = TurnType::TT_WAITFOR_TIME;
    screen_.ShowGuessWheel(InThisBattle([this] { PlayerChooseTrue(); }), InThisBattle([this] { PlayerChooseFalse(); }),
                           Random::Int(0, 2));
}

/// A right guess costs the mathematician its attack.
void BattleControl::PlayerChooseTrue() {
    EndRound(kOpponent);
}

void BattleControl::PlayerChooseFalse() {
    MonsterEnv().turnType = TurnType::TT_MonsterStartAttack;
}

/// Counts a round of the mathematician's skill. Returns whether the round begins with the wheel.
bool BattleControl::MathematicianAsks() {
    if (!IsHasMSpeciality || IsCool) return false;
    const float share = MonsterHPShare();
    for (const auto& [upper, lower] : mathematician.TriggerBlood)
        if (share < upper && share > lower) IsUseSkill = true;
    if (!IsUseSkill) return false;
    ++UseSkillCount;
    return IsAfterPlayerAttack;
}

/// Counts the cool-downs at the start of a round. One that has run its time ends at the next round of either side.
void BattleControl::AddCoolSpecialSkilBout(BattleRoleType round) {
    for (const SpecialSkillInfo& special : MonsterSpecialSkillInfo) {
        const auto cooling = CoolSpecialList.find(special.MappingID);
        if (cooling == CoolSpecialList.end()) continue;
        if (cooling->second >= special.CoolTime)
            CoolSpecialList.erase(cooling);
        else if (CoolsIn(special.coolType, round))
            ++cooling->second;
    }
    if (!IsHasMSpeciality) return;
    if (CoolCount >= mathematician.CoolTime) {
        CoolCount = 0;
        IsCool = false;
    } else if (IsCool) {
        ++CoolCount;
    }
}

/// Puts the specials back to their start after the player's death. The doctor keeps its attack bonus.
void BattleControl::ResetSpecials() {
    CurrentMonsterSpecialSkillInfoId.clear();
    CoolSpecialList.clear();
    IsDefense = IsCool = false;
    AttackAddUpHP = DefineAddUpHP = CurrentPlayerAttack = 0;
    CoolCount = UseSkillCount = 0;
}

// The player's hits

void BattleControl::ApplySpecialsToHurt(HurtType hurtType) {
    float& hurt = MonsterEnv().Hurt;
    if (IsHasPSpeciality && !IsInPoliceSkillCoolTime) hurt *= policeSkill.IncreaseBossDefense;
    if (IsHasPBPSpeciality) IsDefense ? TakeHitInDefenceStance() : TakeHitInAttackStance(hurtType);
    if (IsHasDSpeciality && !IsAwaken && hurt > 0) CurrentPlayerAttack += hurt;
}

void BattleControl::TakeHitInAttackStance(HurtType hurtType) {
    AttackAddUpHP += MonsterEnv().Hurt;
    if (AttackAddUpHP < MaxHP(kOpponent) * prisonBreakerProfessor.ChangedDefenseCoefficient) return;
    IsDefense = true;
    AttackAddUpHP = 0;
    // After a beat-back the strike ends with the hit animation, which therefore has to play on.
    if (hurtType == HurtType::HT_BEATBACK) return;
    changingStance_ = true;
    monsterBattle->PlayAnimationOnce("defend_middle");
    changingStance_ = false;
}

void BattleControl::TakeHitInDefenceStance() {
    float& hurt = MonsterEnv().Hurt;
    hurt -= hurt * prisonBreakerProfessor.ChangedDefenseCoefficient;
    DefineAddUpHP += hurt;
    // The rebound grows with the HP that the player's equipment adds.
    PlayerEnv().Hurt += float(player_.deltaHP) * prisonBreakerProfessor.ReboundDamage;
    if (DefineAddUpHP < MaxHP(kOpponent) * prisonBreakerProfessor.ChangedAttackCoefficient) return;
    IsDefense = false;
    DefineAddUpHP = 0;
}

void BattleControl::AfterPlayerAttackDetectionMonsterSpecialSkill(PlayerAttackType attackType) {
    if (IsHasPSpeciality && !IsInPoliceSkillCoolTime) ClearBuffWithPlayerAttack(attackType);
    if (IsHasDSpeciality) AddAttackWithPlayerAttack();
    if (!IsUseSkill) return;
    IsAfterPlayerAttack = true;
    if (UseSkillCount < mathematician.DurationTime) return;
    UseSkillCount = 0;
    IsCool = true;
    IsUseSkill = IsAfterPlayerAttack = false;
}

// The police shield

void BattleControl::RaisePoliceShield(int key) {
    const PoliceSkill_Police* row = PoliceSkill_Police::GetData(key);
    if (!row) return;
    if (!std::exchange(IsHasPSpeciality, true)) policeSkill = {row->ID, row->ShieldLayer, row->IncreaseBossDefense};
    if (std::ranges::count(CurrentMonsterSpecialSkillInfoId, key) > 0 || CoolSpecialList.contains(key)) return;
    CurrentMonsterSpecialSkillInfoId.push_back(key);
    policeSkill.ShieldLayer = row->ShieldLayer;
    IsInPoliceSkillCoolTime = false;
    screen_.ShowShield(true, ToText(policeSkill.ShieldLayer));
}

/// A strike takes one layer off the shield, and a beat-back two.
void BattleControl::ClearBuffWithPlayerAttack(PlayerAttackType attackType) {
    const bool wasLastLayer = policeSkill.ShieldLayer < 2;
    policeSkill.ShieldLayer = std::max(0, policeSkill.ShieldLayer - (attackType == PlayerAttackType::Beatback ? 2 : 1));
    if (policeSkill.ShieldLayer > 0) return screen_.ShowShield(true, ToText(policeSkill.ShieldLayer));
    std::erase(CurrentMonsterSpecialSkillInfoId, policeSkill.PoliceSkillID);
    AddCoolSpecialSkil(policeSkill.PoliceSkillID);
    screen_.ShowShield(false, wasLastLayer ? "" : "0");
}

void BattleControl::AddCoolSpecialSkil(int specialSkillID) {
    CoolSpecialList.emplace(specialSkillID, 0);
    IsInPoliceSkillCoolTime = true;
}

// The doctor

/// A doctor that has used its revival gains no more attack.
void BattleControl::AddAttackWithPlayerAttack() {
    if (!IsAwaken) TotalAttack += doctor.AddAttack;
}

/// Heals a share of the damage taken since the last heal. A heal that rounds to 0 is put off, and the damage keeps
/// adding up.
void BattleControl::DoctorAddUpHp() {
    if (!IsHasDSpeciality || IsAwaken) return;
    const float heal = CurrentPlayerAttack * doctor.RestoreHealth;
    const int shown = Truncate(std::nearbyint(heal));
    if (shown == 0) return;
    PopHurtText(kOpponent, {.amount = shown, .element = Element::E_CURE});
    SetHP(kOpponent, HP(kOpponent) + heal);
    ShowHP(kOpponent);
    CurrentPlayerAttack = 0;
}

/// Brings a fallen doctor back to full HP, once in a battle. Returns whether it did.
bool BattleControl::DoctorRevives() {
    if (!IsHasDSpeciality || std::exchange(IsAwaken, true)) return false;
    SetHP(kOpponent, MaxHP(kOpponent));
    ShowHP(kOpponent);
    MonsterEnv().result = DieResult::Alive;
    return true;
}

} // namespace game
