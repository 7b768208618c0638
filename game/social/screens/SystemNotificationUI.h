#pragma once

#include "engine/ui/Button.h"
#include "game/items/screens/UIBagGrid.h"
#include "game/social/SystemMail.h"
#include "game/social/screens/RecycledScrollList.h"

// The mailbox: a list of the system's messages, each with its rewards and a claim button. A message leaves the list
// when it is claimed.

namespace game {

/// One row.
class SystemMessageCount final : public Component {
public:
    /// Raised with the message's index after it was claimed.
    Event<int> DelIndex;

    /// Shows as many of the rewards as the row has cells. A claim credits all of them.
    void LoadData(const SysRewardMsg& message, int index);

    void OnCreated() override;

    FIELDS(SystemMessageCount, GetButton, IntroText, ItemList, Coin, RMBCoin, Soul)

private:
    void ShowReward(UIBagGrid& cell, const SystemRewardItem& reward) const;
    void OnGetButtonClick();

    Ref<Button> GetButton;
    Ref<Text> IntroText;
    std::vector<Ref<UIBagGrid>> ItemList;
    /// The icons of coins, diamonds and hater coins.
    std::shared_ptr<const Sprite> Coin, RMBCoin, Soul;

    SysRewardMsg data;
    int CurrentIndex = 0;
};

class SystemMessageScroRect final : public RecycledScrollList {
public:
    void InitAllData(std::vector<SysRewardMsg> messages);

    FIELDS_AFTER(RecycledScrollList, SystemMessageScroRect, emptyHint)

private:
    void InitRow(Object& row) override;
    void LoadRow(Object& row, int index) override;
    void DelOneMessage(int index);

    Ref<Object> emptyHint;

    std::vector<SysRewardMsg> dataList;
};

class SystemNotificationUI final : public Component {
public:
    /// Replaces the messages without showing the window.
    void LoadData(std::vector<SysRewardMsg> messages) { systemMessageScroRect->InitAllData(std::move(messages)); }
    void Show(bool isShow);

    void OnCreated() override;

    FIELDS(SystemNotificationUI, systemMessageScroRect, SystemMessagePanel, CloseBtn)

private:
    Ref<SystemMessageScroRect> systemMessageScroRect;
    Ref<Object> SystemMessagePanel;
    Ref<Button> CloseBtn;
};

} // namespace game
