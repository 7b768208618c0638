/*
 * Lists system messages with their rewards and removes each one once it is claimed. The list gives
 * every pooled row a message and its index. After a successful claim the row saves the game and
 * raises DelIndex, on which the list erases that message and reloads its rows.
 */
#include "game/social/screens/SystemNotificationUI.h"

#include "game/core/resources/ResManager.h"
#include "game/core/scene/GlobalInstance.h"
#include "game/core/screens/UIManager.h"
#include "game/items/ItemFactory.h"

namespace game {

REGISTER_COMPONENTS(SystemMessageCount, SystemMessageScroRect, SystemNotificationUI)

// Rows

void SystemMessageCount::OnCreated() {
    GetButton->clicked.Add(*this, [this] { OnGetButtonClick(); });
}

void SystemMessageCount::LoadData(const SysRewardMsg& message, int index) {
    data = message;
    CurrentIndex = index;
    IntroText->text = message.Message;
    const std::vector<SystemRewardItem>& rewards = message.Info->List;
    for (std::size_t i = 0; i < ItemList.size(); ++i) {
        ItemList[i]->Owner()->SetActive(i < rewards.size());
        if (i < rewards.size()) ShowReward(*ItemList[i], rewards[i]);
    }
}

void SystemMessageCount::ShowReward(UIBagGrid& cell, const SystemRewardItem& reward) const {
    if (const auto currency = CurrencyOf(reward)) {
        // Cells are reused, so an item from an earlier message must be cleared; a currency has no
        // item data.
        cell.SetData(nullptr);
        cell.SetImage(currency == CurrencyType::CT_COIN ? Coin : currency == CurrencyType::CT_DIAMOND ? RMBCoin : Soul);
    } else {
        cell.SetData(GenerateBagItemDataWithID(reward.ID));
        const SpritePointer signSprite = ResManager::GetSignSprite(reward.ID);
        // A sign sprite replaces the item's picture. With neither sprite nor item data, the null
        // sprite is set on purpose, so that no earlier picture remains.
        if (signSprite || !cell.Data()) cell.SetImage(signSprite);
    }
    cell.SetNumText(ToText(reward.Num));
}

void SystemMessageCount::OnGetButtonClick() {
    if (!ClaimMail(data)) return;
    GlobalInstance::Instance()->Save();
    // Comes last, because the handler reloads the rows and may replace this row's own data and
    // CurrentIndex.
    DelIndex.Raise(CurrentIndex);
}

// The list

void SystemMessageScroRect::InitAllData(std::vector<SysRewardMsg> messages) {
    dataList = std::move(messages);
    emptyHint->SetActive(dataList.empty());
    Fill(int(dataList.size()));
}

void SystemMessageScroRect::InitRow(Object& row) {
    row.Get<SystemMessageCount>()->DelIndex.Add(*this, [this](int index) { DelOneMessage(index); });
}

void SystemMessageScroRect::LoadRow(Object& row, int index) {
    row.Get<SystemMessageCount>()->LoadData(dataList[index], index);
}

void SystemMessageScroRect::DelOneMessage(int index) {
    dataList.erase(dataList.begin() + index);
    emptyHint->SetActive(dataList.empty());
    // Later messages have moved up by one, so the rows need new indices: after message 2 is
    // erased, the former 3 is 2. Reload also keeps the scroll position, which Fill would reset.
    Reload(int(dataList.size()));
}

// The window

void SystemNotificationUI::OnCreated() {
    CloseBtn->clicked.Add(*this, [this] { Show(false); });
}

void SystemNotificationUI::Show(bool isShow) {
    SystemMessagePanel->SetActive(isShow);
    UIManager::Inst().ChangeUIOpenCnt(isShow);
    if (!isShow) systemMessageScroRect->InitView();
}

} // namespace game
