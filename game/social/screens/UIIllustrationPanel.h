#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/social/Illustrations.h"

// The illustration book: a tab of monsters and one of medicines, each with a grid of entries on the left and the
// selected entry on the right. What the player hasn't met is a black silhouette, and all its texts are "???".

namespace game {

enum class IllustrationCategory : int { IC_Monster, IC_Medicine };

/// One cell of either grid.
class UIIllustrationGrid final : public Component, public PointerHandler {
public:
    Event<> clicked;
    /// The entry's index in its list of the IllustrationDataManager.
    std::size_t entry = 0;

    void SetPicture(std::shared_ptr<const Sprite> sprite);
    bool Viewed() const { return viewed; }
    void SetViewed(bool value);
    void SetSelected(bool isSelected) { selectedBorder->SetActive(isSelected); }
    /// Shows the cell's picture, or its silhouette, in another image.
    void CopyPictureTo(Image& other) const;

    bool Handles(PointerAction action) const override { return action == PointerAction::Click; }
    void Handle(PointerAction, const PointerEvent&) override { clicked.Raise(); }

    FIELDS(UIIllustrationGrid, image, selectedBorder)

private:
    Ref<Image> image;
    Ref<Object> selectedBorder;
    bool viewed = false;
};

/// The two tabs.
class IllustrationToggleControl final : public Component {
public:
    Event<IllustrationCategory> changeType;

    void SetCategory(IllustrationCategory category);

    void OnCreated() override;

    FIELDS(IllustrationToggleControl, MonsterTog, MedicineTog)

private:
    Ref<Toggle> MonsterTog, MedicineTog;
};

class UIIllustrationPanel final : public Component {
public:
    void OnCreated() override;
    /// Returns to the monster tab.
    void OnShown() override;

    FIELDS(UIIllustrationPanel, closeButton, toggleControl, monsterPage, medicinePage, monsterDetails, medicineDetails,
           noSelectionHint, monsterImage, medicineImage, medicineNameText, medicineDescText, monsterNameText,
           monsterDescText, monsterElementCounterText, monsterPropText, monsterSkillText, monsterSpecificSkillText,
           monsterIsBossText, monsterGrid, medicineGrid)

private:
    using Cell = UIIllustrationGrid;

    void InitWithData(IllustrationCategory category);
    void InitMonsterGrids(const AchievementData& record);
    void InitMedicineGrids(const AchievementData& record);
    Cell& AddCell(const Cell& cellTemplate, IllustrationCategory category, std::vector<Cell*>& cells);
    void Select(IllustrationCategory category, Cell* cell);
    void UpdateMonsterInfo(const Cell& cell);
    void UpdateMedicineInfo(const Cell& cell);

    Ref<Button> closeButton;
    Ref<IllustrationToggleControl> toggleControl;
    Ref<Object> monsterPage, medicinePage, monsterDetails, medicineDetails, noSelectionHint;
    Ref<Image> monsterImage, medicineImage;
    Ref<Text> medicineNameText, medicineDescText;
    Ref<Text> monsterNameText, monsterDescText, monsterElementCounterText, monsterPropText, monsterSkillText,
        monsterSpecificSkillText, monsterIsBossText;
    /// The cells to copy. Their copies are made beside them.
    Ref<Cell> monsterGrid, medicineGrid;

    std::vector<Cell*> monsterGrids, medicineGrids;
    Cell* selected_ = nullptr;
};

} // namespace game
