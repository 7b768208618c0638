#pragma once

#include "game/core/screens/Callback.h"
#include "game/core/screens/HeadPictures.h"
#include "game/records/Bags.h"
#include "game/records/Battle.h"
#include "game/records/Haters.h"

#include <glm/vec3.hpp>

#include <deque>

// Owns every panel of the game. The first use creates them all, and from then on they are only shown and hidden:
//
//     UIManager::Inst().ShowTipPanel(true, Localization::TEXT_SERVERSTOPPED());
//     UIManager::Inst().expPanel->SetValue(10, 250);
//
// Each show operation takes true to show and false to hide; its other arguments matter only when it shows, except those
// of the bag and of the diamond and coin store.
// A panel finds its widgets in OnCreated. It may not use the UIManager there, nor in its first OnShown:
// the others are still being made.

namespace engine {
class CanvasGroup;
class Component;
class Object;
} // namespace engine

namespace game {

#define PANEL(Class, field, path) class Class;
#include "game/core/screens/Panels.inc"

class LeadDialogPanel;
class UIBuffIconsPanel;
class UIHoloGraphicDialogPanel;
class UIHoloGraphicInfoPanel;
class UIHurtText;

/// What the bag is opened for.
enum class PanelType : int { PT_BAG, PT_WEAPON, PT_PURIFY, PT_STRENGTHEN, PT_REFINE, PT_STORAGE };
ENUM_NAMES(PanelType, PT_BAG, PT_WEAPON, PT_PURIFY, PT_STRENGTHEN, PT_REFINE, PT_STORAGE)

/// Last words with or without a bounty.
enum class DeadMessageAndFeeType : int { T_DEADMESSAGEANDFEE, T_DEADMESSAGE };
ENUM_NAMES(DeadMessageAndFeeType, T_DEADMESSAGEANDFEE, T_DEADMESSAGE)

/// A pointer to each panel.
struct Panels {
#define PANEL(Class, field, path) Class* field = nullptr;
#include "game/core/screens/Panels.inc"
};

class UIManager : public Panels, public HeadPictures {
public:
    static UIManager& Inst();
    /// False while the panels are being created.
    static bool initialized;

    /// The parent of all panels.
    Ref<Object> UIRoot;
    /// Disables the input of the whole interface.
    CanvasGroup* canvasGroup = nullptr;

    /// Returns the number of open windows that pause hunger. It counts calls of the show operations, not visibility: a
    /// window that is shown twice has to be hidden twice.

    int UIOpenCnt() const { return uiOpenCnt_; }
    void SetUIOpenCnt(int count);
    void ChangeUIOpenCnt(bool isShow);

    /// Hides the exploration screen and every window that has a show operation, except the activity window.

    void HideAllUIPanels();
    /// Closes every window of the game that can be open on a floor, and hides a running story. An open settlement's
    /// rewards are credited. An item that waits for room goes on waiting, until AskAboutWaitingItem. A tip stays for
    /// its time, and so do the screens of the purchase and ad services, which close with their answer.
    void CloseWindows();
    /// Shows the exploration screen without its map, and hides the tip and the windows that HideAllUIPanels hides. Then
    /// opens the revive dialog if the player's HP is 0.
    void Show();
    /// Passing false hides the exploration screen's panels for a window that covers them; true shows them again.
    void UIBagPanelShow(bool show);

    // Questions, messages, tips. The labels are "√" and "×"; a question stays until a callback hides it.

    void ShowDialogYesNoPanel(bool isShow, std::string question = "", Callback yesCallback = {},
                              Callback noCallback = {}, std::string yesButtonText = "√",
                              std::string noButtonText = "×");
    void RestoreDialogYesNoPanel();
    /// Without a callback the button hides the box.
    void ShowDialogOKPanel(bool isShow, std::string info = "", Callback okCallback = {},
                           std::string okButtonText = "√");
    void RestoreDialogOKPanel();
    bool IsDialogOKShown() const;
    void ShowTipPanel(bool isShow, std::string tip = "");
    /// Show it before a blocking request and hide it afterwards.
    void ShowBusyPanel(bool isShow);
    void ShowLoadingPanel(bool isShow, bool showReconnectButton = false);

    // The exploration screen.

    void ShowJoystick(bool isShow);
    /// Does nothing.
    void ControTouchImg(bool) {}
    void ShowKeysPanel(bool isShow);
    void ShowMapPanel(bool isShow);
    void ShowBarrageTextPanelUI(bool isShow);
    void ShowBarrageTextPanel(bool isShow) { ShowBarrageTextPanelUI(isShow); }
    void ShowPlayerBattleStatusPanel(bool isShow, bool isInBattle = false);
    void ShowExpPanel(bool isShow);
    void ShowPositionInfoPanel(bool isShow);
    void ShowLevelUpPanel(bool isShow);
    void ShowFloorSelectPanel(bool isShow);
    void ShowTipWithTextAndImagePanel(bool isShow, int ID = 0);
    void ShowStoryMessagePanel(bool isShow);
    void ShowStoryDialogPanel(bool isShow);

    // Start-up, account and settings.

