#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/records/Items.h"

// The button of the player's round that lists the unlocked skills of the equipped weapon. Each row shows a skill's
// element and keys; the area beside the list explains the element of the chosen row.

namespace game {

/// One row of the list.
class SkillExhibition final : public Component {
public:
    Ref<Toggle> ChooseTog;

    FIELDS(SkillExhibition, SkillImg, keyIcons, ChooseTog, punchSprite, kickSprite, Wind, Fire, Elecric, Ice, noElement)

    void LoadData(const SkillInfo& data);
    Element CurrentElement() const { return element_; }

private:
    const std::shared_ptr<const Sprite>& IconOf(Element element) const;

    /// The element's icon.
    Ref<Image> SkillImg;
    /// Has one child for each key that a skill can have.
    Ref<Object> keyIcons;
    std::shared_ptr<const Sprite> punchSprite, kickSprite, Wind, Fire, Elecric, Ice, noElement;
    Element element_ = Element::E_NONE;
};

/// Names an element, the buff that it can lay and the role's chance of that.
class SkillExhibitionDetail final : public Component {
public:
    FIELDS(SkillExhibitionDetail, ElementType, ProbabilityText, IntroText)

    void LoadData(Element element);

private:
    Ref<Text> ElementType, ProbabilityText, IntroText;
};

/// The list. Its template has a row for every skill that a weapon can unlock, so no row is ever recycled.
class SkillExhibitionScroRect final : public Component {
public:
    FIELDS(SkillExhibitionScroRect, Content, skillExhibitionDetail)

    /// Loads the skills of the current role's weapon and chooses the first.
    void InitAllData();

    void OnShown() override;

private:
    void BindRows();
    void Choose(const SkillExhibition& row);

    Ref<RectTransform> Content;
    Ref<SkillExhibitionDetail> skillExhibitionDetail;
    std::vector<SkillExhibition*> skillExhibitionList;
};

class UISkillsPanel final : public Component {
public:
    FIELDS(UISkillsPanel, skillsButton, closeButton, popup, skillExhibitionScroRect)

    void OnCreated() override;
    /// Closes the list, so that it isn't open at the start of the next round.
    void OnHidden() override;

private:
    void Open();

    Ref<Button> skillsButton, closeButton;
    Ref<Object> popup;
    Ref<SkillExhibitionScroRect> skillExhibitionScroRect;
};

} // namespace game
