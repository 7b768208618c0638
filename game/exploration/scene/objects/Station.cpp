#include "game/exploration/scene/objects/Station.h"

#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "engine/ui/Label.h"
#include "game/characters/screens/UIRegister.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/screens/BagWindow.h"
#include "game/items/screens/UIBagPanel.h"
#include "game/stores/scene/AdsManager.h"
#include "game/stores/screens/LuckyWheel.h"
#include "game/stores/screens/UIGamblePanel.h"
#include "game/stores/screens/UIMedicineAndEquipmentStorePanel.h"

// Each station has a line in a table: its name, what the interact button does there, and what happens
// when the player leaves. The button is the same for all: it comes with the player, and goes when it was
// pressed or the player has left.

namespace game {

REGISTER_COMPONENTS(Station, PurifyAltar, Medicine, Storagebox)

namespace {

UIManager& UI() {
    return UIManager::Inst();
}

void Ask(const std::string& question, Callback yes, Callback no) {
    UI().ShowDialogYesNoPanel(
        true, question,
        [yes] {
            UI().ShowDialogYesNoPanel(false);
            yes();
        },
        [no] {
            UI().ShowDialogYesNoPanel(false);
            no();
        });
}

void ShowKeysAndMap(bool show) {
    UI().ShowKeysPanel(show);
    UI().ShowJoystick(show);
    UI().ShowMapPanel(show);
}

// What the stations do.

void OpenStorage() {
    const auto open = [] {
        UI().UIBagPanelShow(false);
        OpenBagWindow(PanelType::PT_STORAGE);
    };
    Ask(Localization::UI_ENTERSTORAGE(), open, [] { UI().ShowMapPanel(true); });
}

void OpenStrengthening() {
    UI().ShowDialogStrengthenRefinePanel(true);
}

void OpenGamble() {
    UI().UIBagPanelShow(false);
    UI().ShowGamblePanel(true);
}

void OpenLevelUp() {
    UI().ShowLevelUpPanel(true);
}

void ChangeRole() {
    const auto change = [] {
        InteractButton::TakeAway();
        ShowKeysAndMap(false);
        UI().ShowPlayerBattleStatusPanel(false);
        UI().ShowExpPanel(false);
        UI().RegisterUI->ShowRoleManagementPanel(true, RoleManagementStatus::RMS_ROLEMANAGEMENT);
        GlobalVariables::Instance().status = GameStatus::GS_ROLEMANAGEMENT;
    };
    Ask(Localization::UI_ENTERROLEMANAGEMENT(), change, InteractButton::TakeAway);
}

void OpenFloorStore() {
    UI().UIBagPanelShow(false);
    UI().ShowMedicineAndEquipmentStorePanel(true);
}

void OpenLuckyWheel() {
    UI().LuckyWheelPanel->Show();
    UI().UIBagPanelShow(false);
}

void OfferVideo() {
    const auto watch = [] {
        InteractButton::TakeAway();
        AdsManager::Find().ShowRewardedVideo(AdsAwardType::diamond);
    };
    Ask(Localization::UI_VIEWAD(), watch, InteractButton::TakeAway);
}

struct Kind {
    const std::string& (*name)();
    void (*use)();
    void (*leave)();
};

const Kind& KindOf(StationType type) {
    using L = Localization;
    static const std::map<StationType, Kind> kinds{
        {StationType::Weapon, {L::TEXT_STORAGE_NAME, OpenStorage, CloseBagWindow}},
        {StationType::WeaponSeller, {L::TEXT_WEAPONSELLER_NAME, OpenStrengthening, CloseBagWindow}},
        {StationType::Playstation, {L::TEXT_GAMBLE_NAME, OpenGamble, [] { UI().gamblePanel->Close(); }}},
        {StationType::Rapper, {L::TEXT_RAPPER_NAME, OpenLevelUp, [] { UI().ShowLevelUpPanel(false); }}},
        {StationType::Refrigerator, {L::TEXT_REFRIGERATOR_NAME, ChangeRole, [] {}}},
        {StationType::MysticalMerchant,
         {L::TEXT_MYSTICALMERCHANT_NAME, OpenFloorStore, [] { UI().medicineAndEquipmentStorePanel->Close(); }}},
        {StationType::Corgi, {L::TEXT_CORGI_NAME, OpenLuckyWheel, [] {}}},
        {StationType::TV, {L::TEXT_TV_NAME, OfferVideo, [] {}}},
    };
    return kinds.at(type);
}

} // namespace

void Station::Init() {
    if (const Object* name = Owner()->Find("Name")) name->Get<Label>()->text = KindOf(type).name();
}

void Station::Do() {
    BattleManager& scene = BattleManager::Instance();
    if (type == StationType::Corgi) scene.PlayNPCSFX(scene.DogAudio);
    if (type == StationType::TV) Log::Info("TV");
    InteractButton::Give([type = type] {
        // The refrigerator and the TV keep the button until their question is answered.
        if (type != StationType::Refrigerator && type != StationType::TV) InteractButton::TakeAway();
        KindOf(type).use();
    });
}

void Station::DoExit() {
    InteractButton::TakeAway();
    KindOf(type).leave();
}

void PurifyAltar::Do() {
    UI().bagPanel->purifyAltar = Owner();
    ShowKeysAndMap(false);
    OpenBagWindow(PanelType::PT_PURIFY);
}

void PurifyAltar::DoExit() {
    CloseBagWindow();
}

void Medicine::Do() {
    Log::Info("Medicine");
}

void Storagebox::Do() {
    Log::Info("Storagebox");
}

} // namespace game
