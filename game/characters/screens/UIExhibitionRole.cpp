/*
 * Fills and shows the window about a top player. InitWithData dresses the preview figure, puts
 * copies of the items into the cells, adds up those copies for the stat lines, writes the facts
 * and then swaps the window with the bag panel. Close swaps them back, and OnHidden turns the
 * camera off again.
 */
#include "game/characters/screens/UIExhibitionRole.h"

#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/characters/screens/Preview.h"
#include "game/characters/screens/Professions.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/Dress.h"
#include "game/items/ItemFactory.h"
#include "game/social/PlayerText.h"

namespace game {

REGISTER_COMPONENTS(ExhibitionRoleInfo, UIExhibitionRole)

/// Returns a copy with the name and description of the tables, or null if they don't know the item.
static std::shared_ptr<EquipmentData> WithOwnTexts(const std::shared_ptr<EquipmentData>& item) {
    if (!item) return nullptr;
    if (!Equipment_Equipment::Exists(item->ID)) {
        Log::Warning("Left out the unknown item {0} of a top player", item->ID);
        return nullptr;
    }
    // The texts and the isNew mark are changed on a copy, so the item in the player's record stays
    // as it came.
    const auto copy = std::static_pointer_cast<EquipmentData>(item->Clone());
    UpdateText(*copy);
    copy->isNew = false;
    return copy;
}

static void ShowFigure(const TopPlayerDataItem& data) {
    AvatarControl& figure = *GlobalVariables::Instance().projectionAvatarControl;
    figure.Owner()->SetActive(true);
    // A record without a look is dressed from default attributes.
    Dress(figure, data.avatarData.value_or(AvatarAttachmentAttributes()), data.hat.get());
    EnablePreviewCamera(true);
}

void ExhibitionRoleInfo::OnCreated() {
    CloseBtn->clicked.Add(*this, [this] { Close(); });
}

void ExhibitionRoleInfo::InitWithData(const TopPlayerDataItem& data) {
    ShowFigure(data);
    // Adds up what the cells show, not what the record holds, so an item that was left out doesn't
    // raise the stats either.
    const EquipmentTotal total = GetEquipAttributes(ShowEquipment(data));
    // For an unknown profession or level the base is a default PlayerInfo, and the equipment is
    // added to that.
    UpdatePlayerInfo(StatsOf(data.profession, data.curLevel).value_or(PlayerInfo()), total);
    ShowFacts(data);
    UIManager::Inst().UIBagPanelShow(false);
    Owner()->SetActive(true);
}

WornItems ExhibitionRoleInfo::ShowEquipment(const TopPlayerDataItem& data) {
    const auto show = [](UIBagGrid& cell, const std::shared_ptr<EquipmentData>& item) {
        // The cell and the returned set get the same copy. For an empty place or an unknown item
        // both get null.
        const auto shown = WithOwnTexts(item);
        cell.SetData(shown);
        return shown;
    };
    return {show(*hatGrid, data.hat),           show(*necklaceGrid, data.necklace),
            show(*ringGrid, data.ring),         show(*handGuardGrid, data.handGuard),
            show(*legGuardGrid, data.legGuard), show(*shoesGrid, data.shoes),
            show(*weaponGrid, data.weapon),     show(*clothesGrid, data.clothes)};
}

void ExhibitionRoleInfo::ShowFacts(const TopPlayerDataItem& data) {
    // The name was chosen by another player, so it passes through ToPlainLine with kLongestName as
    // the limit before it is shown.
    TextName->text = "ID:" + ToPlainLine(data.Name.value_or(""), kLongestName);
    if (const AvatarProperty* profession = FindProfession(data.profession)) TextProfession->text = profession->line;
    if (data.gender == AvatarGender::FEMALE) TextGender->text = "性别:女";
    if (data.gender == AvatarGender::MALE) TextGender->text = "性别:男";
    TextBattlePower->text = Format("战斗力:{0}", data.BattlePower);
    TextLevel->text = Format("等级:{0}", data.curLevel);
    TextFloor->text = Format("层数:{0}", data.curFloor);
}

void ExhibitionRoleInfo::Close() {
    BattleManager::Instance().PlayUISFX(UISFXType::UIClose);
    // Reverses the last two steps of InitWithData, which hid the bag panel and showed this window.
    UIManager::Inst().UIBagPanelShow(true);
    Owner()->SetActive(false);
}

void ExhibitionRoleInfo::OnHidden() {
    // The counterpart of the call in ShowFigure. It hangs on the hiding of the window, which Close
    // brings about through SetActive.
    EnablePreviewCamera(false);
}

} // namespace game
