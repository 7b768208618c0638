/*
 * Offers the angel's challenge in steps: contact gives the button, a press asks the question, and
 * a yes loads the game's data. A press shows just a tip if the progress record says the challenge
 * is done.
 */
#include "game/exploration/scene/objects/SGAngel.h"

#include "engine/scene/Object.h"
#include "engine/ui/Label.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/Jigsaw.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/screens/JigsawPanelUI.h"
#include "game/exploration/screens/UISmallGame.h"
#include "game/items/Rewards.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(SGAngel)

static void AcceptChallenge() {
    UIManager& ui = UIManager::Inst();
    ui.ShowDialogYesNoPanel(false);
    // Without a missing room to play for, a yes only closes the question.
    if (HasRoom(FindMissingRoom(1))) ui.SmallGameUI->smallGameTipImgControl->LoadData();
}

static void OnInteractButtonClick() {
    UIManager& ui = UIManager::Inst();
    // Taken away before the question opens, so a second press cannot ask again. Do gives it back
    // on the next visit, also after a no.
    InteractButton::TakeAway();
    const AchievementData& progress = GameProgressData::Instance()->AchievementFlagData;
    if (IsChallengeDone(progress)) return ui.ShowTipPanel(true, "比过了，现在不能再比");
    std::string question = "是否接受挑战";
    // The warning about the cost is added only if the jigsaw rules say that doors will cost
    // pieces.
    if (ui.jigsawPanelUI->Rules().DoorsWillCostPieces(progress))
        question += "？\n" + LocalizationMgr::Get("TEXT_ANGELCOST");
    ui.ShowDialogYesNoPanel(true, question, AcceptChallenge, [] { UIManager::Inst().ShowDialogYesNoPanel(false); });
}

void SGAngel::Init() {
    Owner()->Find("Name")->Get<Label>()->text = LocalizationMgr::Get("TEXT_ANGEL_NAME");
}

void SGAngel::Do() {
    BattleManager& scene = BattleManager::Instance();
    scene.PlayNPCSFX(scene.SGAngleAudio);
    InteractButton::Give(OnInteractButtonClick);
}

void SGAngel::DoExit() {
    InteractButton::TakeAway();
    UIManager::Inst().ShowLevelUpPanel(false);
}

} // namespace game
