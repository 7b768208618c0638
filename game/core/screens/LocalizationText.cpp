/*
 * Looks the term up anew at each showing and writes the translation to the object's Text, its
 * InputField's placeholder, or both if present.
 */
#include "game/core/screens/LocalizationText.h"

#include "engine/scene/Object.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "game/designdata/Localization.h"

namespace game {

REGISTER_COMPONENTS(LocalizationText)

void LocalizationText::OnShown() {
    if (Text* text = Owner()->Get<Text>()) text->text = LocalizationMgr::Get(Term);
    if (InputField* field = Owner()->Get<InputField>()) field->placeholder = LocalizationMgr::Get(Term);
}

} // namespace game
