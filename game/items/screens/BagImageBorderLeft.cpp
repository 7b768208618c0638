/*
 * Fills the equipment slots and the text lines of the player page and handles clicks on the slots.
 * Slots() pairs each grid with the kind of equipment it shows, and both the click set-up and the
 * filling go through that list. A click selects the slot in the bag window and sets up the action
 * panel for taking the item off. The numbers come from the caller's PlayerInfo and EquipmentTotal,
 * together with the saved game.
 */
#include "game/items/screens/BagImageBorderLeft.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/TextConversion.h"
#include "game/characters/screens/Professions.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/items/BagItemDataInfo.h"
#include "game/items/ItemActions.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/ItemPages.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(BagImageBorderLeft)

namespace {

void SwitchProjectionCamera(bool on) {
    // Does nothing if no projection camera is registered.
    if (const Camera* camera = GlobalVariables::Instance().projectionCamera) camera->Owner()->SetActive(on);
}

} // namespace

// The one place that ties a grid to its kind. A further slot needs an entry here and a larger
// array size in the header.
std::array<BagImageBorderLeft::Slot, 8> BagImageBorderLeft::Slots() const {
    return {{{hatGrid, EnumType::Hat},
             {necklaceGrid, EnumType::Necklace},
             {clothesGrid, EnumType::Clothes},
             {ringGrid, EnumType::Ring},
             {legGuardGrid, EnumType::LegGuard},
             {handGuardGrid, EnumType::HandGuard},
             {shoesGrid, EnumType::Shoes},
             {weaponGrid, EnumType::Weapon}}};
}

void BagImageBorderLeft::OnCreated() {
    for (const Slot& slot : Slots()) slot.grid->clicked.Add(*this, OnGridClick);
}

void BagImageBorderLeft::OnShown() {
    SwitchProjectionCamera(true);
}

void BagImageBorderLeft::OnHidden() {
    SwitchProjectionCamera(false);
}

void BagImageBorderLeft::InitWithData() {
    for (const Slot& slot : Slots()) slot.grid->SetData(WornItem(slot.kind));
}

void BagImageBorderLeft::OnGridClick(UIBagGrid& grid) {
    // In delete mode worn items can't be selected, so the click has no effect.
    if (BagWindow().bagImageBorderRight->IsDeleting()) return;
    BagWindow().SetCurBagGrid(&grid);
    ActionPanel().ShowPackUpButton(true);
    // An empty slot has no data and hides the button; so does a kind that can't be taken off. The
    // null test must come first, since the kind is read from the data.
    ActionPanel().ShowUseButton(grid.Data() && CanTakeOff(grid.Data()->enumType));
    ActionPanel().SetUseButtonText(UseButtonText::UB_TAKEOFF);
    UIManager::Inst().JudgeBattleNewGuideProgress();
}

void BagImageBorderLeft::UpdatePlayerInfo(const PlayerInfo& player, const EquipmentTotal& total) {
    // Needs a save with a current role.
    GameProgressData& savedGame = *GameProgressData::Instance();
    const RoleData& role = *savedGame.CurrentRole();
    TextName->text = Format("ID:{0}", TextConversion::Verbatim(savedGame.Name.value_or("")));
    // If the profession is not found, the label keeps its former text.
    if (const AvatarProperty* profession = FindProfession(role.profession)) TextProfession->text = profession->line;
    TextBattlePower->text = Format("战斗力:{0}", BattlePower(player, total));
    TextLevel->text = Format("等级:{0}", player.level);
    TextExp->text = Format("EXP:{0}/{1}", player.curExp, player.exp);
    // The upper number is the value of the role's hunger talent at its reached level, so it rises
    // with the talent: a hunger of 80 and a talent value of 120 show 80/120.
    TextFood->text =
        Format("饱腹值:{0}/{1}", role.hunger, TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY));

    StatLines::UpdatePlayerInfo(player, total);
    const int maxHP = MaxHP(player);
    // Written after the base class has filled its lines, so that the HP line ends up with both the
    // present and the highest value.
    HPText->text = Format("{0}:{1}/{2}", GenAttribString(EquipAttribute::HP), player.curHP, maxHP);
}

} // namespace game
