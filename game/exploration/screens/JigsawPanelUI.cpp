/*
 * Runs the panel that takes jigsaw pieces for opening a door. LoadData binds the door and sets up
 * the buttons from the saved progress. The unlock button pays for more of the picture or, once
 * that is complete, for the door itself. After a payment for the picture, OnFrame fills it up and
 * then offers the open button.
 */
#include "game/exploration/screens/JigsawPanelUI.h"

#include "engine/scene/Object.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/floor/DoorAgent.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(JigsawControl, JigsawPanelUI)

static constexpr float kFillPerSecond = 0.5f;

static AchievementData& SavedProgress() {
    return GameProgressData::Instance()->AchievementFlagData;
}

void JigsawControl::OnCreated() {
    CloseBtn->clicked.Add([this] {
        Owner()->SetActive(false);
        // The panel was closed without opening the door, so the door has to offer the jigsaw
        // again.
        if (doorAgent) doorAgent->OfferJigsaw();
    });
    DetemineBtn->clicked.Add([this] { OnDetemineBtnClick(); });
    OpenDoorBtn->clicked.Add([this] { OpenDoor(); });
}

void JigsawControl::LoadData(DoorAgent& door) {
    const AchievementData& progress = SavedProgress();
    doorAgent = &door;
    // A fill may still be pending from an earlier visit. It is dropped, because the picture is set
    // straight to its target below.
    StartMove = false;
    BattleManager& scene = BattleManager::Instance();
    if (progress.JigsawFinsihCount == 0) scene.PlayNPCSFX(scene.SGAngleAudio);
    ShowImg->fillAmount = jigsaw.Fill(progress);
    BtnText->text = jigsaw.IsComplete(progress) ? "开门" : "解锁";
    UpDateNumText();
    const bool isFree = PuzzleDoorsOpenForFree(progress);
    ShowUnlockButton(!isFree);
    OpenDoorBtn->Owner()->SetActive(isFree);
    Owner()->SetActive(true);
}

void JigsawControl::OnDetemineBtnClick() {
    // Must be read before Pay, which can complete the picture. Read afterwards, the payment for
    // the last part would open the door at once, without the fill.
    const bool paysForDoor = jigsaw.IsComplete(SavedProgress());
    if (!jigsaw.Pay(SavedProgress())) return UIManager::Inst().ShowTipPanel(true, "碎片不足，请继续收集");
    UpDateNumText();
    if (paysForDoor) return OpenDoor();
    BattleManager& scene = BattleManager::Instance();
    scene.PlayPlayerSFX(scene.audioAddHp, false);
    ShowUnlockButton(false);
    StartMove = true;
    GlobalInstance::Instance()->Save();
}

void JigsawControl::OnFrame(float seconds) {
    if (!StartMove) return;
    const float target = jigsaw.Fill(SavedProgress());
    // Going from 0.25 to 0.5 takes half a second. The minimum lands exactly on the target, so the
    // test below is sure to end the fill.
    ShowImg->fillAmount = std::min(target, ShowImg->fillAmount + kFillPerSecond * seconds);
    if (ShowImg->fillAmount < target) return;
    StartMove = false;
    OpenDoorBtn->Owner()->SetActive(true);
}

void JigsawControl::OpenDoor() {
    if (doorAgent) doorAgent->PlayeDoorAnim("Open");
    Owner()->SetActive(false);
    GlobalInstance::Instance()->Save();
}

void JigsawControl::ShowUnlockButton(bool show) {
    DetemineBtn->Owner()->SetActive(show);
    NeedNumTextG->SetActive(show && jigsaw.PiecesNeeded(SavedProgress()) > 0);
}

void JigsawControl::UpDateNumText() {
    const AchievementData& progress = SavedProgress();
    const int held = progress.JigsawNum, needed = jigsaw.PiecesNeeded(progress);
    NeedNumText->text = Format("<color={0}>{1}</color>/{2}", held < needed ? "red" : "white", held, needed);
    IntroText->Owner()->SetActive(progress.JigsawFinsihCount < 1);
}

} // namespace game
