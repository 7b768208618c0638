/*
 * Offers the available floors in pages of as many floors as there are buttons. The list is read
 * once, on creation; curFirstFloor_ is the index in it of the first button's floor. Opening the
 * panel or turning a page changes that index and calls UpdateButtonState, which derives all
 * buttons from it and the role's progress. A chosen floor is entered only after the player
 * confirms.
 */
#include "game/exploration/screens/UIFloorSelectPanel.h"

#include "engine/base/Log.h"
#include "engine/resources/TextResource.h"
#include "engine/scene/Object.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/records/GameProgressData.h"
#include "game/records/GlobalDefinition.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIFloorSelectPanel)

void UIFloorSelectPanel::OnCreated() {
    closeButton->clicked.Add(*this, [] { UIManager::Inst().ShowFloorSelectPanel(false); });
    previousButton->clicked.Add(*this, [this] { TurnPage(-int(floorButtons.size())); });
    nextButton->clicked.Add(*this, [this] { TurnPage(int(floorButtons.size())); });
    for (int i = 0; i < int(floorButtons.size()); ++i)
        floorButtons[i]->clicked.Add(*this, [this, i] { SelectFloor(i); });
    if (!ReadFloorNumbers()) Log::Error("Failed to load Available Floors!!!");
}

bool UIFloorSelectPanel::ReadFloorNumbers() {
    const auto text = Resources::Load<std::string>(Path_AvailableFloors);
    if (!text) return false;
    try {
        FromJson(*text, floors_);
        return true;
    } catch (const JsonError&) {
        return false;
    }
}

void UIFloorSelectPanel::OnShown() {
    curFirstFloor_ = 0;
    UpdateButtonState();
}

// Doesn't check the range itself: UpdateButtonState hides the page button that would lead past
// either end.
void UIFloorSelectPanel::TurnPage(int floors) {
    curFirstFloor_ += floors;
    UpdateButtonState();
}

void UIFloorSelectPanel::UpdateButtonState() {
    GameProgressData* savedGame = GameProgressData::Instance();
    const RoleData* role = savedGame ? savedGame->CurrentRole() : nullptr;
    if (!role) return;
    // Floor 1 is open even to a role whose maxFloor is still 0.
    const int highest = std::max(role->maxFloor, 1);
    const int count = int(floors_.AvailableFloors.size()), onPage = int(floorButtons.size());
    for (int i = 0; i < onPage; ++i) {
        // With 12 floors and curFirstFloor_ at 10, the first two buttons show a floor and the
        // other three are hidden.
        const bool isOffered = curFirstFloor_ + i < count;
        floorButtons[i]->Owner()->SetActive(isOffered);
        if (!isOffered) continue;
        const int floor = floors_.AvailableFloors[curFirstFloor_ + i];
        floorTexts[i]->text = Format(Localization::UI_FLOORNUM(), floor);
        floorButtons[i]->interactable = floor <= highest;
    }
    previousButton->Owner()->SetActive(curFirstFloor_ > 0);
    // With 10 floors and the page starting at index 5, 10 - 5 is not more than 5, so no empty
    // third page is offered.
    nextButton->Owner()->SetActive(count - curFirstFloor_ > onPage);
}

void UIFloorSelectPanel::SelectFloor(int buttonIdx) {
    // The index is within the list because buttons beyond its end are hidden. The number is copied
    // into the answer below, which runs later and so doesn't depend on the page shown by then.
    const int floor = floors_.AvailableFloors[curFirstFloor_ + buttonIdx];
    UIManager::Inst().ShowDialogYesNoPanel(
        true, Localization::UI_WHETHERGOUPSTAIRS(),
        [floor] {
            // The floor is built later in the frame. A second click before that would ask for the same floor again.
            UIManager::Inst().ShowDialogYesNoPanel(false);
            GlobalInstance::Instance()->ChangeLevel(GameProgressData::Instance()->CurrentRole()->curFloor, floor);
        },
        [] { UIManager::Inst().ShowDialogYesNoPanel(false); });
}

} // namespace game
