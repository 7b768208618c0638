/*
 * Shows the player's status from the saved game and from the playerInfo of BattleManager. Name,
 * money and HP are written on request, while OnFrame lets the orange bar sink towards the red one
 * and refreshes hunger. SetIsInBattle swaps money and hunger for energy. SetEnergyFull sets
 * sockets and pips together at the start of a round; later calls of SetCurEnergyCnt change just
 * the pips, so spent energy shows as empty sockets.
 */
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"

#include "engine/base/Log.h"
#include "engine/graphics/TextConversion.h"
#include "engine/scene/Object.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/characters/screens/Professions.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIPlayerBattleStatusPanel)

/// Bars per second.
static constexpr float kTrailDrain = 0.1f;

void UIPlayerBattleStatusPanel::UpdatePlayerInfo() {
    const GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return;
    ShowHP();
    ShowHead();
    nameText->text = TextConversion::Verbatim(savedGame->Name.value_or(""));
    levelText->text = std::to_string(BattleManager::Instance().playerInfo.level);
    coinText->text = std::to_string(savedGame->CoinNum);
    diamondText->text = std::to_string(savedGame->DiamondNum);
    UIManager::Inst().rightTabPanel->UpdateCoin();
}

void UIPlayerBattleStatusPanel::ShowHead() {
    const RoleData* role = GameProgressData::Instance()->CurrentRole();
    // Without a role or a portrait for its profession, the previous picture stays.
    if (auto head = role ? HeadOf(role->profession) : nullptr) playerHeadImage->sprite = std::move(head);
}

void UIPlayerBattleStatusPanel::UpdateHP() {
    ShowHP();
    const PlayerInfo& player = BattleManager::Instance().playerInfo;
    Log::Info("*****[TOTAL HP]:{0}, [CURRENT HP]:{1}*****", MaxHP(player), player.curHP);
}

void UIPlayerBattleStatusPanel::ShowHP() {
    const PlayerInfo& player = BattleManager::Instance().playerInfo;
    const int most = MaxHP(player);
    // Guards the division below. IsFirstLogin stays set too, so the trailing bar is aligned by the
    // first redraw that has a positive maximum.
    if (most <= 0) return;
    HpSpriteRed->fillAmount = std::clamp(float(player.curHP) / float(most), 0.0f, 1.0f);
    hpText->text = Format("{0} / {1}", std::clamp(player.curHP, 0, most), most);
    if (std::exchange(IsFirstLogin, false)) HpSpriteOrange->fillAmount = HpSpriteRed->fillAmount;
}

void UIPlayerBattleStatusPanel::OnFrame(float seconds) {
    const float trailing = HpSpriteOrange->fillAmount - seconds * kTrailDrain;
    // After a drop from 100 to 70 of 100 HP, the trailing bar takes 3 seconds from 1.0 to 0.7.
    // After healing, max lifts it to the red bar at once.
    HpSpriteOrange->fillAmount = std::max(trailing, HpSpriteRed->fillAmount);
    UpdateHunger();
}

int UIPlayerBattleStatusPanel::MaxHunger() {
    return TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY);
}

void UIPlayerBattleStatusPanel::UpdateHunger() {
    GameProgressData* savedGame = GameProgressData::Instance();
    const RoleData* role = savedGame ? savedGame->CurrentRole() : nullptr;
    const int most = role ? MaxHunger() : 0;
    if (most > 0) hungerValueImage->fillAmount = float(role->hunger) / float(most);
}

// The two modes, and the energy pips

void UIPlayerBattleStatusPanel::SetIsInBattle(bool isInBattle) {
    energy->SetActive(isInBattle);
    money->SetActive(!isInBattle);
    ShowHungerUI(!isInBattle && GameProgressData::TutorialFinished(TutorialFlag::TF_OPEN_HUNGRY));
}

void UIPlayerBattleStatusPanel::ShowHungerUI(bool show) {
    hunger->SetActive(show);
}

static void ShowFirstChildren(Object& row, int count) {
    // The count drops with each child: 2 shows the first two and hides the rest. A count beyond
    // the number of children shows them all.
    for (const auto& child : row.Children()) child->SetActive(count-- > 0);
}

static int EnergyOfRound() {
    const BattleControl* battle = RunningBattle();
    const GuideTypeEnum lesson = battle ? battle->CurrentGuideType : GuideTypeEnum::NUll;
    // These two lessons set fixed amounts and bypass the clamp, which otherwise keeps the result
    // between 1 and MAX_ENERGY.
    if (lesson == GuideTypeEnum::playerNormalAttack) return 1;
    if (lesson == GuideTypeEnum::playerCombo) return 4;
    return std::clamp(BattleManager::Instance().playerInfo.maxEnergyCnt, 1, UIPlayerBattleStatusPanel::MAX_ENERGY);
}

void UIPlayerBattleStatusPanel::SetEnergyFull() {
    // Comes first, because the next line reads the count that it stores.
    SetCurEnergyCnt(EnergyOfRound());
    ShowFirstChildren(*energySockets, curEnergyCnt_);
}

void UIPlayerBattleStatusPanel::SetCurEnergyCnt(int count) {
    curEnergyCnt_ = std::max(0, count);
    ShowFirstChildren(*energySlots, curEnergyCnt_);
}

} // namespace game
