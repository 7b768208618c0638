/*
 * Buys one level for the player at each press of the OK button, or shows a tip that explains why
 * it can't.
 */
#include "game/exploration/screens/UILevelUpPanel.h"

#include "engine/scene/ComponentType.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/RoleStats.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UILevelUpPanel)

void UILevelUpPanel::OnCreated() {
    buttonOK->clicked.Add(*this, LevelUp);
    buttonCancel->clicked.Add(*this, [] { UIManager::Inst().ShowLevelUpPanel(false); });
}

void UILevelUpPanel::LevelUp() {
    BattleManager& scene = BattleManager::Instance();
    if (!scene.CanLevelUp()) {
        // Two things can stop a level-up. If there is no row for the next level, the role is at
        // the top: at level 5, the lookup asks for level 6. Otherwise the experience falls short.
        const bool isAtTop =
            !GetPlayerInfo(GameProgressData::Instance()->CurrentRole()->ID, scene.playerInfo.level + 1);
        return UIManager::Inst().ShowTipPanel(true, isAtTop ? LocalizationMgr::Get("UI_LEVELISATTOP")
                                                            : Localization::UI_EXPNOTENOUGH());
    }
    scene.LevelUp();
    GameProgressData::Instance()->AddAchievemntCount(AchievementFlag::AF_MAX_LEVEL);
    // The guide is judged before the flag below marks the tutorial as finished.
    UIManager::Inst().JudgeBattleNewGuideProgress();
    GameProgressData::Instance()->TutorialFlagData[TutorialFlag::TF_LEVELUP] = true;
    scene.PlayPlayerSFX(scene.audioLevelup, false);
    // Saving comes last, after the level, the achievement count and the flag have changed.
    GlobalInstance::Instance()->Save();
}

} // namespace game
