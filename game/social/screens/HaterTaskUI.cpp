/*
 * Fetches the two lists of bounties and lets the player accept one. A tab that is switched on
 * raises changedPanelType; HaterTaskUI then shows the matching page and calls InitAllData, which
 * runs the derived list's Request and fills the pooled rows from CurrentRankList. A click on a row
 * goes the other way: it accepts the bounty by its ID and has the list of offers fetched again.
 */
#include "game/social/screens/HaterTaskUI.h"

#include "game/characters/screens/Professions.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/net/StatAndAnalysisMgr.h"
#include "game/social/Bounties.h"
#include "game/social/PlayerText.h"

namespace game {

REGISTER_COMPONENTS(HaterRewardContent, HaterRewardScroRect, GetHaterTaskScroRect, HaterTaskControl, HaterTaskUI)

// Rows

void HaterRewardContent::OnCreated() {
    if (CommitBtn) CommitBtn->clicked.Add(*this, [this] { OnClick(); });
}

void HaterRewardContent::LoadData(const HaterTaskInfo& task) {
    const HaterRoleData& role = task.RoleInfo.RoleData;
    headImage->sprite = HeadOf(role.profession);
    // A profession without a picture switches the image off instead of leaving the head of the
    // row's previous bounty.
    headImage->SetEnabled(headImage->sprite != nullptr);
    NameText->text = ToPlainLine(task.PublisherName, kLongestName);
    LevelText->text = Format("Lv.{0}", role.curLevel);
    FloorText->text = Format("层数:{0}", role.curFloor);
    AwardText->text = ToText(task.Fee);
    // The click handler is bound once per row, but rows are reused. It reads this ID at the time
    // of the click, so each load must update it.
    CurrentHaterTaskID = task.ID;
}

void HaterRewardContent::OnClick() {
    const ReplyStatus reply = AcceptBounty(CurrentHaterTaskID);
    // A refusal is an answer about this bounty, so it goes on to the tip and the reload below.
    // Other failures only show their message and leave the list alone.
    if (!reply && reply.Outcome() != ReplyOutcome::Refused) return reply.ShowFailure(Localization::TEXT_CHECKNETWORK());
    UIManager::Inst().ShowFloatTip(reply ? "领取成功" : "领取失败，将为您刷新任务列表", 0);
    UIManager::Inst().haterTaskUI->haterRewardScroRect->InitAllData();
}

// Lists

void BountyList::InitAllData() {
    const bool isCurrent = Request();
    // The hint needs a successful request. After a failure an empty list doesn't prove that there
    // are no bounties, so the hint stays hidden.
    emptyHint->SetActive(isCurrent && CurrentRankList.empty());
    Fill(int(CurrentRankList.size()));
}

void BountyList::LoadRow(Object& row, int index) {
    row.Get<HaterRewardContent>()->LoadData(*CurrentRankList[index]);
}

bool HaterRewardScroRect::Request() {
    const auto reply = FetchOpenBounties();
    if (!reply) {
        reply.ShowFailure(Localization::TEXT_CHECKNETWORK());
        return false;
    }
    CurrentRankList = reply->List;
    notAllowedGetHaterReward = reply->HasTask;
    return true;
}

void HaterRewardScroRect::LoadRow(Object& row, int index) {
    BountyList::LoadRow(row, index);
    // Set at every load, because rows are reused. Request stores the flag before Fill loads the
    // rows, so they see the value that came with their list.
    row.Get<HaterRewardContent>()->CommitBtn->interactable = !notAllowedGetHaterReward;
}

bool GetHaterTaskScroRect::Request() {
    const auto reply = FetchAcceptedBounties();
    if (!reply) {
        reply.ShowFailure(Localization::TEXT_CHECKNETWORK());
        return false;
    }
    CurrentRankList = reply->List;
    return true;
}

// The window

void HaterTaskControl::OnCreated() {
    GetHaterTaskTog->changed.Add(*this,
                                 [this](bool isOn) { OnTogValueChanged(isOn, HaterTaskPanelType::GetHaterTask); });
    HadHaterTaskTog->changed.Add(*this,
                                 [this](bool isOn) { OnTogValueChanged(isOn, HaterTaskPanelType::HadHaterTask); });
}

void HaterTaskControl::OnTogValueChanged(bool isOn, HaterTaskPanelType type) {
    // A tab that is switched off reports a change too. Passing that on would load the page that
    // the player is leaving.
    if (isOn) changedPanelType.Raise(type);
}

void HaterTaskUI::OnCreated() {
    if (OpenTaskPanel) OpenTaskPanel->clicked.Add(*this, [this] { OpenHaterTaskPanel(); });
    CloseBtn->clicked.Add(*this, [this] { Close(); });
    haterTaskControl->changedPanelType.Add(*this, [this](HaterTaskPanelType type) { ChangedPanelType(type); });
}

void HaterTaskUI::OpenHaterTaskPanel() {
    if (HaterTaskPanel->ActiveInHierarchy()) return;
    HaterTaskPanel->SetActive(true);
    ChangedPanelType(HaterTaskPanelType::GetHaterTask);
}

void HaterTaskUI::ChangedPanelType(HaterTaskPanelType type) {
    const bool showsOffers = type == HaterTaskPanelType::GetHaterTask;
    GetHaterTask->SetActive(showsOffers);
    HadHaterTask->SetActive(!showsOffers);
    // The page is activated before its list is filled, and only the chosen list is fetched.
    showsOffers ? haterRewardScroRect->InitAllData() : getHaterTaskScroRect->InitAllData();
    StatAndAnalysisMgr::ScreenVisit(showsOffers ? "get_hater_task" : "had_hater_task");
}

void HaterTaskUI::Close() {
    // OpenHaterTaskPanel always loads the offers but doesn't touch the toggles. Switching the
    // first tab on here keeps the marked tab and the page in step at the next opening.
    haterTaskControl->GetHaterTaskTog->Switch(true);
    HaterTaskPanel->SetActive(false);
}

} // namespace game
