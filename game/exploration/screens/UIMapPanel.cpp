/*
 * Shows the player's place on the floor through a small map, a big map that can be dragged,
 * captions and a hint about the elevator. Init has to run for a built floor before
 * UpdateMapTexture can draw; both maps then share one picture. Scrolling works through pivots:
 * CenterOnPlayer moves a map's pivot to the player's grid position, so the map's anchored position
 * is also the place where the player appears. The small map follows in each frame, while the
 * captions and the hint refresh on a timer.
 */
#include "game/exploration/screens/UIMapPanel.h"

#include "engine/scene/Object.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/LevelAgent.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/floor/Elevator.h"
#include "game/records/GameProgressData.h"

#include <glm/common.hpp>

namespace game {

REGISTER_COMPONENTS(UIBigMapMask, UIMapPanel, UIPositionInfoPanel)

namespace {

/// Seconds between two refreshes of the captions.
constexpr float refreshTime = 0.3f;
/// How near to the edge of the big map's view the player's mark can be dragged.
constexpr float kBigMapMargin = 24;

bool IsInHall() {
    return GlobalVariables::Instance().status == GameStatus::GS_WAITINGROOM;
}
bool IsOnFloor() {
    return GlobalVariables::Instance().status == GameStatus::GS_MAZE;
}
int CurrentFloor() {
    return GameProgressData::Instance()->CurrentRole()->curFloor;
}

} // namespace

void UIBigMapMask::OnCreated() {
    PointerEvents& pointer = Owner()->GetOrAdd<PointerEvents>();
    pointer.On(PointerAction::BeginDrag).Add(*this, [this](const PointerEvent&) { delta_ = map->AnchoredPosition(); });
    pointer.On(PointerAction::Drag).Add(*this, [this](const PointerEvent& event) {
        // The player's mark lies at the pivot, so this keeps at least the player's room in sight.
        const glm::vec2 reach = RectTransform::In(*Owner()).Size() / 2.0f - kBigMapMargin;
        // The position is computed from the start of the drag and not added up event by event, so
        // movement beyond the limit leaves no error behind. In a view 400 wide, the reach is 200 -
        // 24 = 176, and a drag to 250 stops at 176.
        map->SetAnchoredPosition(glm::clamp(delta_ + event.position - event.start, -reach, reach));
    });
}

void UIBigMapMask::ResetDragPosition() {
    delta_ = glm::vec2(0);
    map->SetAnchoredPosition(delta_);
}

void UIMapPanel::OnCreated() {
    smallMapMaskImage->GetOrAdd<PointerEvents>().On(PointerAction::Click).Add(*this, [this](const PointerEvent&) {
        ShowBigMap(true);
    });
    bigMapCloseButton->clicked.Add(*this, [this] { ShowBigMap(false); });
    bigMapResetButton->clicked.Add(*this, [this] { UpdateBigMapPosition(); });
    hideButton->clicked.Add(*this, [this] { Slide(true); });
    showButton->clicked.Add(*this, [this] { Slide(false); });
    // There is no map before the first floor.
    smallMapRawImage->Owner()->SetActive(false);
    // UpdateMapTexture shows both images again once there is a picture.
    bigMapRawImage->Owner()->SetActive(false);
}

// The picture

void UIMapPanel::Init() {
    // Replaces the map of the previous floor. The level agent and its level data must already be
    // in place.
    map_.emplace(*BattleManager::Instance().levelAgent->levelData);
}

const Texture* UIMapPanel::IconOf(unsigned roomId) const {
    const auto& special = BattleManager::Instance().levelAgent->roomTypes;
    const auto room = special.find(int(roomId));
    // An ordinary room has no entry and gets no icon.
    if (room == special.end()) return nullptr;
    // A room can have several types, and the last one in the list chooses the icon. The list of an
    // entry must not be empty.
    switch (room->second.back()) {
    case SpecialRoomType::SRT_BOSS:
        return bossTex.get();
    case SpecialRoomType::SRT_GOLDENBOX:
        return goldenboxTex.get();
    case SpecialRoomType::SRT_ELEVATOR:
        return elevatorTex.get();
    case SpecialRoomType::SRT_PURIFY:
        return purifyTex.get();
    default:
        return nullptr;
    }
}

void UIMapPanel::UpdateMapTexture() {
    // Before the first Init there is nothing to draw on, so a call this early is ignored.
    if (!map_) return;
    map_->Draw(GameProgressData::Instance()->VisitedRoomIDs, BattleManager::Instance().levelAgent->CurRoomId,
               [this](unsigned room) { return IconOf(room); });
    for (RawImage* shown : {smallMapRawImage.Get(), bigMapRawImage.Get()}) {
        shown->texture = map_->Picture();
        // The picture's size depends on the floor, so each image is fitted to it again.
        shown->SetNativeSize();
        shown->Owner()->SetActive(true);
    }
}

// Scrolling

void UIMapPanel::CenterOnPlayer(RawImage& map) const {
    const PlayerControl* player = BattleManager::Instance().player;
    if (!player || !map_) return;
    RectTransform& place = RectTransform::In(*map.Owner());
    // A pivot is a fraction of the map's size: a player at (10, 5) on a grid of 40 by 20 gives
    // (0.25, 0.25). Converting to floats before the division keeps that fraction.
    place.SetPivot(glm::vec2(player->GridPosition()) / glm::vec2(map_->SizeInGrid()));
}

void UIMapPanel::UpdateSmallMapPosition() {
    if (map_) CenterOnPlayer(*smallMapRawImage);
}

// Runs when the big map opens and when its reset button is clicked. The pivot moves to the player
// first; setting the offset to zero then brings the player to the middle of the view.
void UIMapPanel::UpdateBigMapPosition() {
    CenterOnPlayer(*bigMapRawImage);
    bigMapMask->ResetDragPosition();
    const RectTransform& place = RectTransform::In(*bigMapRawImage->Owner());
    RectTransform& mark = RectTransform::In(*bigMapPlayerMark);
    // Anchoring the mark to its parent's pivot puts it on the player, and dragging the map carries
    // it along.
    mark.SetAnchors({place.Pivot(), place.Pivot()});
    mark.SetPivot(glm::vec2(0.5f));
}

void UIMapPanel::ShowBigMap(bool isShow) {
    bigMapBackgroundImage->SetActive(isShow);
    if (isShow) UpdateBigMapPosition();
}

void UIMapPanel::Slide(bool away) {
    // The big map closes even if the slide itself is refused below.
    if (away) ShowBigMap(false);
    // A slide in progress is never interrupted or reversed.
    if (animation->IsPlaying()) return;
    ClipState& slide = *animation->State("SmallMapSlide");
    // Sliding back plays the same clip in reverse, so it has to start at the clip's end.
    slide.time = away ? 0 : slide.Length();
    slide.speed = away ? 1 : -1;
    animation->Play("SmallMapSlide");
}

void UIMapPanel::OnFrame(float seconds) {
    timer_ += seconds;
    if (timer_ >= refreshTime) {
        timer_ = 0;
        UpdatePositionInfo();
    }
    UpdateSmallMapPosition();
}

// Floors below 1 belong to the tutorial, and their number is shown without its sign: floor -2 is
// captioned with 2, and floor 3 with 3. Outside the hall and the maze, the caption stays empty.
void UIMapPanel::UpdatePositionInfo() {
    std::string caption;
    if (IsInHall()) caption = Localization::TEXT_HALL();
    if (IsOnFloor())
        caption = CurrentFloor() < 1 ? Format(Localization::TEXT_TUTORIALFLOOR(), -CurrentFloor())
                                     : Format(Localization::TEXT_FLOOR(), CurrentFloor());
    smallMapCaptionText->text = caption;
    bigMapCaptionText->text = caption;
}

// The position panel

void UIPositionInfoPanel::OnFrame(float seconds) {
    timer_ += seconds;
    if (timer_ < refreshTime) return;
    timer_ = 0;
    UpdatePositionInfo();
}

void UIPositionInfoPanel::UpdatePositionInfo() {
    levelText->text = "";
    if (IsInHall()) levelText->text = Localization::TEXT_HALL();
    if (IsOnFloor()) levelText->text = Format(Localization::TEXT_FLOOR(), CurrentFloor());
    elevatorText->text = IsOnFloor() ? ElevatorHint() : "";
}

// Compares the distance to the elevator with the one from the previous refresh. If it was 12 and
// is now 10, the hint says near; if it is still 10 next time, the hint stays.
std::string UIPositionInfoPanel::ElevatorHint() {
    const BattleManager& scene = BattleManager::Instance();
    const Elevator* elevator = scene.levelAgent ? scene.levelAgent->staticObjNode->GetBelow<Elevator>() : nullptr;
    if (!scene.player || !elevator) return "";

    const float before = oldDist_;
    oldDist_ = glm::distance(scene.player->Owner()->Place().Position(), elevator->Owner()->Place().Position());
    // Zero means that no distance has been measured yet, so there is nothing to compare with.
    if (before == 0) return "";
    // The caller replaces this text only after the method returns, so it still holds the last
    // hint.
    if (oldDist_ == before) return elevatorText->text;
    return oldDist_ > before ? Localization::TEXT_FAR() : Localization::TEXT_NEAR();
}

} // namespace game
