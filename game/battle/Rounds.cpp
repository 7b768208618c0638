#include "game/battle/BattleControl.h"

#include "game/battle/Buffs.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/designdata/rows/StoryRows.h"
#include "game/items/Inventory.h"

#include <algorithm>

// The flow of a battle from its first frame to the opponent's death: dialogs, the start and the end of each round, and
// the checks for deaths.

namespace game {

using enum TurnType;

namespace {

constexpr int kThawItems[] = {65028, 65010};

bool DialogPlays(int dialogID) {
    const Dialog_Dialog* dialog = dialogID == 0 ? nullptr : Dialog_Dialog::GetData(dialogID);
    return dialog && (dialog->OnlyOnce != 1 || !GameProgressData::Instance()->DialogIDIsViewed(dialogID));
}

bool FindFirstItemByID(int itemID) {
    return Inventory().Bag().FindFirstItemByID(itemID).has_value();
}

const Monster_Monster* RowOf(const MonsterBattleControl* monster) {
    return monster ? Monster_Monster::GetData(monster->ID) : nullptr;
}

void ResetAction(BattleEnvironment& side, TurnType turnType) {
    side.turnType = turnType;
    side.keyList.clear();
    side.CurrentSkillNode = side.SkillRoot.get();
    side.isMoving = side.movedBeforeAction = side.movedAfterAction = false;
    side.IsCritical = false;
    side.RealCriticalTime = 1;
}

} // namespace

bool IsThawItem(int itemID) {
    return std::ranges::count(kThawItems, itemID) > 0;
}

void BattleControl::InitPlayerTurn(TurnType turnType) {
    BattleEnvironment& player = PlayerEnv();
    ResetAction(player, turnType);
    player.keyPressTimeList.clear();
    player.firstKeyInBattlePressed = player.keyPressed = false;
    player.keyNeverPressed = true;
    player.attackCount = player.kickCnt = player.punchCnt = 0;
    player.keyPressedTick = 0;
    screen_.InitPressTimer();
    KeysCanPress = turnType == TurnType::TT_PLAYER_ATTACK;
    if (KeysCanPress) screen_.SetEnergyFull();
    screen_.ShowSkillsPanel(KeysCanPress);
}

void BattleControl::InitMonsterTurn(TurnType turnType) {
    BattleEnvironment& opponent = MonsterEnv();
    ResetAction(opponent, turnType);
    opponent.timeSinceTurnStart = stage_.Now();
    opponent.shieldStage = ShieldStageType::SST_BEGIN;
    opponent.monsterShineTick = opponent.monsterFirstAttackTick = 0;
    KeysCanPress = opponent.IsStriking();
    screen_.ShowSkillsPanel(false);
}

// Dialogs and the time bar

void BattleControl::TT_BEFORE_DIALOG() {
    InitPlayerTurn(TT_WAITFOR_TIME);
    const auto begin = [this] {
        StartTimeBar();
        InitMonsterTurn(TurnType::TT_Immediately);
    };
    const Monster_Monster* row = RowOf(Monster());
    if (!row || !DialogPlays(row->BeforeBattleDialogID)) return begin();
    InitMonsterTurn(TT_WAITFOR_DIALOG);
    stage_.StartDialog(row->BeforeBattleDialogID, InThisBattle([this] { ShowKeys(false); }), InThisBattle(begin));
}

void BattleControl::TT_AFTER_DIALOG() {
    const auto settle = [this] { InitMonsterTurn(TurnType::TT_SETTLEMENT); };
    const Monster_Monster* row = RowOf(Monster());
    if (!row || !DialogPlays(row->AfterBattleDialogID)) return settle();
    InitMonsterTurn(TT_WAITFOR_DIALOG);
    stage_.StartDialog(row->AfterBattleDialogID, InThisBattle([this] { HideRoundPanels(); }), InThisBattle(settle));
}

void BattleControl::HideRoundPanels() {
    ShowKeys(false);
    screen_.ShowTimeBarPanel(false);
    screen_.ShowSkillsPanel(false);
    screen_.ShowPropBarPanel(false);
    screen_.InitBuffDetail();
}

void BattleControl::StartTimeBar() {
    ShowKeys(false);
    timeBar.Reset();
    ResumeTimeBar();
}

void BattleControl::ResumeTimeBar() {
    screen_.ShowTimeBarPanel(true);
    for (BattleRoleType side : {kPlayer, kOpponent}) timeBar.SetSpeed(side, Env(side).CurrentBattleSpeed);
    timeBar.ResumeTiming();
}

// The start of a round

void BattleControl::OnTimeBarSliderFull(BattleRoleType side) {
    CurrentRoundRoleType = side;
    // Later actions are rolled at the end of the opponent's rounds.
    if (TotalRoundCount++ == 0) RadomMonsterBehiever();
    screen_.LoadCurrentRoundType(side);
    MonsterEnv().actionFinished = false;
    playerBeatBacked = playerShielded = isPlayerUsedItem = false;
    ++Env(side).turnCount;
    CountItemCoolTimes(side);
    AddCoolSpecialSkilBout(side);
    side == kPlayer ? IncreasePlayerRound() : IncreaseMonsterRound();
}

/// Brings the condition flags up to date. Returns false when despair is due: the side then dies instead of acting.
bool BattleControl::StartRoundConditions(BattleRoleType side) {
    BattleEnvironment& own = Env(side);
    BattleEnvironment& other = Env(OtherSide(side));
    InitRoleAbnormalCondition(own);
    other.HasInjuryBounce = other.FindBuff(BuffInfoName::InjuryBounce);
    if (IsDespairDue(own)) {
        own.WaitBuffAnimNamesList = {"buff_despair"};
        own.turnType = TT_WAITFOR_BUFFICONEFFECT;
        Fighter(side).PlaySkillOrPropEffectOnce(SkillOrPropEffectType::BUFF_DESPAIR);
        return false;
    }
    if (own.HasChaos) own.Chaos = true;
    if (own.HasBurn) {
        own.turnType = TT_WAITFOR_BUFFICONEFFECT;
        Fighter(side).PlaySkillOrPropEffectOnce(SkillOrPropEffectType::BUFF_FIRE);
    }
    return true;
}

void BattleControl::IncreasePlayerRound() {
    BattleEnvironment& player = PlayerEnv();
    screen_.ResetSkillHints();
    InspectNeedNewGuide(BattleGuideTriggerType::player, player.turnCount);
    if (!StartRoundConditions(kPlayer)) return;
    // The player sees the burn's number now and loses the HP when its effect has played.
    if (player.HasBurn)
        PopHurtText(kPlayer, {.amount = Truncate(BuffChange(*player.FindBuff(BuffInfoName::Burn), MaxHP(kPlayer))),
                              .atAnchor = true});
    if (player.HasFreeze) return StartFrozenRound();
    if (player.HasBurn) return;
    player.result = DieResult::Alive;
    player.turnType = TT_AFTER_BUFFICONEFFECT;
}

/// A player who carries a thaw item may use it or skip the round. Without one the round is lost.
void BattleControl::StartFrozenRound() {
    if (std::ranges::none_of(kThawItems, FindFirstItemByID)) return DealWithIce();

    BattleEnvironment& player = PlayerEnv();
    if (player.HasBurn) {
        // A round that goes on by thawing never waits for the effects, so the burn is dealt now.
        DealBurn(kPlayer);
        player.HasBurn = false;
        std::erase(player.WaitBuffAnimNamesList, "buff_fire");
        if (player.result == DieResult::Die) {
            player.turnType = TT_AFTER_BUFFICONEFFECT;
            return;
        }
    }
    stage_.ShowTipPanel("拥有解冻道具");
    screen_.ShowPropBarPanel(true);
    ShowKeys(false);
    InitPlayerTurn(TurnType::TT_PLAYER_ATTACK);
    // Keys are refused until the thaw item has been used, which starts the turn again.
    KeysCanPress = false;
    screen_.AddEventToBtn(InThisBattle([this] {
        if (PlayerEnv().turnType == TurnType::TT_PLAYER_ATTACK && PlayerEnv().HasFreeze) DealWithIce();
    }));
}

void BattleControl::IncreaseMonsterRound() {
    const BattleEnvironment& opponent = MonsterEnv();
    screen_.ShowTipSkillControl(false);
    if (!StartRoundConditions(kOpponent)) return;
    if (opponent.HasFreeze) return ShowFrozen(kOpponent);
    if (!opponent.HasBurn) ContinueMonsterRound();
}

/// Moves an opponent that has survived burn and despair on to its specials or its action.
void BattleControl::ContinueMonsterRound() {
    MonsterEnv().result = DieResult::Alive;
    MonsterEnv().turnType = Monster() ? TurnType::TT_DetectionSpecial : TurnType::TT_MonsterStartAttack;
}

void BattleControl::TT_MonsterStartAttack() {
    if (IsDefense) return EndRound(kOpponent);
    MonsterEnv().result = DieResult::Alive;
    MonsterEnv().turnType = TT_AFTER_BUFFICONEFFECT;
}

void BattleControl::TT_AFTER_PLAYER_BUFFICONEFFECT() {
    if (PlayerEnv().result == DieResult::Die) return Die(kPlayer);
    if (PlayerEnv().HasFreeze) return EndRound(kPlayer);
    StartPlayerAttack();
}

void BattleControl::StartPlayerAttack() {
    screen_.ShowPropBarPanel(true);
    ShowKeys(true);
    InitPlayerTurn(TurnType::TT_PLAYER_ATTACK);
    // A lesson that points at a key comes too early if the keys were still hidden when the round began.
    if (CurrentGuideNoFinish) JudgeBattleNewGuideProgress();
}

void BattleControl::TT_AFTER_MONSTER_BUFFICONEFFECT() {
    if (MonsterEnv().result == DieResult::Die) return DoctorRevives() ? EndRound(kOpponent) : Die(kOpponent);
    if (MonsterEnv().HasFreeze) return EndRound(kOpponent);
    StartMonsterAction();
}

// The end of a round

/// Waits until both fighters are back in their stance, then walks the side back. Returns true once it has arrived.
bool BattleControl::WalkedBack(BattleRoleType side) {
    // After the player's strikes the prison breaker may stay behind its guard.
    const bool opponentRests =
        monsterBattle->SequenceContains("fighting") || (side == kPlayer && monsterBattle->SequenceContains("defend"));
    BattleEnvironment& own = Env(side);
    if (!playerBattle->SequenceContains("fighting") || !opponentRests || own.isMoving) return false;
    if (own.movedAfterAction) return true;
    own.isMoving = true;
    BackToStart(side);
    if (side == kPlayer && IsDefense) monsterBattle->PlayAnimationLoop("defend_middle_idle");
    return false;
}

/// Waits for the walk back, then checks for deaths and ends the round.
void BattleControl::TT_WAITFORANIMS(BattleRoleType side) {
    if (side == kPlayer) screen_.ShowSkillsPanel(false);
    if (!WalkedBack(side)) return;
    if (HP(kOpponent) <= 0) {
        // When both reach 0 HP in one exchange, the player keeps 1 HP and wins.
        if (player_.curHP < 1) {
            player_.curHP = 1;
            ShowHP(kPlayer);
        }
        if (!DoctorRevives()) return Die(kOpponent);
        if (side == kPlayer) return;
    }
    if (player_.curHP < 1) return Die(kPlayer);
    if (side == kPlayer) DoctorAddUpHp();
    timeBar.Empty(side);
    EndRound(side);
}

void BattleControl::Die(BattleRoleType side) {
    Fighter(side).PlayAnimationOnce("die_dimian");
    Env(side).turnType = TT_DIE;
}

void BattleControl::EndRound(BattleRoleType side) {
    Env(side).iconCleared = false;
    Env(side).turnType = TurnType::TT_WAITFOR_CLEARBUFFICON;
}

/// Runs ClearBuffs once. After an item the target can be the side that gets here; ClearBuffs only moves on the side
/// whose round it is, so the target stays in this state until its own next round.
void BattleControl::TT_WAITFOR_CLEARBUFFICON(BattleRoleType side) {
    if (!std::exchange(Env(side).iconCleared, true)) ClearBuffs();
}

void BattleControl::RestartTimeBar() {
    const BattleRoleType side = CurrentRoundRoleType;
    if (side == kPlayer) DoctorAddUpHp();
    BackToStart(side);
    timeBar.Empty(side);
    ResumeTimeBar();
    side == kPlayer ? InitPlayerTurn(TT_WAITFOR_TIME) : InitMonsterTurn(TT_WAITFOR_TIME);
}

} // namespace game
