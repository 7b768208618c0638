#include "game/battle/BattleControl.h"

#include "game/battle/Buffs.h"
#include "game/designdata/Localization.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/RoleStats.h"
#include "game/net/HaterMessages.h"

#include <algorithm>

// How a battle ends: in victory, in escape, or in death, which a revival can undo.

namespace game {
namespace {

std::optional<AchievementFlag> KillAchievement(GlobalEnums::MonsterType monster) {
    static const std::pair<AchievementFlag, std::vector<int>> kFamilies[] = {
        {AchievementFlag::AF_MUTANT_KILL_TIME, {1, 2, 4, 6, 24, 26}},
        {AchievementFlag::AF_BONE_KILL_TIME, {3, 5, 7, 25, 27}},
        {AchievementFlag::AF_ONEEYE_KILL_TIME, {9, 11, 15, 20, 21, 23}},
        {AchievementFlag::AF_SUFFERER_KILL_TIME, {8, 10, 14, 19, 22}},
    };
    for (const auto& [flag, types] : kFamilies)
        if (std::ranges::count(types, int(monster)) > 0) return flag;
    return std::nullopt;
}

int Tenth(int coins) {
    return Truncate(float(std::max(0, coins)) * 0.1f);
}

/// A hater of an unknown kind is neither reported nor paid.
bool IsReported(const HaterBattleControl* hater) {
    return hater && hater->haterType >= HaterType::HT_NONREWARD && hater->haterType <= HaterType::HT_REWARDSELF;
}

/// What the winner of a hater fight gets. It grows with the strength of both fighters.
struct Stakes {
    int coin, haterCoin;

