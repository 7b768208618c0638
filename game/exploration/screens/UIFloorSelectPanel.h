#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/records/Floor.h"

#include <array>

namespace game {

/// The elevator of the hall offers the floors page by page, up to the highest that the role has reached.
class UIFloorSelectPanel : public Component {
public:
    FIELDS(UIFloorSelectPanel, closeButton, previousButton, nextButton, floorButtons, floorTexts)

    /// Returns false when the package has no list of floors.
    bool ReadFloorNumbers();

    void OnCreated() override;
    /// Goes back to the first page.
    void OnShown() override;

private:
    void TurnPage(int floors);
    void UpdateButtonState();
    void SelectFloor(int buttonIdx);

    Ref<Button> closeButton, previousButton, nextButton;
    std::array<Ref<Button>, 5> floorButtons;
    std::array<Ref<Text>, 5> floorTexts;

    Floors floors_;
    int curFirstFloor_ = 0;
};

} // namespace game
