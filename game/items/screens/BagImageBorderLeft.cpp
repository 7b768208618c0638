#include "game/items/screens/BagImageBorderLeft.h"

#include "engine/graphics/Camera.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/items/BagItemDataInfo.h"
#include "game/items/ItemActions.h"
#include "game/items/Talents.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/ItemPages.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/items/screens/UIRightTabPanel.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(BagImageBorderLeft)

namespace {

/// Returns null for a value that is no single profession.
const char* ProfessionText(AvatarProfession profession) {
    switch (profession) {
    case AvatarProfession::BALANCER:
        return "职业:平衡者";
    case AvatarProfession::ATTACKER:
        return "职业:攻击者";
    case AvatarProfession::DEFENDER:
        return "职业:防御者";
    case AvatarProfession::INDIGNANT:
        return "职业:愤怒者";
    case AvatarProfession::LUCKYDOG:
        return "职业:幸运家";
    case AvatarProfession::COLLECTOR:
        return "职业:收藏家";
    default:
        return nullptr;
    }
}

void SwitchProjectionCamera(bool on) {
    if (const Camera* camera = GlobalVariables::Instance().projectionCamera) camera->Owner()->SetActive(on);
}

} // namespace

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
    if (BagWindow().bagImageBorderRight->IsDeleting()) return;
    BagWindow().SetCurBagGrid(&grid);
    ActionPanel().ShowPackUpButton(true);
    ActionPanel().ShowUseButton(grid.Data() && CanTakeOff(grid.Data()->enumType));
    ActionPanel().SetUseButtonText(UseButtonText::UB_TAKEOFF);
    UIManager::Inst().JudgeBattleNewGuideProgress();
}

void BagImageBorderLeft::UpdatePlayerInfo(const PlayerInfo& player, const EquipmentTotal& total) {
    GameProgressData& savedGame = *GameProgressData::Instance();
    const RoleData& role = *savedGame.CurrentRole();
    TextName->text = Format("ID:{0}", savedGame.Name);
    if (const char* profession = ProfessionText(role.profession)) TextProfession->text = profession;
    TextBattlePower->text = Format("战斗力:{0}", BattlePower(player, total));
    TextLevel->text = Format("等级:{0}", player.level);
    TextExp->text = Format("EXP:{0}/{1}", player.curExp, player.exp);
    TextFood->text =
        Format("饱腹值:{0}/{1}", role.hunger, TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY));

    using enum EquipAttribute;
    const auto line = [&](EquipAttribute attribute, float base) {
        return Format("{0}:{1}", GenAttribString(attribute), int(base + total.at(attribute)));
    };
    HPText->text = Format("{0}:{1}/{2}", GenAttribString(HP), player.curHP, int(float(player.HP) + total.at(HP)));
    AttackText->text = line(Attack, player.attack);
    ArmorText->text = line(Armor, player.armor);
    CriticalText->text = line(Critical, player.critical);
    AntiCriticalText->text = line(AntiCritical, player.antiCritical);
    CriticalTimeText->text = line(CriticalTime, player.criticalTime);
    ArmorPenetrationText->text = line(ArmorPenetration, player.armorPenetration);
    BattleSpeedText->text = line(BattleSpeed, player.battleSpeed);
}

} // namespace game
