#include "game/exploration/screens/Bubbles.h"

#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/core/screens/UIManager.h"

namespace game {

REGISTER_COMPONENTS(UIHoloGraphicDialogPanel, UIHoloGraphicInfoPanel, LeadDialogPanel)

void PlaceAt(Object& element, const glm::vec3& worldPoint) {
    element.Place().SetPosition(UIManager::Inst().ConvertPos(worldPoint));
}

void LeadDialogPanel::SetDialog(const std::string& dialog) {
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
    if (_IsUpdatePos) PlaceAt(*Owner(), _ShowPos);
}

} // namespace game
