#pragma once

#include "game/core/ui/UIManager.h"
#include "game/exploration/CharacterControl.h"
#include "game/records/Battle.h"
#include "game/records/Notifications.h"
#include "game/records/Rankings.h"

#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"

#include <source_location>

// The windows that are not built yet, and what others already call in them. Their roots show nothing and
// catch no taps; their operations do nothing, and the log says so once for each.
//
// Whoever builds a window takes its class out of here, and includes its header where the compiler then
// misses it: in UIManager.cpp, and wherever else it is called.

namespace game {

class DoorAgent;

/// Says in the log which operation there is to build.
void Later(std::source_location operation = std::source_location::current());

#define LATER_WINDOW(Class)                                                                                            \
    class Class final : public Component {                                                                             \
    public:                                                                                                            \
        FIELDS(Class)                                                                                                  \
    };

// Battle and death.

/// What there is to know about somebody whom the player presses.
class UIDetail final : public Component {
public:
    void LoadElementDetail(const ElementCounter&) { Later(); }
    void InitElementDetail() { Later(); }
    void LoadBuffDetail(const std::vector<BuffInfoName>&) { Later(); }
    void LoadBuffDetail(const std::vector<BuffInfoName>&, const ElementCounter&) { Later(); }

    FIELDS(UIDetail)
};

/// The buffs of one side of the battle.
class UIBuffIconsPanel final : public Component {
public:
    std::vector<BuffInfoName> CurrentBuffInfoList;

    FIELDS(UIBuffIconsPanel)
};

class UIBattle final : public Component {
public:
    Ref<UIBuffIconsPanel> PlayerBuff, MonsterBuff;

    FIELDS(UIBattle, PlayerBuff, MonsterBuff)
};

LATER_WINDOW(UIChipSelectPanel)
LATER_WINDOW(UIChipInBagPanel)

class UIBattleSettlementPanel final : public Component {
public:
    void SetData(ItemPointer) { Later(); }
    void SetExp(int) { Later(); }
    void SetCoin(int) { Later(); }
    void SetHaterCoin(int) { Later(); }

    FIELDS(UIBattleSettlementPanel)
};

class UIDialogRevivePanel final : public Component {
public:
    void SetReviveCallback(Callback) { Later(); }
    void SetHaterCallback(Callback) { Later(); }
    void SetHaterWithTaskCallback(Callback) { Later(); }

    FIELDS(UIDialogRevivePanel)
};

// Items.

class UIBagPanel final : public Component {
public:
    PanelType bagType = PanelType::PT_BAG;
    void SetPickItem(bool) { Later(); }
    void SetPickedData(ItemPointer) { Later(); }
    void SetBox(Object*) { Later(); }
    Ref<Object> purifyAltar;
    void UpdatePlayerInfo() { Later(); }

    FIELDS(UIBagPanel)
};

class UIRightTabPanel final : public Component {
public:
    void EnablePutInButton(bool) { Later(); }
    void EnableWeaponButton(bool) { Later(); }
    void ShowUseButton(bool) { Later(); }
    void ShowPackUpButton(bool) { Later(); }
    void UpdateCoin() { Later(); }
    void SetPanelType(PanelType, bool) { Later(); }

    FIELDS(UIRightTabPanel)
};

class UIItemRewardPanel final : public Component {
public:
    void SetData(ItemPointer) { Later(); }

    FIELDS(UIItemRewardPanel)
};

/// What a role keeps when it returns to the hall.
class BackUI final : public Component {
public:
    void LoadData(int) { Later(); }

    FIELDS(BackUI)
};

LATER_WINDOW(UIDialogStrengthenRefinePanel)

// Dead roles of other players, progress, mail.

class UIBarrageTextPanel final : public Component {
public:
    void SetDeadMessageInfos(const std::vector<DeadMessageInfo>&) { Later(); }
    void ShowBarrages(bool) { Later(); }

    FIELDS(UIBarrageTextPanel)
};

class UIDialogHaterPanel final : public Component {
public:
    void SetInfo(std::string) { Later(); }
    void SetOKCallback(Callback) { Later(); }
    void SetOKButtonText(std::string) { Later(); }

    FIELDS(UIDialogHaterPanel)
};

class UIDeadMessageAndFeePanel final : public Component {
public:
    void SetType(DeadMessageAndFeeType) { Later(); }

    FIELDS(UIDeadMessageAndFeePanel)
};

class UIQuickTaskPanel final : public Component {
public:
    void ShowQuickTaskPanel() { Later(); }
    void HideQuickTaskPanel() { Later(); }

    FIELDS(UIQuickTaskPanel)
};

class UITalent2Panel final : public Component {
public:
    void Init() { Later(); }
    void UpdateRedPoints() { Later(); }

    FIELDS(UITalent2Panel)
};

class UIIntegrated final : public Component {
public:
    void LoadAchievementData() { Later(); }
    void OpenIntegrated() { Later(); }
    void UpdataData() { Later(); }
    void DetectionIsHasFinsihAchievement() { Later(); }
    /// Pays the achievement that is shown, more if it was shared.
    void FinishAchievement(bool) { Later(); }
    void HideSharePanel() { Later(); }

