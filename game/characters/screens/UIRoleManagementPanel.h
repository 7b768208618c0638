#pragma once

#include "game/characters/screens/RegisterAvatorControl.h"
#include "game/characters/screens/RoleCreateOrChoice.h"
#include "game/items/Prices.h"
#include "game/net/Message.h"

// The role screen: five slots, the chosen role as a figure with its numbers, and what can be done with it.
// A living role enters the game, a dead one can be bought back.

namespace game {

/// Why the screen is open. After the login the role resumes on its saved floor; otherwise the floor is built anew.
enum class RoleManagementStatus : int { RMS_STARTGAME, RMS_DIE, RMS_ROLEMANAGEMENT, RMS_BACK };

enum class OKButtonText : int { OBT_ENTERGAME, OBT_REDEEM };

class UIRoleManagementPanel final : public Component {
public:
    static constexpr int kNone = -1;

    RoleManagementStatus Status = RoleManagementStatus::RMS_STARTGAME;

    /// Empties a slot. The server learns of it when a role enters the game.
    void RemoveRole(int Index);

    void OnCreated() override;
    void OnShown() override;

    FIELDS(UIRoleManagementPanel, OKButton, OKBText, deleteButton, AvatorImage, PowerTextImage, parentTrans,
           NoRoleTipText, createHint, noSlotHint, RoleCreateOrChoiceToggleGroup, roleCreateOrChoice,
           registerAvatorControl)

private:
    void MakeSlots();
    void Init();
    void ShowSlots();
    void ChooseFirstLiving();

    void Select(int RoleIndex);
    void ShowOrHideSimilarBehaviorThing(bool value);
    void UpdateInfoPanel(int RoleIndex);
    void UpdatePlayerInfo();
    void SetOKBT(OKButtonText text);
    /// If the chosen role is dead, asks the server again, since others can free it while the screen is open. Returns
    /// true if any role has come back. Then a message says so, and the chosen one is neither bought back nor deleted.
    bool LearnsOfFreedRoles();

    void OnNewButtonClick(int Index);
    void OnDeleteButtonClick();
    void DeleteRole();
    void OnOKButtonClick();
    void AskToRedeem();
    void RedeemRole(Price price);
    void EnterGame();

    Ref<Button> OKButton, deleteButton;
    Ref<Text> OKBText;
    /// The preview picture, and the ornament of the battle power.
    Ref<Object> AvatorImage, PowerTextImage;
    Ref<Object> parentTrans, NoRoleTipText;
    /// The words of NoRoleTipText while a slot is free, and when all are taken by dead roles.
    Ref<Object> createHint, noSlotHint;
    Ref<ToggleGroup> RoleCreateOrChoiceToggleGroup;
    /// The prototype of the slots.
    Ref<RoleCreateOrChoice> roleCreateOrChoice;
    Ref<RegisterAvatorControl> registerAvatorControl;

    std::vector<Ref<RoleCreateOrChoice>> roleCreateOrChoiceList;
    int CurrentChooseRoleIdx = kNone;
    OKButtonText okBT = OKButtonText::OBT_ENTERGAME;
};

} // namespace game
