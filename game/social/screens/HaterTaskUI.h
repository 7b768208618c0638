#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/records/Haters.h"
#include "game/social/screens/RecycledScrollList.h"

// The bounty board: one tab for the bounties on offer, one for those that the player has accepted. A list is fetched
// whenever its tab is chosen. After a failure a tip says so, and the list keeps what it showed before.

namespace game {

/// One bounty.
class HaterRewardContent final : public Component {
public:
    /// Absent in the rows of accepted bounties.
    Ref<Button> CommitBtn;

    void LoadData(const HaterTaskInfo& task);

    void OnCreated() override;

    FIELDS(HaterRewardContent, headImage, NameText, LevelText, FloorText, AwardText, CommitBtn)

private:
    /// Accepts the bounty and refills the open list.
    void OnClick();

    Ref<Image> headImage;
    Ref<Text> NameText, LevelText, FloorText, AwardText;
    int CurrentHaterTaskID = 0;
};

class BountyList : public RecycledScrollList {
public:
    /// Fetches the list and shows it from the top.
    void InitAllData();

    FIELDS_AFTER(RecycledScrollList, BountyList, emptyHint)

protected:
    /// Replaces CurrentRankList, or shows why it can't. Returns whether it succeeded.
    virtual bool Request() = 0;
    void LoadRow(Object& row, int index) override;

    HaterTaskList CurrentRankList;

private:
    Ref<Object> emptyHint;
};

/// The bounties on offer.
class HaterRewardScroRect final : public BountyList {
public:
    FIELDS_AFTER(BountyList, HaterRewardScroRect)

private:
    bool Request() override;
    void LoadRow(Object& row, int index) override;

    /// True while the player holds a bounty, and so can't accept another.
    bool notAllowedGetHaterReward = false;
};

/// The accepted bounties.
class GetHaterTaskScroRect final : public BountyList {
public:
    FIELDS_AFTER(BountyList, GetHaterTaskScroRect)

private:
    bool Request() override;
};

enum class HaterTaskPanelType { GetHaterTask, HadHaterTask };

/// The two tabs.
class HaterTaskControl final : public Component {
public:
    Ref<Toggle> GetHaterTaskTog, HadHaterTaskTog;
    Event<HaterTaskPanelType> changedPanelType;

    /// Raises changedPanelType when a tab is switched on.
    void OnTogValueChanged(bool isOn, HaterTaskPanelType type);

    void OnCreated() override;

    FIELDS(HaterTaskControl, GetHaterTaskTog, HadHaterTaskTog)
};

class HaterTaskUI final : public Component {
public:
    Ref<HaterRewardScroRect> haterRewardScroRect;

    /// Opens the window on the bounties on offer. Does nothing while it is open.
    void OpenHaterTaskPanel();
    void Close();

    void OnCreated() override;

    FIELDS(HaterTaskUI, OpenTaskPanel, CloseBtn, haterRewardScroRect, getHaterTaskScroRect, HaterTaskPanel,
           GetHaterTask, HadHaterTask, haterTaskControl)

private:
    void ChangedPanelType(HaterTaskPanelType type);

    /// Optional: the keys panel has a button that opens the window.
    Ref<Button> OpenTaskPanel;
    Ref<Button> CloseBtn;
    Ref<GetHaterTaskScroRect> getHaterTaskScroRect;
    /// The window, and the pages of its tabs.
    Ref<Object> HaterTaskPanel, GetHaterTask, HadHaterTask;
    Ref<HaterTaskControl> haterTaskControl;
};

} // namespace game
