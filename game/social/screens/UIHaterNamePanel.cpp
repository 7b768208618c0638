#include "game/social/screens/UIHaterNamePanel.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/exploration/screens/Bubbles.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/PlayerText.h"

namespace game {

REGISTER_COMPONENTS(UIHaterNameText, UIHaterNamePanel)

void UIHaterNameText::SetName(std::string name) {
    name_ = std::move(name);
    text->text = ToPlainLine(name_, kLongestName);
}

void UIHaterNameText::Show(bool isShow) {
    text->Owner()->SetActive(isShow);
}

UIHaterNameText& UIHaterNamePanel::AddHaterNameText(std::string name, const glm::vec3& worldPoint) {
    const auto blueprint = Resources::Load<Template>(Path_Blueprint_UI + std::string("HaterNameText"));
    UIHaterNameText& label = *GetWorld()->Instance(blueprint->Root(), Owner()).Get<UIHaterNameText>();
    label.SetName(std::move(name));
    PlaceAt(*label.Owner(), worldPoint);
    nameTexts.push_back(&label);
    return label;
}

void UIHaterNamePanel::RemoveHaterNameText(const UIHaterNameText& label) {
    std::erase_if(nameTexts, [&](const UIHaterNameText* listed) { return listed == &label; });
}

void UIHaterNamePanel::DestoryAllNameTexts() {
    for (UIHaterNameText* label : nameTexts)
        if (label) label->Owner()->Destroy();
    nameTexts.clear();
}

} // namespace game