    FIELDS(UIIntegrated)
};

struct TaskScrollRect {
    static void InitAllData() { Later(); }
};

/// A reward that came by system mail.
struct SysRewardMsg {
    int MessageID = 0;
    std::string Message;
    std::shared_ptr<SysRewardNotificationInfo> Info;
};

class SystemNotificationUI final : public Component {
public:
    void LoadData(const std::vector<SysRewardMsg>&) { Later(); }
    void Show(bool) { Later(); }

    FIELDS(SystemNotificationUI)
};

LATER_WINDOW(UIIllustrationPanel)

class HaterTaskUI final : public Component {
public:
    void OpenHaterTaskPanel() { Later(); }

    FIELDS(HaterTaskUI)
};

class ExhibitionRoleInfo final : public Component {
public:
    void InitWithData(const TopPlayerDataItem&) { Later(); }

    FIELDS(ExhibitionRoleInfo)
};

class UIExhibitionRole final : public Component {
public:
    ExhibitionRoleInfo exhibitionRoleInfo;

    FIELDS(UIExhibitionRole)
};

// Stores.

class UIDiamondAndCoinStorePanel final : public Component {
public:
    bool ShowOtherUIsAfterHide = true;

    FIELDS(UIDiamondAndCoinStorePanel)
};

class ActivityUI final : public Component {
public:
    /// The window itself.
    Ref<Object> ActivityPanelUI;
    void LoadSignData() { Later(); }

    FIELDS(ActivityUI, ActivityPanelUI)
};

struct LuckyWheelControl {
    static void GetLuckyWheelData() { Later(); }
};

LATER_WINDOW(UIMedicineAndEquipmentStorePanel)
LATER_WINDOW(UIGamblePanel)

class Panel_LuckyWheel final : public Component {
public:
    void Show() { Later(); }

    FIELDS(Panel_LuckyWheel)
};

// Story, guide, events and small games.

class UITipWithTextAndImagePanel final : public Component {
public:
    void InitWithID(int) { Later(); }

    FIELDS(UITipWithTextAndImagePanel)
};

LATER_WINDOW(UIStoryMessagePanel)
LATER_WINDOW(UIStoryDialogPanel)
LATER_WINDOW(UIRadomEvent)

class NewGuideuUI final : public Component {
public:
    /// Shuts all input of the interface off, and gives it back.
    void ControlCanvasRayCast(bool takesInput) { UIManager::Inst().canvasGroup->takesInput = takesInput; }

    FIELDS(NewGuideuUI)
};

struct UIDialogManager {
    /// The joystick and the keys are hidden while the story is told.
    static void StartDialogWhenExploring(int) { Later(); }
};

LATER_WINDOW(UISmallGame)

class JigsawPanelUI final : public Component {
public:
    void ShowJigsawPanel(DoorAgent&) { Later(); }

    FIELDS(JigsawPanelUI)
};

// Things on a floor that don't do anything yet. Floors place them and saves remember them.

struct HoloGraphicTrigger final : Component {
    int ID = 0;
    int subType = 0;

    FIELDS(HoloGraphicTrigger, ID, subType)
};

struct LeadBuildingBox final : Component {
    int ID = 0;

    FIELDS(LeadBuildingBox, ID)
};

struct RadomEventBox final : Component {
    int ID = 0;
    bool IsRead = false;
    int RadomEventID = 0;

    FIELDS(RadomEventBox, ID, IsRead, RadomEventID)
};

/// The statue of a strong player.
struct ExhibitionRoleBehavior final : Component {
    TopPlayerDataItem Data;

    FIELDS(ExhibitionRoleBehavior)
};

/// One of the two who fight on the stage.
class CharacterBattleControl : public Component {
public:
    CharacterType characterType = CharacterType::None;

    FIELDS(CharacterBattleControl)
};

class MonsterBattleControl final : public CharacterBattleControl {
public:
    ElementCounter elementCounter;

    FIELDS(MonsterBattleControl)
};

/// The stage on which battles are fought. Until there are any, whoever comes to it is led back.
class BattleControl final : public Component {
public:
    /// Where the camera stands in a battle.
    Ref<Object> battleCameraPos;
    /// Lets players see the opponent's buffs before the guide has come to that.
    bool IsCanShowDetail = false;

    FIELDS(BattleControl, battleCameraPos)

    void Init(unsigned) { Later(); }
    void InitCharacters(CharacterControl&) { Later(); }

    void OnShown() override { StartRoutine(LeadBack()); }

private:
    Routine LeadBack();
};

/// The buttons of the battle, the keys to press and the opponent's HP.
inline void ShowBattleScreen(bool) {
    Later();
}

/// Haters, tombstones and last words of the saved game, on the floor that was just built.
inline void CreateHaterRelatedStuffs() {
    Later();
}

// Developer tools.

LATER_WINDOW(UITestPanel)
LATER_WINDOW(UIConsolePanel)

#undef LATER_WINDOW

} // namespace game
