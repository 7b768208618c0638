#include "game/social/screens/UIIllustrationPanel.h"

#include "engine/scene/World.h"
#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/StoryRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UIIllustrationGrid, IllustrationToggleControl, UIIllustrationPanel)

using enum IllustrationCategory;

// Cells

void UIIllustrationGrid::SetPicture(std::shared_ptr<const Sprite> sprite) {
    image->sprite = std::move(sprite);
    image->SetEnabled(image->sprite != nullptr);
}

void UIIllustrationGrid::SetViewed(bool value) {
    viewed = value;
    image->color = viewed ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1};
}

void UIIllustrationGrid::CopyPictureTo(Image& other) const {
    other.sprite = image->sprite;
    other.color = image->color;
    other.SetEnabled(image->Enabled());
}

// Tabs

void IllustrationToggleControl::OnCreated() {
    const auto bind = [this](Toggle& toggle, IllustrationCategory category) {
        toggle.changed.Add(*this, [this, category](bool isOn) {
            if (!isOn) return;
            BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
            changeType.Raise(category);
        });
    };
    bind(*MonsterTog, IC_Monster);
    bind(*MedicineTog, IC_Medicine);
}

void IllustrationToggleControl::SetCategory(IllustrationCategory category) {
    (category == IC_Monster ? MonsterTog : MedicineTog)->Switch(true);
}

// The window

void UIIllustrationPanel::OnCreated() {
    closeButton->clicked.Add(*this, [] {
        BattleManager::Instance().PlayUISFX(UISFXType::UIClose);
        UIManager::Inst().ShowIllustrationPanel(false);
        UIManager::Inst().UIBagPanelShow(true);
    });
    toggleControl->changeType.Add(*this, [this](IllustrationCategory category) {
        Select(category, nullptr);
        InitWithData(category);
    });
}

void UIIllustrationPanel::OnShown() {
    if (!UIManager::initialized) return;
    toggleControl->SetCategory(IC_Monster);
    InitWithData(IC_Monster);
    Select(IC_Monster, selected_);
}

void UIIllustrationPanel::InitWithData(IllustrationCategory category) {
    const GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return;
    monsterPage->SetActive(category == IC_Monster);
    medicinePage->SetActive(category == IC_Medicine);
    if (category == IC_Monster)
        InitMonsterGrids(savedGame->AchievementFlagData);
    else
        InitMedicineGrids(savedGame->AchievementFlagData);
}

void UIIllustrationPanel::InitMonsterGrids(const AchievementData& record) {
    const std::vector<MonsterItemData>& monsters = IllustrationDataManager::Instance().Monsters;
    if (monsterGrids.empty())
        for (const MonsterItemData& monster : monsters)
            AddCell(*monsterGrid, IC_Monster, monsterGrids)
                .SetPicture(ResManager::GetIllustrationMonsterSprite(monster.Path));
    for (Cell* cell : monsterGrids) cell->SetViewed(monsters[cell->entry].IsMet(record));
}

/// Medicine cells keep the state that they were built with.
void UIIllustrationPanel::InitMedicineGrids(const AchievementData& record) {
    if (!medicineGrids.empty()) return;
    for (const MedicineItemData& medicine : IllustrationDataManager::Instance().Medicines) {
        Cell& cell = AddCell(*medicineGrid, IC_Medicine, medicineGrids);
        cell.SetPicture(ResManager::GetSprite(medicine.MedicineID, true));
        cell.SetViewed(record.MushroomIllustrationRecord.contains(medicine.MedicineID));
    }
}

UIIllustrationGrid& UIIllustrationPanel::AddCell(const Cell& cellTemplate, IllustrationCategory category,
                                                 std::vector<Cell*>& cells) {
    Cell& cell = GetWorld()->InstanceOf(cellTemplate, cellTemplate.Owner()->Parent());
    cell.Owner()->SetActive(true);
    cell.entry = cells.size();
    cell.clicked.Add(*this, [this, category, &cell] {
        BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
        Select(category, &cell);
    });
    cells.push_back(&cell);
    return cell;
}

void UIIllustrationPanel::Select(IllustrationCategory category, Cell* cell) {
    if (selected_) selected_->SetSelected(false);
    selected_ = cell;
    noSelectionHint->SetActive(!cell);
    monsterDetails->SetActive(cell && category == IC_Monster);
    medicineDetails->SetActive(cell && category == IC_Medicine);
    if (!cell) return;
    cell->SetSelected(true);
    if (category == IC_Monster)
        UpdateMonsterInfo(*cell);
    else
        UpdateMedicineInfo(*cell);
}

static std::string IfViewed(const UIIllustrationGrid& cell, const std::string& text) {
    return cell.Viewed() ? text : "???";
}

void UIIllustrationPanel::UpdateMonsterInfo(const Cell& cell) {
    const MonsterItemData& monster = IllustrationDataManager::Instance().Monsters[cell.entry];
    const Illustration_Monster& row = *Illustration_Monster::GetData(monster.ID);
    cell.CopyPictureTo(*monsterImage);
    monsterNameText->text = IfViewed(cell, monster.Name);
    monsterDescText->text = IfViewed(cell, monster.Desc);
    monsterIsBossText->text =
        IfViewed(cell, monster.IsBoss ? Localization::ILLUSTRATION_YES() : Localization::ILLUSTRATION_NO());
    monsterElementCounterText->text =
        IfViewed(cell, GetElementCounterStr(monster.ElmntCounter.value_or(ElementCounter())));
    monsterSkillText->text = IfViewed(cell, row.Skill);
    monsterSpecificSkillText->text = IfViewed(cell, row.SpecificSkill);
    monsterPropText->text = IfViewed(cell, row.Prop);
}

void UIIllustrationPanel::UpdateMedicineInfo(const Cell& cell) {
    const MedicineItemData& medicine = IllustrationDataManager::Instance().Medicines[cell.entry];
    cell.CopyPictureTo(*medicineImage);
    medicineNameText->text = IfViewed(cell, medicine.Name);
    medicineDescText->text = IfViewed(cell, medicine.Desc);
}

} // namespace game
