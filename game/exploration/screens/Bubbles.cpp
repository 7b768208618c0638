/*
 * Places texts over points of the world. For the hint, SetDialog sets the text, and OnFrame moves
 * the element to its point while _IsUpdatePos is set and then shifts the pivot to lift it.
 */
#include "game/exploration/screens/Bubbles.h"

#include "engine/base/Text.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"
#include "game/core/screens/UIManager.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(UIHoloGraphicDialogPanel, UIHoloGraphicInfoPanel, LeadDialogPanel)

static constexpr float kBubbleLift = 82, kTopKeysHeight = 110;

void PlaceAt(Object& element, const glm::vec3& worldPoint) {
    element.Place().SetPosition(UIManager::Inst().ConvertPos(worldPoint));
}

void LeadDialogPanel::SetDialog(const std::string& dialog) {
    // 13 UTF-16 units are still short; 14 are long and get an indent of two full-width spaces.
    const bool isShort = Utf16Length(dialog) < 14;
    DialogText->align = isShort ? TextAlign::Center : TextAlign::Left;
    DialogText->text = isShort ? dialog : "　　" + dialog;
}

void LeadDialogPanel::Show() {
    Owner()->SetActive(true);
}
void LeadDialogPanel::Hide() {
    Owner()->SetActive(false);
}

void LeadDialogPanel::OnFrame(float) {
    if (!_IsUpdatePos) return;
    PlaceAt(*Owner(), _ShowPos);
    // The bubble floats above its point, to clear the head of a player behind it, but stays below the top row of keys.
    RectTransform& rect = *Owner()->Get<RectTransform>();
    const float height = rect.Size().y;
    const float room = Screen::kHeight / 2 - kTopKeysHeight - height - rect.AnchoredPosition().y;
    // A negative pivot puts the point below the lower edge: at a height of 164 and with ample
    // room, the pivot is -0.5 and the gap is 82. Without room it is 0, and the edge sits on the
    // point.
    rect.SetPivot({rect.Pivot().x, -std::clamp(room, 0.f, kBubbleLift) / height});
}

} // namespace game
