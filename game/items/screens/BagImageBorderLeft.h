#pragma once

#include "game/characters/screens/StatLines.h"
#include "game/items/screens/UIBagGrid.h"

// The player page of the bag window: the role's figure between its eight equipment slots, and its numbers. The camera
// that draws the figure only runs while this page is shown.

namespace game {

class BagImageBorderLeft final : public StatLines {
public:
    FIELDS_AFTER(StatLines, BagImageBorderLeft, hatGrid, necklaceGrid, clothesGrid, ringGrid, legGuardGrid,
                 handGuardGrid, shoesGrid, weaponGrid, TextName, TextFood, TextProfession, TextBattlePower, TextLevel,
                 TextExp)

    /// Fills the slots with what the current role wears.
    void InitWithData();
    void UpdatePlayerInfo(const PlayerInfo& player, const EquipmentTotal& total);

    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;

private:
    struct Slot {
        UIBagGrid* grid;
        EnumType kind;
    };
    std::array<Slot, 8> Slots() const;
    static void OnGridClick(UIBagGrid& grid);

    Ref<UIBagGrid> hatGrid, necklaceGrid, clothesGrid, ringGrid, legGuardGrid, handGuardGrid, shoesGrid, weaponGrid;
    Ref<Text> TextName, TextFood, TextProfession, TextBattlePower, TextLevel, TextExp;
};

} // namespace game