    Stakes(const CharacterBattleControl& hater, const CharacterBattleControl& player) {
        const float power = std::max(0.0f, hater.BattlePower + player.BattlePower);
        coin = Truncate(power * 0.5f);
        haterCoin = Truncate(power / 200);
    }
};

template <class Request> Request DeathReport(int taskID, int coinFromMe, const Stakes& stakes) {
    Request request;
    request.TaskID = taskID;
    request.CoinFromMe = coinFromMe;
    request.CoinToHater = stakes.coin;
    request.HaterCoinToHater = stakes.haterCoin;
    return request;
}

} // namespace

// Victory

void BattleControl::TT_SETTLEMENT() {
    JudgeWhichGuideFinish(CurrentGuideType);
    if (const HaterBattleControl* hater = Hater()) SettleHaterFight(*hater);
    if (const MonsterBattleControl* monster = Monster()) {
        GameProgressData& savedGame = *GameProgressData::Instance();
        if (const auto flag = KillAchievement(monster->monsterType)) savedGame.AddAchievemntCount(*flag);
        savedGame.AddIllustrationRecord(monster->monsterType);
    }
    LeaveAsWinner();
    // The server has closed the hater's task, so a role that this victory revived must not be lost in a crash.
    if (Hater()) stage_.Save();
}

void BattleControl::KillMonsrer() {
    if (isFighting) LeaveAsWinner();
}

/// The rewards don't depend on the server's answer. The task's amounts are clamped, since another player wrote them.
void BattleControl::SettleHaterFight(const HaterBattleControl& hater) {
    GameProgressData& savedGame = *GameProgressData::Instance();
    const HaterTaskInfo& task = hater.haterTaskInfo;
    const Stakes stakes(hater, *playerBattle);
    switch (hater.haterType) {
    case HaterType::HT_REWARDSELF: {
        FinishRewardHaterTaskAfterSucceededAndAddNotificationReqMessage request;
        request.TaskID = task.ID;
        request.CoinFromHater = Tenth(task.RoleInfo.Coin);
        request.CoinToMe = stakes.coin;
        reports_.SendRequest(request);
        rewards.coin = AddSaturated(stakes.coin, std::max(0, task.Fee));
        rewards.haterCoin = stakes.haterCoin;
        return savedGame.AddAchievemntCount(AchievementFlag::AF_REWARD_HATER_KILL_TIME);
    }
    case HaterType::HT_NONREWARDSELF: {
        FinishHaterTaskReqMessage request;
        request.TaskID = task.ID;
        reports_.SendRequest(request);
        const bool isInSlot = savedGame.FindRole(task.PublisherRoleIdx);
        if (isInSlot && !game::Revive(task.PublisherRoleIdx)) return;
        if (isInSlot) stage_.ShowFloatTip(LocalizationMgr::Get("TEXT_ROLEISBACK"));
        rewards.coin = std::max(0, task.RoleInfo.Coin);
        rewards.haterCoin = std::max(0, task.RoleInfo.HaterCoin);
        return;
    }
    case HaterType::HT_NONREWARD: {
        DecreaseHaterCoinAndAddHaterBattleRecordReq request;
        request.UserID = savedGame.UserID;
        request.TaskID = task.ID;
        request.Coin = Tenth(task.RoleInfo.Coin);
        reports_.SendRequest(request);
        rewards.coin = stakes.coin;
        rewards.haterCoin = stakes.haterCoin;
        return savedGame.AddAchievemntCount(AchievementFlag::AF_HATER_KILL_TIME);
    }
    }
}

/// Every monster that the player touched hands over its key and leaves, not only the one that fought.
void BattleControl::LeaveAsWinner() {
    for (int keyType : stage_.ContactKeyTypes()) {
        if (keyType == 1) HandOutKey(GlobalEnums::StoryProp_ElevatorKeyStoryProp_ID);
        if (keyType == 2) HandOutKey(GlobalEnums::StoryProp_BoxKeyStoryProp_ID);
    }
    EndBattle(true);
    stage_.FadeToFloor();
    stage_.ShowBattleSettlementPanel(rewards);
}

void BattleControl::HandOutKey(int itemID) {
    const ItemPointer key = GenerateBagItemDataWithID(itemID);
    const ItemPlace storyBag = Inventory().StoryBag();
    const std::optional<GridIndex> cell = storyBag.FindFirstEmptyGrid();
    if (cell) storyBag.At(*cell) = key;
    stage_.ShowFloatTip(
        Format(cell ? Localization::TEXT_GOTPROP() : Localization::TEXT_GOPPROPANDBAGISFULL(), key->name));
}

// Escape

void BattleControl::BackToExplore() {
    if (!isFighting) return;
    JudgeWhichGuideFinish(CurrentGuideType);
    EndBattle(false);
    stage_.FadeToFloor();
}

// Death

void BattleControl::OnPlayerDied() {
    EmptyBuffs();
    screen_.InitBuffDetail();
    stage_.Save();
    stage_.ShowDialogRevivePanel();
}

/// The opponent's HP stay as they are.
void BattleControl::Revive() {
    if (!isFighting || PlayerEnv().turnType != TurnType::TT_DIE) return;
    SetHP(kPlayer, MaxHP(kPlayer));
    ShowHP(kPlayer);
    playerBattle->ReturnToFighting();
    RestoreAttributes(PlayerEnv());
    RestoreAttributes(MonsterEnv());
    UpdateBattleData();
    ResetSpecials();
    TT_Immediately();
    StartTimeBar();
    InitPlayerTurn(TurnType::TT_WAITFOR_TIME);
    RadomMonsterBehiever();
}

void BattleControl::StayDead() {
    ResetSpecials();
}

int BattleControl::UnpaidLoss() const {
    return isFighting && IsReported(Hater()) && !isLossPaid_ ? Tenth(GameProgressData::Instance()->CoinNum) : 0;
}

/// Without the server the role can't be given up, so it may still revive and win.
void BattleControl::SendRequestAfterPlayerDie() {
    const HaterBattleControl* hater = Hater();
    if (!isFighting || !IsReported(hater) || isLossPaid_) return;
    GameProgressData& savedGame = *GameProgressData::Instance();
    const int lost = UnpaidLoss();
    const Stakes stakes(*hater, *playerBattle);
    const int taskID = hater->haterTaskInfo.ID;
    if (hater->haterType == HaterType::HT_REWARDSELF) {
        isLossPaid_ =
            reports_.SendRequest(DeathReport<PutbackRewardHaterTaskAfterFailReqMessage>(taskID, lost, stakes));
    } else {
        auto report = DeathReport<FinishHaterTaskAfterFailReqMessage>(taskID, lost, stakes);
        report.UserID = savedGame.UserID;
        isLossPaid_ = reports_.SendRequest(report);
    }
    if (isLossPaid_) savedGame.CoinNum -= lost;
}

void BattleControl::SwitchToExplore() {
    if (!isFighting) return;
    EndBattle(false);
    stage_.CutToFloor();
}

/// The clean-up that all endings share. It may run inside a fighter's callback, so the fighters and fields aren't
/// freed.
void BattleControl::EndBattle(bool won) {
    isFighting = false;
    running_.reset();
    timeBar.Reset();
    playerBattle->Release();
    monsterBattle->Release();
    stage_.DestroyFighters();
    stage_.ReleaseContacts(won);
    EmptyBuffs();
    HideRoundPanels();
    screen_.HideSkipBtn();
    screen_.HideSlogn();
}

} // namespace game
