#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "game/exploration/RandomEvent.h"
#include "game/exploration/screens/BranchChoice.h"

// The dialog of a random event. It shows the state of a `RandomEvent`, forwards taps to it, and presents the result.
// The dialog always stays active: a clip scales it up from nothing, and back.

namespace game {

class RadomEventBox;

/// The toggle for one choice of a random event.
class SingleChoice final : public Component {
public:
    /// Raised when the toggle is switched on, with the ID of the loaded condition.
    Event<int> choiceResult;

    /// Shows a row of Condition_Condition, switched off.
    void LoadConditionData(int conditionID);

    void OnCreated() override;

    FIELDS(SingleChoice, singleChoiceTog, ConditionContentText)

private:
    Ref<Toggle> singleChoiceTog;
    Ref<Text> ConditionContentText;

    int conditionID_ = 0;
};

class RadomEventPanel final : public Component {
public:
    /// Raised when the dialog closes.
    Event<> hideRadomEventPanel;

    /// Returns false if there is no such event.
    bool LoadData(int eventID, RadomEventBox& source);
    void HidePanel();

    void OnCreated() override;
    void OnFrame(float seconds) override;

    FIELDS(RadomEventPanel, EventNameText, EventContentText, EventImg, NeedImg, NeedGroup, NeedText, ChooseGroupTran,
           BranchChoiceGroupTran, ConfirmBtn, CloseBtn)

private:
    void LoadDataToUI();
    void ShowNeededItem();
    void DisposeBranchChoice(int conditionID);
    void DisposeResult();

    Ref<Text> EventNameText, EventContentText, NeedText;
    Ref<Image> EventImg, NeedImg;
    Ref<Object> NeedGroup, ChooseGroupTran, BranchChoiceGroupTran;
    Ref<Button> ConfirmBtn, CloseBtn;

    std::vector<SingleChoice*> ChooseGroup;
    std::vector<BranchChoice*> BranchChoiceGroup;
    RandomEvent radomEvent;
    Ref<RadomEventBox> TriggerGameObject;
};

/// Opens and closes the dialog, and keeps the joystick away meanwhile.
class UIRadomEvent final : public Component {
public:
    void ShowRadomEventPanel(int eventID, RadomEventBox& source);
    void Close() { radomEventPanel->HidePanel(); }

    void OnCreated() override;

    FIELDS(UIRadomEvent, radomEventPanel, RadomEventAnim, shade)

private:
    void HideRadomEventPanel();
    void Animate(bool isOpening);

    Ref<RadomEventPanel> radomEventPanel;
    Ref<ClipPlayer> RadomEventAnim;
    Ref<Object> shade;
};

} // namespace game
