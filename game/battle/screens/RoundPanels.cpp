/*
 * Copies the state of the fight into the widgets in every late frame, so the rules needn't report
 * changes. The time bars load their heads once per showing. The banner is opened by
 * LoadCurrentRoundType and closes itself as soon as the time bars run or no fight is left; until
 * then it refreshes its advice and the time left.
 */
#include "game/battle/screens/RoundPanels.h"

#include "game/battle/BattleControl.h"
#include "game/battle/screens/OpponentPanels.h"
#include "game/battle/screens/UIBattle.h"
#include "game/characters/screens/Professions.h"
#include "game/core/screens/Notices.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UITimeBarPanel, UIRoundTipPanel)

void UITimeBarPanel::OnShown() {
    GameProgressData* savedGame = GameProgressData::Instance();
    const RoleData* role = savedGame ? savedGame->CurrentRole() : nullptr;
    // Without a saved game, a role or a head for the profession, the picture keeps the sprite it
    // has.
    if (auto head = role ? HeadOf(role->profession) : nullptr) playerHead->sprite = std::move(head);
    if (const BattleControl* battle = RunningBattle()) ShowOpponentHead(*monsterHead, *battle);
    // Sets the sliders at once, so that they don't show the values of an earlier fight first.
    OnLateFrame(0);
}

void UITimeBarPanel::OnLateFrame(float) {
    const BattleControl* battle = RunningBattle();
    if (!battle) return;
    playerSlider->SetValue(battle->timeBar.Value(BattleRoleType::Player));
    monsterSlider->SetValue(battle->timeBar.Value(BattleRoleType::Monster));
}

void UIRoundTipPanel::LoadCurrentRoundType(BattleRoleType CurrentType) {
    const bool isPlayer = CurrentType == BattleRoleType::Player;
    Owner()->SetActive(true);
    RoundTipImg->sprite = isPlayer ? PlayerRoundSpr : MonsterRoundSpr;
    RoundTipImg->SetNativeSize();
    captionText->text = LocalizationMgr::Get(isPlayer ? "UI_BATTLE_YOURROUND" : "UI_BATTLE_OPPONENTROUND");
    // The clip is rewound, so that the banner plays from the start in each round.
    RoundTipAnim->State("RoundTip")->time = 0;
    RoundTipAnim->Play();
}

/// Returns the advice on the input that the fight waits for. It is empty once the player has pressed.
static std::string_view Advice(const BattleControl& battle) {
    const BattleEnvironment& player = battle.PlayerEnv();
    if (player.turnType == TurnType::TT_PLAYER_ATTACK && player.keyNeverPressed) {
        // Being frozen goes before the other advice: a frozen player is told to thaw even if
        // strikes come back.
        if (player.HasFreeze) return LocalizationMgr::Get("UI_BATTLE_ADVICE_THAW");
        return LocalizationMgr::Get(battle.StrikesComeBack() ? "UI_BATTLE_ADVICE_THORNS" : "UI_BATTLE_ADVICE_ATTACK");
    }
    if (battle.AwaitsAnswer()) return LocalizationMgr::Get("UI_BATTLE_ADVICE_ANSWER");
    return {};
}

void UIRoundTipPanel::OnLateFrame(float) {
    const BattleControl* battle = RunningBattle();
    // This is what ends the banner. Hidden this way, it stays so until LoadCurrentRoundType
    // activates it again.
    if (!battle || battle->timeBar.IsTiming()) return Owner()->SetActive(false);
    // Tips appear in the same place.
    adviceText->text = UIManager::Inst().tipPanel->Running() ? "" : Advice(*battle);
    const std::optional<float> timeLeft = battle->TimeLeftToPress();
    // No value means that no key is due, which differs from 0: then the bar is visible but empty.
    timeLeftBar->Owner()->Parent()->SetActive(timeLeft.has_value());
    timeLeftBar->fillAmount = timeLeft.value_or(0);
}

} // namespace game
