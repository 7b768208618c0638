// The behaviours that answer whatever is on the screen.

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/characters/screens/Professions.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/exploration/scene/player/Death.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/exploration/screens/guide/Spotlights.h"
#include "tests/climb/Behaviours.h"
#include "tests/climb/Restart.h"

namespace game::climb {
namespace {

constexpr const char* kEventDialog = "Panel_RadomEventUI/Shade";
constexpr const char* kReviveButton = "Panel_DialogRevive/ButtonRevive";

/// The buttons that close a window without deciding anything. Where two can be shown, the upper one comes first.
constexpr const char* kDismissButtons[] = {
    "Panel_DialogOK/ButtonOK",
    "Panel_DialogYesNo/ButtonNo",
    "Panel_Back/ButtonCancel",
    "Panel_TipWithTextAndImage/ButtonOK",
    "Panel_OutterBulletin/Close",
    "Panel_ItemReward/Button_OK",
    "Panel_BattleSettlement/Button_OK",
    "Panel_DialogHater/ButtonOK",
    "Panel_DeadMessageAndFee/ButtonClose",
    "Panel_LevelUp/ButtonCancel",
    "Panel_DialogStrengthenRefine/Close",
    "Panel_FloorSelect/ButtonClose",
    "Panel_MedicineAndEquipmentStore/ButtonCloseStore",
    "Panel_Integrated/ButtonCloseIntegrated",
    "Panel_Talent2/ButtonCloseTalent",
    "Panel_RightTab/ButtonCloseBag",
    "Panel_Skills/ButtonClose",
};

// Null means both that no spotlight is shown and that the UI isn't there yet.
const Spotlight* ShownSpotlight() {
    return UIManager::initialized ? UIManager::Inst().newGuideuUI->ShownSpotlight() : nullptr;
}

// A UI that isn't there yet counts as blocked, so WaitForInput lets frames pass until it is.
bool IsInputBlocked() {
    return !UIManager::initialized || !UIManager::Inst().canvasGroup->takesInput;
}

bool IsStoryShown(Climber& climber) {
    return climber.Shown("Panel_StoryDialog") || climber.Shown("Panel_StoryMessage");
}

// The order of the table decides when several buttons are shown. IsFreeToWalk takes null as a sign
// that no window is in the way.
const char* FindDismissButton(Climber& climber) {
    for (const char* path : kDismissButtons)
        if (climber.Shown(path)) return path;
    return nullptr;
}

void StayDead(Climber& climber) {
    // If this button can't be chosen, the two after it aren't tried.
    if (!climber.Choose("Panel_DialogRevive/ButtonHater")) return;
    climber.Choose("Panel_DeadMessageAndFee/ButtonRandom");
    climber.Choose("Panel_DeadMessageAndFee/ButtonOK");
}

void ChooseProfession(Climber& climber) {
    // The profession follows from the seed alone. PrintSummary names it with the same expression,
    // so the two must change together.
    const AvatarProperty& look = AllProfessions()[climber.options.SeedModulo(int(AllProfessions().size()))];
    climber.Choose(std::string("Panel_RoleCreationProfession/") + look.badge);
    // Two professions are complete but closed to players. Enabling their button is the only thing that the climb does
    // to the game without a finger.
    const Object* button = climber.Shown("Panel_RoleCreationProfession/Button_OK");
    button->Get<Button>()->interactable = true;
    climber.Choose(button);
}

/// Enters with a living role. Without one it makes a new one, in place of a dead one if all slots are taken.
void ChooseRole(Climber& climber) {
    const auto& roles = SavedGame().Roles;
    // The slot's number is the role's position in the list, so the third role gives
    // "Panel_RoleManagement/Slot2/".
    const auto slot = [&](auto role) { return Format("Panel_RoleManagement/Slot{0}/", role - roles.begin()); };
    const auto living = std::ranges::find_if(roles, [](const auto& role) { return role && role->isAlive; });
    const auto empty = std::ranges::find_if(roles, [](const auto& role) { return !role; });
    if (living != roles.end()) {
        climber.Choose(slot(living) + "Toggle_Role");
        climber.Choose("Panel_RoleManagement/Button_OK");
    } else if (empty != roles.end()) {
        climber.Choose(slot(empty) + "Button_Create");
    } else {
        // All slots hold dead roles, so the first one is cleared. Once it is empty, a later call
        // creates a role there.
        climber.Choose(slot(roles.begin()) + "Toggle_Role");
        climber.Choose("Panel_RoleManagement/Button_Delete");
        climber.Choose("Panel_DialogYesNo/ButtonYes");
    }
}

} // namespace

// Besides the floor, the joystick and the absence of a battle, this asks for the opposite of what
// WaitForInput, FollowGuide, ReadStory, DismissWindow and GoOnAfterDeath look for. A path added to
// kDismissButtons therefore also keeps the player from walking.
bool IsFreeToWalk(Climber& climber) {
    return IsOnFloor() && !IsInputBlocked() && !ShownSpotlight() && climber.Shown("Panel_Joystick") &&
           BattleManager::Instance().player->status != CharacterStatus::Battle && !IsStoryShown(climber) &&
           !FindDismissButton(climber) && !climber.Shown(kReviveButton);
}

// Like the behaviours below, returns false at once if there is nothing to answer, and true after
// it has acted or let time pass.
bool WaitForInput(Climber& climber) {
    if (!IsInputBlocked()) return false;
    climber.Frame();
    return true;
}

bool FollowGuide(Climber& climber) {
    const Spotlight* spotlight = ShownSpotlight();
    if (!spotlight) return false;
    // A spotlight that neither waits for its target nor closes on a tap isn't tapped. Time passes
    // until it changes.
    if (spotlight->Target() && (spotlight->WaitsForTarget() || spotlight->ClosesOnTap())) {
        climber.Note("  follow the guide to " + spotlight->Target()->Owner()->name);
        // The hole is measured in the spotlight's own rectangle, while a tap needs a point on the
        // screen.
        climber.TapAt(RectTransform::Of(spotlight->Owner())->ToScreen(spotlight->RestingHole().center));
    }
    climber.Pass(0.4f);
    return true;
}

bool ReadStory(Climber& climber) {
    if (!IsStoryShown(climber)) return false;
    // One tap for each call, so a longer story takes several calls.
    climber.TapAt({640, 400});
    climber.Pass(0.3f);
    return true;
}

bool GoOnAfterDeath(Climber& climber) {
    const Object* revive = climber.Shown(kReviveButton);
    // While the button is shown but can't be tapped yet, the death isn't counted and other
    // behaviours may act.
    if (!revive || !climber.CanTap(*revive)) return false;
    climber.Pass(0.5f);
    climber.Note("dead");
    // The death is charged to the current visit, so a visit must have been added before; Last
    // throws on an empty list.
    ++climber.record.visits.Last().deaths;
    climber.record.Add(Deed::Die);
    // The player revives whenever it can pay the price, and takes the other way out only if it
    // can't.
    if (!IsEnough(RevivePrice()))
        StayDead(climber);
    else if (climber.Choose(kReviveButton))
        climber.Choose("Panel_DialogYesNo/ButtonYes");
    return true;
}

/// Takes any of the answers, and leaves if that settles nothing.
bool AnswerEvent(Climber& climber) {
    if (!climber.Shown(kEventDialog)) return false;
    climber.Pass(0.4f);
    // Three pages at most, so a dialog that keeps coming back can't hold the climb here. The
    // answers are gathered anew for each page, and a page without any gets only the Confirm.
    for (int page = 0; page < 3 && climber.Shown(kEventDialog); ++page) {
        std::vector<const Object*> answers;
        for (const char* kind : {"Choice", "Branch"})
            for (int number = 1; number <= 4; ++number)
                if (const Object* answer = climber.Shown(Format("Panel_RadomEventUI/{0}_{1}", kind, number)))
                    answers.push_back(answer);
        if (!answers.empty()) climber.Choose(answers[climber.Below(int(answers.size()))]);
        climber.Choose("Panel_RadomEventUI/Confirm");
    }
    climber.Choose("Panel_RadomEventUI/Close");
    return true;
}

bool DismissWindow(Climber& climber) {
    if (!FindDismissButton(climber)) return false;
    // A guide may be about to start in the window.
    climber.Pass(0.5f);
    // Searches the table again, because the pause may have changed what is shown. A button that
    // can't be chosen gives way to the next one, and a guide that has started keeps all of them
    // from being tapped.
    for (const char* path : kDismissButtons)
        if (climber.Shown(path) && !ShownSpotlight() && climber.Choose(path)) break;
    return true;
}

// Handles one screen for each call, and returns true so that the next call can deal with the
// screen that follows. On a floor there is nothing left to do.
bool SignIn(Climber& climber) {
    if (IsOnFloor()) return false;
    climber.Pass(0.4f);
    if (climber.Shown("Panel_RegisterOrLogin")) {
        if (!climber.Tap("Panel_RegisterOrLogin/Button_InstantGame")) return true;
        // A living role can lead straight back to its floor. RequireWhatWasSaved insists on being
        // there if a note exists, so the floor gets time to appear first.
        climber.WaitFor(IsOnFloor, 1);
        // Without a note there was nothing to compare, so this start doesn't count as the Restart
        // deed.
        if (!RequireWhatWasSaved()) return true;
        climber.Note("all that was saved is back");
        climber.record.Add(Deed::Restart);
    } else if (climber.Shown("Panel_Name")) {
        // Without the input field chosen, nothing is typed and the next call tries again.
        if (!climber.Choose("Panel_Name/InputField_Name")) return true;
        climber.Type("阿灯");
        climber.Choose("Panel_Name/Button_OK");
    } else if (climber.Shown("Panel_RoleCreationProfession")) {
        ChooseProfession(climber);
    } else if (climber.Shown("Panel_RoleCreationAvatar")) {
        // On a 0 the male look is chosen. Otherwise the selection stays as the screen shows it.
        if (climber.Below(2) == 0) climber.Choose("Panel_RoleCreationAvatar/Toggle_Male");
        climber.Choose("Panel_RoleCreationAvatar/Button_OK");
    } else if (climber.Shown("Panel_RoleManagement")) {
        ChooseRole(climber);
    }
    return true;
}

} // namespace game::climb
