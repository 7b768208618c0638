#include "game/battle/BattleControl.h"

#include "engine/base/Random.h"
#include "game/battle/Buffs.h"

#include <algorithm>

// The buffs that skills apply by their element: ice freezes, fire burns, wind slows and electricity causes chaos.

namespace game {
namespace {

struct ElementBuff {
    Element element;
    SkillOrPropEffectType effect;
    BattleSound sound;
    BuffInfoType type;
    BuffInfoName name;
    bool percentage;
    float delta;
    CountOnTurnType countOnTurn;

    BuffInfo ToBuffInfo() const {
        return {.Type = type,
                .Name = name,
                .Duration = 3,
                .Percentage = percentage,
                .Delta = delta,
                .Self = true,
                .ShowIcon = true,
                .CountOnTurn = countOnTurn};
    }
};

using enum SkillOrPropEffectType;
using enum BuffInfoName;
using enum CountOnTurnType;
constexpr BuffInfoType kBehaviour = BuffInfoType::BehaviourChangeBuff;
constexpr BuffInfoType kValue = BuffInfoType::ValueChangeBuff;

constexpr ElementBuff kElementBuffs[] = {
    {Element::E_ICE, SKILL_ICE, BattleSound::IceCombo, kBehaviour, Freeze, false, 10, SELF},
    {Element::E_FIRE, SKILL_FIRE, BattleSound::FireCombo, kBehaviour, Burn, true, -0.1f, ENEMY},
    {Element::E_WIND, SKILL_WIND, BattleSound::WindCombo, kValue, TimeBarSpeedDecrease, true, -0.1f, BOTH},
    {Element::E_ELECTRIC, SKILL_ELECTRIC, BattleSound::ElectricCombo, kBehaviour, Chaos, false, 10, ENEMY},
};

} // namespace

void BattleControl::DetectionHitAomboBonus(BattleRoleType attacker) {
    const BattleEnvironment& own = Env(attacker);
    const float draw = Random::Float();
    const ElementBuff* laid = std::ranges::find(kElementBuffs, own.SkillElement, &ElementBuff::element);
    if (laid == std::end(kElementBuffs) || draw > ForElement(own.skillBuffProbability, own.SkillElement)) return;
    PlayElementEffectAndAddBuff(OtherSide(attacker), laid->effect, laid->ToBuffInfo());
    stage_.PlaySFX(attacker, laid->sound);
}

/// Shows the element's effect on the side and gives it the buff. An immune side only shows the effect.
void BattleControl::PlayElementEffectAndAddBuff(BattleRoleType side, SkillOrPropEffectType effect,
                                                const BuffInfo& buff) {
    BattleEnvironment& own = Env(side);
    Fighter(side).PlaySkillOrPropEffectOnce(effect);
    if (Resists(side, buff.Name)) return;
    own.CurrentBuffInfo = std::make_shared<BuffInfo>(buff);
    // Only wind changes a value: the battle speed, which the time bar reads when it restarts.
    if (buff.Name == TimeBarSpeedDecrease) own.CurrentBattleSpeed = own.OriginalBattleSpeed * (1 + buff.Delta);
    if (RefreshSameBuff(own)) return;
    if (buff.Name == Chaos) own.HasChaos = true;
    if (buff.Name != Chaos || !ReplaceBuff(own, InjuryBounce)) return AppendBuff(side);
    own.HasInjuryBounce = false;
    screen_.UpdateWithBuffInfos(side, own.Buffs);
}

/// The frozen player loses the round.
void BattleControl::DealWithIce() {
    screen_.HideSkipBtn();
    screen_.ShowPropBarPanel(false);
    ShowFrozen(kPlayer);
}

void BattleControl::ShowFrozen(BattleRoleType side) {
    Env(side).turnType = TurnType::TT_WAITFOR_BUFFICONEFFECT;
    Fighter(side).PlaySkillOrPropEffectOnce(BUFF_ICE, BuffIconType::ICON_SIDE);
    Fighter(side).View().ReturnToAnchor();
    PlayUnderAttackShakeAnim(side);
}

} // namespace game
