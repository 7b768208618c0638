/*
 * Implements the stations around one shared flow: Do gives the interact button, a press runs the
 * station's own OnInteractButtonClick, and DoExit takes the button back and calls Leave. Some
 * stations open a window directly, others put a yes/no question before it through Ask. The purify
 * altar skips the button and opens its window on contact.
 */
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

namespace game {

REGISTER_COMPONENTS(Weapon, WeaponSeller, Playstation, Rapper, Refrigerator, MysticalMerchant, Corgi, TV, PurifyAltar,
                    Medicine, Storagebox)

namespace {

UIManager& UI() {
    return UIManager::Inst();
}

void Ask(const std::string& question, Callback yes, Callback no) {
    // The question closes before the answer runs, so an answer can open a new panel or question
    // without having it closed again.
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

} // namespace

void Station::Init() {
    // The label is optional: a station without a child "Name" works without showing one.
    if (const Object* name = Owner()->Find("Name")) name->Get<Label>()->text = Name();
}

void Station::Do() {
    InteractButton::Give([station = Ref<Station>(this)] {
        if (!station) return;
        // Stations that keep the button must take it away themselves in both answers. The others
        // lose it before their handler runs, so a second press cannot repeat it.
        if (!station->KeepsButton()) InteractButton::TakeAway();
        station->OnInteractButtonClick();
    });
}

void Station::DoExit() {
    // Also covers a player who walks off without pressing or answering.
    InteractButton::TakeAway();
    Leave();
}

void Weapon::OnInteractButtonClick() {
    const auto open = [] {
        UI().UIBagPanelShow(false);
        OpenBagWindow(PanelType::PT_STORAGE);
    };
    // A no brings the map panel back, while a yes swaps the bag panel for the storage window.
    Ask(Localization::UI_ENTERSTORAGE(), open, [] { UI().ShowMapPanel(true); });
}

void Weapon::Leave() {
    CloseBagWindow();
}

void WeaponSeller::OnInteractButtonClick() {
    UI().ShowDialogStrengthenRefinePanel(true);
}

void WeaponSeller::Leave() {
    CloseBagWindow();
}

void Playstation::Do() {
    Log::Info("Playstation");
    // An override of Do must still call the base, or the player gets no button.
    Station::Do();
}

void Playstation::OnInteractButtonClick() {
    UI().UIBagPanelShow(false);
    UI().ShowGamblePanel(true);
}

void Playstation::Leave() {
    UI().gamblePanel->Close();
}

void Rapper::OnInteractButtonClick() {
    UI().ShowLevelUpPanel(true);
}

void Rapper::Leave() {
    UI().ShowLevelUpPanel(false);
}

void MysticalMerchant::OnInteractButtonClick() {
    UI().UIBagPanelShow(false);
    UI().ShowMedicineAndEquipmentStorePanel(true);
}

void MysticalMerchant::Leave() {
    UI().medicineAndEquipmentStorePanel->Close();
}

void Corgi::Do() {
    BattleManager& scene = BattleManager::Instance();
    scene.PlayNPCSFX(scene.DogAudio);
    Station::Do();
}

void Corgi::OnInteractButtonClick() {
    UI().LuckyWheelPanel->Show();
    UI().UIBagPanelShow(false);
}

void Refrigerator::Do() {
    Log::Info("Refragerator");
    Station::Do();
}

void Refrigerator::OnInteractButtonClick() {
    const auto change = [] {
        InteractButton::TakeAway();
        UI().RegisterUI->ShowRoleManagementPanel(true, RoleManagementStatus::RMS_ROLEMANAGEMENT);
        // Other code reads this status: a hologram that is showing hides itself when it sees it.
        GlobalVariables::Instance().status = GameStatus::GS_ROLEMANAGEMENT;
    };
    // The button was kept during the question, so a no has to remove it as well.
    Ask(Localization::UI_ENTERROLEMANAGEMENT(), change, InteractButton::TakeAway);
}

void TV::Do() {
    Log::Info("TV");
    Station::Do();
}

void TV::OnInteractButtonClick() {
    const auto watch = [] {
        InteractButton::TakeAway();
        AdsManager::Find().ShowRewardedVideo(AdsAwardType::diamond);
    };
    // As with the refrigerator, both answers remove the kept button; only a yes starts the video.
    Ask(Localization::UI_VIEWAD(), watch, InteractButton::TakeAway);
}

// Room objects without the button

void PurifyAltar::Do() {
    // The bag panel is told which altar is in use before the window opens.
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
