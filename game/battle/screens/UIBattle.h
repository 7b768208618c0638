#pragma once

#include "engine/ui/Button.h"
#include "game/battle/BattleServices.h"

// The root of the battle screen, UIManager::BattleUI. It holds the panels and is the BattleScreen that the rules talk
// to: each call is forwarded to the panel that it concerns.
//
// In the other direction the panels pass the player's input to RunningBattle(), which decides whether it counts. They
// can therefore be pressed in any state of the fight.

namespace engine {
class Camera;
}

namespace game {

class BattleControl;
class ConjectureSD;
class Panel_MonsterSlogn;
class TipSkillControl;
class UIBattlePanel;
class UIBuffIconsPanel;
class UIMonsterHPPanel;
class UIPropBarPanel;
class UIRoundTipPanel;
class UISkillsPanel;
class UITimeBarPanel;

/// Returns the fight that is going on, or null between battles.
BattleControl* RunningBattle();
/// Tells the battle tutorial that the player has used a widget. Does nothing between battles.
void JudgeBattleGuideProgress();
/// The same after 0.3 s, when a popup that has just been opened stands still for the spotlight.
Routine JudgeBattleGuideProgressSoon();

class UIBattle final : public Component, public BattleScreen {
public:
    Ref<UIBattlePanel> battlePanel;
    Ref<UIMonsterHPPanel> monsterHPPanel;
    Ref<UITimeBarPanel> timeBarPanel;
    Ref<UIPropBarPanel> propBarPanel;
    Ref<UISkillsPanel> skillsPanel;
    Ref<UIBuffIconsPanel> PlayerBuff, MonsterBuff;
    Ref<UIRoundTipPanel> uIRoundTipPanel;
    Ref<TipSkillControl> tipSkillControl;
    Ref<Panel_MonsterSlogn> MonsterSlognPanel;
    Ref<ConjectureSD> conjectureSD;
    /// Lets a frozen player give up the round.
    Ref<Button> SkipBtn;
    /// Converts between the screen and the interface's world space.
    Ref<Camera> UICamera;

    FIELDS(UIBattle, battlePanel, monsterHPPanel, timeBarPanel, propBarPanel, skillsPanel, PlayerBuff, MonsterBuff,
           uIRoundTipPanel, tipSkillControl, MonsterSlognPanel, conjectureSD, SkipBtn)

    void OnCreated() override;

    void ShowMonsterHPBarPanel(bool isShow);
    /// Clears the screen when a battle ends, in whatever state that happens.
    void HideAllPanels();

    // BattleScreen.

    void ShowTimeBarPanel(bool isShow) override;
    void ShowBattlePanel(bool isShow) override;
    void ShowSkillsPanel(bool isShow) override;
    void ShowPropBarPanel(bool isShow) override;
    void LoadCurrentRoundType(BattleRoleType side) override;
    void InitPressTimer() override;
    void AddEventToBtn(BattleCallback skip) override;
    void HideSkipBtn() override;

    /// Has no effect until the battle tutorial is finished.
    void ShowTipSkillControl(bool isShow) override;
    void LoadSkillHints() override;
    void ResetSkillHints() override;
    void TipImgShow(KeyType key) override;
    void TipNextImg(float now) override;

    void UpdateHP() override;
    void SetEnergyFull() override;
    void SpendEnergy() override;
    void SetMonsterHP(float share) override;
    void HideShield() override;
    void ShowShield(bool intact, const std::string& layers) override;

    void ShowBuffIcons(BattleRoleType side) override;
    void UpdateWithBuffInfos(BattleRoleType side, const BuffList& buffs) override;
    void ShineBuffIcon(BattleRoleType side, int index) override;
    void ClearBuffIcons(BattleRoleType side, const std::vector<int>& indices, BattleCallback done) override;

    void InitBuffDetail() override;
    void LoadSlogn(const std::string& slogan) override;
    void HideSlogn() override;
    void ShowGuessWheel(BattleCallback right, BattleCallback wrong, int result) override;

private:
    UIBuffIconsPanel& BuffsOf(BattleRoleType side) const;
};

} // namespace game
