/*
 * Plays a short conversation between figures when a role with enough talent touches the scene.
 * Contact builds one hidden bubble per figure, tints the camera and gives the interact button an
 * action; presses then move curIdx_ through dialog_. dialogPanels_ runs parallel to holoGraphics,
 * so an index means the same speaker in both. Leave undoes all this without payment, while
 * NextDialog pays once the entries run out.
 */
#include "game/exploration/scene/objects/HoloGraphicTrigger.h"

#include "engine/base/Random.h"
#include "engine/contacts/Collider.h"
#include "engine/scene/Object.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/StoryRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/camera/CameraFadeOut.h"
#include "game/exploration/scene/objects/RoomObject.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Utils.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(HoloGraphic, HoloGraphicTrigger)

// A figure

glm::vec3 HoloGraphic::PointAbove() const {
    return Owner()->Place().Position() + glm::vec3(0, Owner()->Get<BoxCollider>()->size.y, 0);
}

glm::vec3 HoloGraphic::PointBelow() const {
    return Owner()->Place().Position() - glm::vec3(0, Owner()->Get<BoxCollider>()->size.y, 0);
}

void HoloGraphic::OnFrame(float) {
    constexpr float opacity = 0.92f, flicker = 0.06f;
    // The alpha swings around 0.92, between 0.86 and 0.98: a roll of -0.5 gives 0.89.
    picture->color.a = opacity + flicker * Random::Float(-1, 1);
    if (infoPanel_) infoPanel_->UpdatePos(PointBelow());
}

void HoloGraphic::OnContactBegin(Collider&, Collider& other) {
    // A second card would overwrite infoPanel_, and RemoveCard could then no longer reach the
    // first.
    if (!IsPlayer(other) || infoPanel_) return;
    const auto text = LocalizationMgr::Get;
    infoPanel_ =
        UIManager::Inst().GenerateHolographicInfoPanel(PointBelow(), text(Name), text(Status), text(Description));
}

void HoloGraphic::OnContactEnd(Collider&, Collider& other) {
    if (IsPlayer(other)) RemoveCard();
}

void HoloGraphic::RemoveCard() {
    if (infoPanel_) infoPanel_->Owner()->Destroy();
    infoPanel_ = nullptr;
}

// The scene

bool HoloGraphicTrigger::RoleCanSee() const {
    GameProgressData& savedGame = *GameProgressData::Instance();
    TalentProgressData* talents = savedGame.FindTalents(savedGame.CurrentRoleIdx);
    // A role without a talent record counts as level 0. If the scene needs level 2, progress 1
    // fails and 2 passes.
    return (talents ? talents->Progress[TalentType::TT_TRUTH_FRAG_SENSITIVITY] : 0) >= truthSensitivityLevel;
}

void HoloGraphicTrigger::OnContactBegin(Collider&, Collider& other) {
    if (!IsPlayer(other) || !RoleCanSee()) return;
    StartDialog();
    TurnScreenEffect(true);
    ShowHoloGraphics(true);
    // The button is shared and may still hold this action when the scene is gone, hence the Ref
    // and its test.
    InteractButton::Give([scene = Ref(this)] {
        if (scene) scene->OnInteractButtonClick();
    });
}

void HoloGraphicTrigger::OnContactEnd(Collider&, Collider& other) {
    if (IsPlayer(other)) Leave();
}

void HoloGraphicTrigger::OnDestroyed() {
    // Without a player the game is shutting down, and the interface is being destroyed too.
    if (isShow_ && BattleManager::Instance().player) Leave();
}

void HoloGraphicTrigger::Leave() {
    TurnScreenEffect(false);
    InteractButton::TakeAway();
    EndDialog(false);
    // Also resets isShow_, which stops OnLateFrame from calling Leave again on each frame of a
    // fight.
    ShowHoloGraphics(false);
}

void HoloGraphicTrigger::ShowHoloGraphics(bool isShow) {
    isShow_ = isShow;
    for (HoloGraphic* figure : holoGraphics)
        if (figure) figure->Owner()->SetActive(isShow);
}

void HoloGraphicTrigger::TurnScreenEffect(bool on) const {
    CameraFadeOut* effect = BattleManager::Instance().cameraFadeOut;
    if (!effect) return;
    effect->SetHoloColor(addColor, multiplyColor);
    effect->SwitchHolo(on);
}

void HoloGraphicTrigger::OnLateFrame(float) {
    // The tint and the bubbles must not lie over a fight, nor over the role screen.
    if (isShow_ && (BattleManager::Instance().player->status == CharacterStatus::Battle ||
                    GlobalVariables::Instance().status == GameStatus::GS_ROLEMANAGEMENT))
        Leave();
    // Bubble i follows figure i, so holoGraphics must keep its order and length while bubbles
    // exist. After Leave there are none, and the loop does nothing.
    for (std::size_t i = 0; i < dialogPanels_.size(); ++i) dialogPanels_[i]->UpdatePos(holoGraphics[i]->PointAbove());
}

// The conversation

void HoloGraphicTrigger::StartDialog() {
    // Removes old bubbles first. With two figures, a second start would otherwise leave four, and
    // OnLateFrame would index past holoGraphics.
    EndDialog(false);
    const Dialog_HoloGraphicDialog* row = Dialog_HoloGraphicDialog::GetData(holographicDialogID);
    auto conversation = row ? ReadConversation(row->Dialog) : std::nullopt;
    // dialogStated_ stays false here: the figures still appear, but presses do nothing.
    if (!conversation) return;

    dialog_ = std::move(*conversation);
    curIdx_ = 0;
    dialogStated_ = true;
    for (const HoloGraphic* figure : holoGraphics) {
        dialogPanels_.push_back(UIManager::Inst().GenerateHolographicDialogPanel(figure->PointAbove(), ""));
        dialogPanels_.back()->Owner()->SetActive(false);
    }
}

void HoloGraphicTrigger::OnInteractButtonClick() {
    // The button keeps this action after the last bubble. The flag stops further presses from
    // ending the conversation again.
    if (dialogStated_) NextDialog();
}

void HoloGraphicTrigger::NextDialog() {
    // With three entries, presses one to three show entries 0 to 2, and the fourth finds curIdx_
    // at 3 and ends here.
    if (curIdx_ >= dialog_.size()) return EndDialog(true);
    const DialogInfo& entry = dialog_[curIdx_++];
    for (int i = 0; i < int(dialogPanels_.size()); ++i) {
        dialogPanels_[i]->SetDialog(entry.text);
        dialogPanels_[i]->Owner()->SetActive(i == entry.idx);
    }
}

void HoloGraphicTrigger::EndDialog(bool dialogFinished) {
    for (UIHoloGraphicDialogPanel* bubble : dialogPanels_)
        if (bubble) bubble->Owner()->Destroy();
    dialogPanels_.clear();
    dialogStated_ = false;
    if (dialogFinished) PayJigsawPiece();
}

void HoloGraphicTrigger::PayJigsawPiece() const {
    GameProgressData& savedGame = *GameProgressData::Instance();
    // The ID is recorded together with the payment, so a scene heard again pays nothing. Both
    // changes precede Save, so one save covers them.
    if (std::ranges::count(savedGame.ViewedHolographicIDs, ID) > 0) return;
    savedGame.ViewedHolographicIDs.push_back(ID);
    savedGame.AchievementFlagData.JigsawNum = AddSaturated(savedGame.AchievementFlagData.JigsawNum, 1);
    // A failed save shows its own tip, which must stay.
    if (GlobalInstance::Instance()->Save()) UIManager::Inst().ShowTipPanel(true, "获得一枚拼图碎片");
}

} // namespace game