    void ShowRegisterOrLoginPanel(bool isShow);
    void ShowReconnectPanel(bool isShow);
    void ShowFeedbackPanel(bool isShow);
    void ShowAboutPanel(bool isShow);
    void ShowCheckUpdatePanel(bool isShow, std::string newVersion = "", std::string url = "");
    void ShowOutterBulletinPanel(bool isShow, std::string content = "");

    // Items.

    /// With `pickItem` the bag opens only to make room for `data`, which comes from `box`.
    void ShowBagPanel(bool isShow, PanelType panelType = PanelType::PT_BAG, bool pickItem = false,
                      ItemPointer data = nullptr, Object* box = nullptr);
    void ShowRightTabPanel(bool isShow);
    void ShowDialogStrengthenRefinePanel(bool isShow);
    void ShowItemInfoPanel(bool isShow, ItemPointer data = nullptr, bool autoDisappear = true, bool IsMine = true);
    void ShowItemRewardPanel(bool isShow, ItemPointer data = nullptr);
    void ShowChipSelectPanel(bool isShow);
    void ShowChipInBagPanel(bool isShow);

    // Battle and death.

    void ShowBattleSettlementPanel(bool isShow, int exp = 0, int coin = 0, ItemPointer data = nullptr,
                                   int haterCoin = 0);
    void ShowDialogRevivePanel(bool isShow, Callback reviveCallback = {}, Callback haterCallback = {},
                               Callback haterWithTaskCallback = {});
    void ShowDeadMessageAndFeePanel(bool isShow, DeadMessageAndFeeType type = DeadMessageAndFeeType::T_DEADMESSAGE);
    void ShowDialogHaterPanel(bool isShow, std::string info = "", Callback okCallback = {},
                              std::string okButtonText = "√");

    // Progress and stores.

    void ShowIllustrationPanel(bool isShow);
    void ShowTalent2Panel(bool isShow);
    void ShowActivityUI(bool isShow);
    void ShowMedicineAndEquipmentStorePanel(bool isShow);
    void ShowGamblePanel(bool isShow);
    void ShowDiamondAndCoinStorePanel(bool isShow, bool showOtherUIsAfterHide = true);

    // Elements that are created on demand.

    /// Converts a world point to the interface's world space.
    glm::vec3 ConvertPos(const glm::vec3& pos) const;
    /// Converts a screen point to the interface's world space, and projects the result with the main camera. Despite
    /// its name it returns a screen point, and is not the inverse of ConvertPos.
    glm::vec3 ConvertPosToWorld(const glm::vec3& pos) const;

    /// Shows a tip that removes itself. `posY` is relative to the middle of the screen.
    void ShowFloatTip(std::string tip, float posY);
    /// Shows such a tip below the previous one. Each calls DestoryOneFloatTip when it ends.
    void PopFloatTip(std::string tip);
    void DestoryOneFloatTip() { --floatTipPanelNum_; }

    /// Shows the HP that a character lost (a negative number) or regained, over its position. `hh` has no effect.
    void PopHurtText(const glm::vec3& pos, int hurt, BattleRoleType roleType, HurtType type = HurtType::HT_NORMAL,
                     Element element = Element::E_NONE, HurtText_ValueType hv = HurtText_ValueType::HV_NORMAL,
                     HurtText_HurtType hh = HurtText_HurtType::HH_NORMAL);
    /// Returns a finished number to the pool.
    void addPoolText(UIHurtText& number) { hurtTexts_.push_back(&number); }
    /// Shows a number that rises over a world point.
    void PopHealText(const glm::vec3& pos, int hurt, HurtText_HurtType type = HurtText_HurtType::HH_NORMAL);

    /// The caller owns these panels, and moves and destroys them.
    UIBuffIconsPanel* GenerateBuffIconsPanel(const glm::vec3& pos);
    UIHoloGraphicDialogPanel* GenerateHolographicDialogPanel(const glm::vec3& pos, std::string text);
    UIHoloGraphicInfoPanel* GenerateHolographicInfoPanel(const glm::vec3& pos, std::string name, std::string status,
                                                         std::string desc);
    /// Shows the guide's single speech bubble, which follows the point until it is hidden.
    LeadDialogPanel* GenerateLeadDialogPanel(const glm::vec3& pos, std::string text);
    void HideLeadDialogPanel();

    /// Opens the revive dialog if the player's HP is 0.
    void CheckDieStatus();

    // The guides outside of battle. These forward to ExploreGuide.

    /// The stage that was loaded last.
    int CurrentGuideID = -1;
    void LoadExploreNewGuide(int stageID);
    void JudgeBattleNewGuideProgress();

private:
    UIManager();
    void* MakePanel(std::string_view className, std::string_view path);
    void MakePanels();
    void LayoutAdjustment();
    /// Shows or hides a window that pauses hunger, and counts it.
    void ShowCounted(const Component* panel, bool isShow);
    void HideWindows();

    int uiOpenCnt_ = 0;
    std::deque<UIHurtText*> hurtTexts_;
    LeadDialogPanel* leadDialogPanel_ = nullptr;
    int floatTipPanelNum_ = 0;
    float lastY_ = 0;
};

} // namespace game
