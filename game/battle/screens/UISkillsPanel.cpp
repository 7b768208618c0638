/*
 * Opens a popup with the unlocked skills of the current weapon and explains the element of the
 * chosen one. Open loads the rows before it shows the popup. Choosing a row, by a tap or by
 * InitAllData, ends in Choose, which hands the row's element to the detail area and judges the
 * battle guide's progress. The rows are bound once and then refilled at each opening.
 */
#include "game/battle/screens/UISkillsPanel.h"

#include "engine/base/Text.h"
#include "game/battle/Skills.h"
#include "game/battle/screens/UIBattle.h"
#include "game/designdata/Localization.h"
#include "game/items/SkillElements.h"
#include "game/items/Talents.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(SkillExhibition, SkillExhibitionDetail, SkillExhibitionScroRect, UISkillsPanel)

// A row

const std::shared_ptr<const Sprite>& SkillExhibition::IconOf(Element element) const {
    // An element without a case of its own, E_NONE among them, gets the noElement picture.
    switch (element) {
    case Element::E_ICE:
        return Ice;
    case Element::E_FIRE:
        return Fire;
    case Element::E_WIND:
        return Wind;
    case Element::E_ELECTRIC:
        return Elecric;
    default:
        return noElement;
    }
}

void SkillExhibition::LoadData(const SkillInfo& data) {
    // Kept because Choose asks for it later, when the row is selected.
    element_ = data.element;
    SkillImg->sprite = IconOf(element_);
    const std::vector<KeyType> keys = KeysOfSkill(data.ID);
    // The icons are filled from the first child on, and the rest are hidden. A skill with the keys
    // punch and kick shows punchSprite on child 0 and kickSprite on child 1. A key other than
    // KT_PUNCH gets the kick picture.
    for (std::size_t i = 0; i < keyIcons->Children().size(); ++i) {
        Object& icon = *keyIcons->Children()[i];
        icon.SetActive(i < keys.size());
        if (i < keys.size()) icon.Get<Image>()->sprite = keys[i] == KeyType::KT_PUNCH ? punchSprite : kickSprite;
    }
}

// The detail area

void SkillExhibitionDetail::LoadData(Element element) {
    const SkillElementInfo* found = FindSkillElement(element);
    // Set on each load, since an earlier row without an element may have hidden the text.
    ProbabilityText->Owner()->SetActive(found != nullptr);
    if (!found) {
        ElementType->text = LocalizationMgr::Get("UI_BATTLE_NOELEMENT");
        IntroText->text = LocalizationMgr::Get("UI_BATTLE_NOELEMENT_INTRO");
        return;
    }
    ElementType->text = Format("属性:{0}属性", found->name);
    // The chance is stored as a talent, so the percentage comes from the talent's value. The same
    // talent's number is the key of the introduction below.
    ProbabilityText->text = Format("概率:{0}%", TalentDataManager::Instance().GetValue(found->chance));
    // Not the description of the buff: that one is written for its holder, which here is the opponent.
    IntroText->text = TalentDataManager::Instance().TalentDataDict().at(int(found->chance)).Desc;
}

// The list

/// Not done in OnCreated, because the list is loaded before it is shown for the first time.
void SkillExhibitionScroRect::BindRows() {
    skillExhibitionList = Content->Owner()->GetAllBelow<SkillExhibition>(true);
    for (SkillExhibition* row : skillExhibitionList)
        row->ChooseTog->changed.Add([this, row](bool isOn) {
            // The row that is switched off also raises the event. Without this test it could
            // replace the detail of the newly chosen row.
            if (isOn) Choose(*row);
        });
}

void SkillExhibitionScroRect::OnShown() {
    StartRoutine(JudgeBattleGuideProgressSoon());
}

void SkillExhibitionScroRect::InitAllData() {
    // Binding again would add a second handler to every row, so a filled list is left as it is.
    if (skillExhibitionList.empty()) BindRows();
    const std::span<const SkillInfo> skills = UnlockedSkills(GameProgressData::Instance()->CurrentBag()->weapon.get());
    for (std::size_t i = 0; i < skillExhibitionList.size(); ++i) {
        // With three skills, rows 0 to 2 are loaded and all later ones are hidden.
        skillExhibitionList[i]->Owner()->SetActive(i < skills.size());
        if (i < skills.size()) skillExhibitionList[i]->LoadData(skills[i]);
    }
    Content->SetAnchoredPosition({Content->AnchoredPosition().x, 0});
    skillExhibitionDetail->Owner()->SetActive(!skills.empty());

    // A toggle that is already on raises no event, so its row is chosen directly.
    SkillExhibition& first = *skillExhibitionList.front();
    // Switching the toggle on raises its event, whose handler calls Choose, so both branches load
    // the detail area.
    first.ChooseTog->On() ? Choose(first) : first.ChooseTog->Switch(true);
}

void SkillExhibitionScroRect::Choose(const SkillExhibition& row) {
    skillExhibitionDetail->LoadData(row.CurrentElement());
    JudgeBattleGuideProgress();
}

// The panel

void UISkillsPanel::OnCreated() {
    skillsButton->clicked.Add([this] { Open(); });
    closeButton->clicked.Add([this] {
        popup->SetActive(false);
        JudgeBattleGuideProgress();
    });
}

void UISkillsPanel::OnHidden() {
    popup->SetActive(false);
}

void UISkillsPanel::Open() {
    // A press while the list is open changes nothing, so the chosen row and the scroll position
    // stay.
    if (popup->ActiveSelf()) return;
    skillExhibitionScroRect->InitAllData();
    popup->SetActive(true);
}

} // namespace game
