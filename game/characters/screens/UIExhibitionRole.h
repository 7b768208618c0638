#pragma once

#include "engine/ui/Button.h"
#include "game/characters/screens/StatLines.h"
#include "game/items/screens/UIBagGrid.h"
#include "game/records/Rankings.h"

// The window that a tap on a statue in the hall opens: the look, equipment and stats of one of the strongest
// players. It only displays. The record is another player's, so item texts come from our own tables, and an item
// that they don't know is left out.

namespace game {

class ExhibitionRoleInfo final : public StatLines {
public:
    /// Fills the window and shows it in place of the exploration screen.
    void InitWithData(const TopPlayerDataItem& data);

    void OnCreated() override;
    void OnHidden() override;

    FIELDS_AFTER(StatLines, ExhibitionRoleInfo, hatGrid, necklaceGrid, clothesGrid, ringGrid, legGuardGrid,
                 handGuardGrid, shoesGrid, weaponGrid, TextName, TextGender, TextProfession, TextBattlePower, TextLevel,
                 TextFloor, CloseBtn)

private:
    /// Returns the items that the cells now show.
    WornItems ShowEquipment(const TopPlayerDataItem& data);
    void ShowFacts(const TopPlayerDataItem& data);
    void Close();

    Ref<UIBagGrid> hatGrid, necklaceGrid, clothesGrid, ringGrid, legGuardGrid, handGuardGrid, shoesGrid, weaponGrid;
    Ref<Text> TextName, TextGender, TextProfession, TextBattlePower, TextLevel, TextFloor;
    Ref<Button> CloseBtn;
};

/// Holds the window, which is hidden at first.
class UIExhibitionRole final : public Component {
public:
    Ref<ExhibitionRoleInfo> exhibitionRoleInfo;

    FIELDS(UIExhibitionRole, exhibitionRoleInfo)

    void LoadExhibitionRoleInfo(const TopPlayerDataItem& data) { exhibitionRoleInfo->InitWithData(data); }
};

} // namespace game
