#include "game/battle/BattleControl.h"

#include "engine/base/Random.h"
#include "game/records/GameProgressData.h"

// One hit, from its base damage to the HP of both sides. Talents raise it; element reactions, chaos, injury bounce and
// specials can turn it into a heal or send it back. The result is each side's `Hurt`. Deaths are judged later, when the
// attacker has walked back.

namespace game {
namespace {

/// Returns the damage that the attacker's weapon talent adds. Players and haters have such talents.
float GetTalentWeaponAddProperty(const BattleEnvironment& attacker, float hurt) {
    return attacker.weaponHurt / 100 * hurt;
}

/// Returns the damage that the attacker's element talent adds. Only unshielded skill hits get it.
float ElementBonus(const BattleEnvironment& attacker, HurtType hurtType, float hurt) {
    return hurtType == HurtType::HT_SKILL ? hurt * ForElement(attacker.skillHurt, attacker.SkillElement) / 100 : 0;
}

bool StrikesInChaos(const BattleEnvironment& attacker) {
    return attacker.HasChaos && attacker.Chaos;
}

/// Half of the hits made in chaos heal their target instead.
float ChaosHurt(float hurt) {
    return Random::Float() > 0.5f ? -hurt : hurt;
}

} // namespace

bool BattleControl::StrikesComeBack() const {
    return MonsterEnv().HasInjuryBounce && !StrikesInChaos(PlayerEnv());
}

void BattleControl::CalculatePlayerSufferHurt(HurtType hurtType) {
    BattleEnvironment& player = PlayerEnv();
    BattleEnvironment& opponent = MonsterEnv();
    player.hh = HurtText_HurtType::HH_NORMAL;
    const float base = BaseHurt(opponent, hurtType, constants_);
    player.Hurt = base + GetTalentWeaponAddProperty(opponent, base) + ElementBonus(opponent, hurtType, base);
    opponent.Hurt = 0;

    if (!monsterBattle->isBoss) {
        if (StrikesInChaos(opponent))
            player.Hurt = ChaosHurt(player.Hurt);
        else if (player.HasInjuryBounce)
            std::swap(player.Hurt, opponent.Hurt);
    }
    // The doctor's attack bonus also applies when its hit is bounced back to it.
    for (float* hurt : {&player.Hurt, &opponent.Hurt})
        if (IsHasDSpeciality && *hurt > 0) *hurt += *hurt * TotalAttack;

    stage_.ShowBlow(kPlayer, hurtType, opponent.IsCritical);
    ApplyHurt(kPlayer, hurtType, opponent.hh);
    ApplyHurt(kOpponent, hurtType, player.hh);
}

void BattleControl::CalculateMonsterSufferHurt(HurtType hurtType) {
    BattleEnvironment& player = PlayerEnv();
    BattleEnvironment& opponent = MonsterEnv();
    opponent.hh = HurtText_HurtType::HH_NORMAL;
    if (hurtType == HurtType::HT_BEATBACK)
        GameProgressData::Instance()->AddAchievemntCount(AchievementFlag::AF_BEATBACK_TIME);

    // Against a hater, skills get no help from talents.
    const bool isSkill = hurtType == HurtType::HT_SKILL;
    float hurt = BaseHurt(player, hurtType, constants_);
    if (!isSkill || Monster()) hurt += GetTalentWeaponAddProperty(player, hurt) + ElementBonus(player, hurtType, hurt);
    player.Hurt = 0;
    opponent.Hurt = hurt;
    const ElementCounterType reaction = isSkill && Monster() ? ReactToElement(hurt) : ElementCounterType::None;

    if (StrikesInChaos(player)) {
        player.Hurt = 0;
        opponent.Hurt = ChaosHurt(hurt);
    } else if (opponent.HasInjuryBounce && reaction == ElementCounterType::Bounce) {
        player.Hurt *= 2;
    } else if (opponent.HasInjuryBounce) {
        std::swap(player.Hurt, opponent.Hurt);
    }
    ApplySpecialsToHurt(hurtType);

    stage_.ShowBlow(kOpponent, hurtType, player.IsCritical);
    ApplyHurt(kPlayer, hurtType, opponent.hh);
    ApplyHurt(kOpponent, hurtType, opponent.hh);
}

/// Changes both sides' Hurt by the monster's reaction to the skill's element. `hurt` is what chaos would work with:
/// absorbing turns it into the heal, while a weakness leaves it as it is.
ElementCounterType BattleControl::ReactToElement(float& hurt) {
    BattleEnvironment& player = PlayerEnv();
    BattleEnvironment& opponent = MonsterEnv();
    const ElementCounterType reaction = ForElement(Monster()->elementCounter, player.SkillElement);
    switch (reaction) {
    case ElementCounterType::Absorb:
        opponent.Hurt = 0;
        // The later hits of a skill must not heal a monster that an earlier one has killed.
        if (opponent.MonsterHP <= 0) break;
        player.Hurt = hurt * constants_.AbsorbPercent / 100;
        opponent.Hurt = hurt = -player.Hurt;
        player.hh = HurtText_HurtType::HH_ABSORB;
        monsterBattle->PlayNoEventEffect(SkillOrPropEffectType::SKILL_uptake);
        break;
    case ElementCounterType::Bounce:
        std::swap(player.Hurt, opponent.Hurt);
        player.hh = HurtText_HurtType::HH_BOUNCE;
        monsterBattle->PlayNoEventEffect(SkillOrPropEffectType::SKILL_bounce);
        break;
    case ElementCounterType::Weak:
        opponent.Hurt = hurt * (constants_.WeakPercent / 100 + 1);
        player.hh = HurtText_HurtType::HH_WEAK;
        monsterBattle->PlayNoEventEffect(SkillOrPropEffectType::SKILL_addravate);
        break;
    case ElementCounterType::None:
        break;
    }
    return reaction;
}

/// Takes the side's Hurt from its HP, and shows the number with the other side's element and critical flag.
void BattleControl::ApplyHurt(BattleRoleType side, HurtType hurtType, HurtText_HurtType hh) {
    const float hurt = Env(side).Hurt;
    if (hurt == 0) return;
    const BattleEnvironment& other = Env(OtherSide(side));
    if (hurt > 0)
        PopHurtText(side, {Truncate(-hurt), hurtType, other.SkillElement, other.hv, hh});
    else
        PopHurtText(side, {Truncate(-hurt), hurtType, Element::E_CURE});
    SetHP(side, HP(side) - hurt);
    ShowHP(side);
}

} // namespace game
