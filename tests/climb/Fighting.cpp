// Fights with a human's hand: it needs 250 ± 80 ms for every key, and one key in five is the wrong one.

#include "engine/ui/Button.h"
#include "game/battle/BattleControl.h"
#include "game/battle/Skills.h"
#include "game/battle/screens/UIBattle.h"
#include "game/battle/screens/UIPropBarPanel.h"
#include "game/core/screens/UIManager.h"
#include "tests/climb/Behaviours.h"

namespace game::climb {
namespace {

constexpr float kReaction = 0.25f, kReactionSpread = 0.08f;
constexpr int kKeysPerSlip = 5;
/// The share of the full HP below which the player's round begins with a cure.
constexpr float kDanger = 0.35f;

/// So that every climb has a death in it, a player who has come to this floor without one dozes off there.
constexpr int kDozingFloor = 8;

void PressKey(Climber& climber, KeyType meant) {
    climber.Pass(climber.Between(kReaction - kReactionSpread, kReaction + kReactionSpread));
    const bool slips = climber.Below(kKeysPerSlip) == 0;
    climber.Tap((meant == KeyType::KT_PUNCH) != slips ? "Panel_BattleUI/ButtonPunch" : "Panel_BattleUI/ButtonKick");
}

/// Returns the keys of the longest skill that the energy allows and the monster doesn't absorb or throw back.
std::vector<KeyType> BestCombination(const BattleControl& battle) {
    std::vector<KeyType> best;
    for (const SkillInfo& skill : UnlockedSkills(SavedGame().CurrentBag()->weapon.get())) {
        const std::vector<KeyType> keys = KeysOfSkill(skill.ID);
        const auto reaction =
            battle.Monster() ? ForElement(battle.Monster()->elementCounter, skill.element) : ElementCounterType::None;
        const bool backfires = reaction == ElementCounterType::Absorb || reaction == ElementCounterType::Bounce;
        if (!backfires && keys.size() > best.size() && std::ssize(keys) <= battle.AttackComboCount()) best = keys;
    }
    return best;
}

void Strike(Climber& climber, const BattleControl& battle) {
    const std::vector<KeyType> keys = BestCombination(battle);
    const int next = battle.PlayerEnv().attackCount;
    // Thorns throw every hit back, and a round can't be ended before its first key.
    if (next > 0 && (battle.MonsterEnv().HasInjuryBounce || Dozes(climber))) return climber.Frame();
    PressKey(climber, next < std::ssize(keys) ? keys[next] : KeyType::KT_PUNCH);
}

/// Uses the first wanted item of the bar or of the list above it. Returns false if there is none.
bool UseItem(Climber& climber, const std::function<bool(const BagItemData&)>& isWanted) {
    UIPropBarPanel& bar = *UIManager::Inst().BattleUI->propBarPanel;
    if (!bar.Owner()->ActiveInHierarchy()) return false;
    for (const auto* cells : {&bar.BottomItem, &bar.ItemList}) {
        for (const UIPropBarGrid* cell : *cells) {
            if (!cell->Data() || !isWanted(*cell->Data())) continue;
            if (!cell->Owner()->ActiveInHierarchy()) climber.Choose("Panel_BattleUI/ButtonItems");
            return climber.Choose(cell->Owner());
        }
    }
    return false;
}

bool IsCure(const BagItemData& item) {
    return HealingOf(item) > 0;
}

bool IsWeaponMushroom(const BagItemData& item) {
    const BuffInfo* buff = FindBuff(item);
    return buff && !IsCure(item) && buff->Type != BuffInfoType::Escape && buff->Type != BuffInfoType::Clear;
}

/// Cures when in danger, and spends its mushrooms on the first round against a boss.
bool UseItemBeforeStriking(Climber& climber, const BattleControl& battle) {
    if (!battle.PlayerEnv().keyNeverPressed || Dozes(climber)) return false;
    if (float(Strength().curHP) < kDanger * float(FullHP()) && UseItem(climber, IsCure)) return true;
    return battle.monsterBattle->isBoss && battle.PlayerEnv().turnCount == 1 && UseItem(climber, IsWeaponMushroom);
}

bool IsPlayersMove(const BattleControl& battle) {
    const BattleEnvironment& player = battle.PlayerEnv();
    return player.turnType == TurnType::TT_PLAYER_ATTACK && !player.keyPressed && battle.KeysCanPress;
}

bool HasFlashed(const BattleControl& battle) {
    return battle.AwaitsAnswer() && battle.MonsterEnv().monsterShineTick > 0;
}

void Shield(Climber& climber, const BattleControl& battle) {
    PressKey(climber, battle.MonsterEnv().monsterAttackType);
    climber.WaitFor([&] { return !battle.AwaitsAnswer(); }, 1);
}

void PictureBoss(Climber& climber, const BattleControl& battle) {
    const int floor = Role().curFloor;
    if (!battle.monsterBattle->isBoss || floor < 1 || climber.record.bossPictured[floor]) return;
    climber.record.bossPictured[floor] = true;
    climber.TakePicture(Format("boss-{0}", floor));
}

} // namespace

bool Dozes(const Climber& climber) {
    return climber.options.shields && Role().curFloor >= kDozingFloor && !climber.record.deeds[int(Deed::Die)];
}

bool FightOn(Climber& climber) {
    const BattleControl* battle = RunningBattle();
    if (!battle) return false;
    const bool dozes = Dozes(climber);
    if (dozes) climber.record.visits.Last().dozed = true;
    if (const Object* bet = climber.Shown("Panel_Conjecture/SingleBtn")) {
        if (climber.Tap(bet)) climber.WaitFor([&] { return !bet->ActiveInHierarchy(); }, 5);
    } else if (const Object* skip = climber.Shown("SkipBtn")) {
        if (!UseItem(climber, [](const BagItemData& item) { return IsThawItem(item.ID); })) climber.Choose(skip);
    } else if (IsPlayersMove(*battle)) {
        PictureBoss(climber, *battle);
        if (!UseItemBeforeStriking(climber, *battle)) Strike(climber, *battle);
    } else if (climber.options.shields && !dozes && HasFlashed(*battle)) {
        Shield(climber, *battle);
    } else {
        climber.Frame();
    }
    return true;
}

} // namespace game::climb
