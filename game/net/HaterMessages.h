#pragma once

#include "game/net/Message.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Haters.h"
#include "game/records/Notifications.h"

// Dead roles of other players: publishing them, meeting them, hunting them for a bounty. On the server
// each is a "hater task". `CurScene`, `CurFloor` and `MapIdx` say where on which map.

namespace game {

/// Sent when a floor is entered, and by the role screen, which uses only the notifications.
struct GetHatersAndNotificationsReqMessage : RequestMessage<MsgType::MT_GET_HATERS_AND_NOTIFICATIONS_REQ> {
    int UserID = 0;
    int RoleIdx = 0;
    std::string CurScene = Scene_Main;
    int CurFloor = 1;
    int MapIdx = 0;

    FIELDS_AFTER(BaseReqMessage, GetHatersAndNotificationsReqMessage, UserID, RoleIdx, CurScene, CurFloor, MapIdx)
};

struct GetHatersAndNotificationsResMessage : ReplyMessage<MsgType::MT_GET_HATERS_AND_NOTIFICATIONS_RES> {
    HaterTaskList NonRewardHater;
    HaterTaskList NonRewardSelfHater;
    HaterTaskList RewardSelfHater;
    std::vector<TombstoneInfo> Tombstone;
    std::vector<DeadMessageInfo> DeadMessage;
    std::vector<NotificationData> Notification;

    FIELDS_AFTER(BaseResMessage, GetHatersAndNotificationsResMessage, NonRewardHater, NonRewardSelfHater,
                 RewardSelfHater, Tombstone, DeadMessage, Notification)
};

// Publishing. `RoleInfo` is the JSON of a `HaterRoleInfo`, `Message` the last words.

struct AddHaterTaskReqMessage : RequestMessage<MsgType::MT_ADD_HATER_TASK_REQ> {
    int UserID = 0;
    int CurrentRoleIdx = 0;
    std::string RoleInfo;
    std::string Name;
    bool IsFake = false;
    std::string Message;

    FIELDS_AFTER(BaseReqMessage, AddHaterTaskReqMessage, UserID, CurrentRoleIdx, RoleInfo, Name, IsFake, Message)
};

/// With a bounty of `Fee` coins.
struct AddRewardHaterTaskReqMessage : RequestMessage<MsgType::MT_ADD_REWARD_HATER_TASK_REQ> {
    int UserID = 0;
    int CurrentRoleIdx = 0;
    std::string RoleInfo;
    std::string Name;
    int Fee = 0;
    bool IsFake = false;
    std::string Message;

    FIELDS_AFTER(BaseReqMessage, AddRewardHaterTaskReqMessage, UserID, CurrentRoleIdx, RoleInfo, Name, Fee, IsFake,
                 Message)
};

/// Withdraws the haters of a role slot.
struct RemoveHaterTaskReqMessage : RequestMessage<MsgType::MT_REMOVE_HATER_TASK_REQ> {
    int UserID = 0;
    int CurrentRoleIdx = 0;

    FIELDS_AFTER(BaseReqMessage, RemoveHaterTaskReqMessage, UserID, CurrentRoleIdx)
};

// Bounties: listing them, accepting one, and fetching the accepted ones.

/// Asks for the next `Num` bounties above or below `LastValue`, by fee or by time of publishing.
struct GetHaterTaskListReqMessage : RequestMessage<MsgType::MT_GET_HATER_TASK_LIST_REQ> {
    int UserID = 0;
    std::string CurScene = Scene_Main;
    int CurFloor = 0;
    bool OrderByFee = true;
    int LastValue = 0;
    int Num = 10;
    bool Up = true;
    bool CheckUserTaskStatus = true;
    bool UseRandomMap = true;

    FIELDS_AFTER(BaseReqMessage, GetHaterTaskListReqMessage, UserID, CurScene, CurFloor, OrderByFee, LastValue, Num, Up,
                 CheckUserTaskStatus, UseRandomMap)
};

struct GetHaterTaskListResMessage : ReplyMessage<MsgType::MT_GET_HATER_TASK_LIST_RES> {
    bool HasTask = false;
    HaterTaskList List;

    FIELDS_AFTER(BaseResMessage, GetHaterTaskListResMessage, HasTask, List)
};

struct AcceptRewardHaterTaskReqMessage : RequestMessage<MsgType::MT_ACCEPT_REWARD_HATER_TASK_REQ> {
    int UserID = 0;
    int TaskID = 0;

    FIELDS_AFTER(BaseReqMessage, AcceptRewardHaterTaskReqMessage, UserID, TaskID)
};

struct GetRewardHaterTaskReqMessage : RequestMessage<MsgType::MT_GET_REWARD_HATER_TASK_REQ> {
    int UserID = 0;

    FIELDS_AFTER(BaseReqMessage, GetRewardHaterTaskReqMessage, UserID)
};

struct GetRewardHaterTaskResMessage : ReplyMessage<MsgType::MT_GET_REWARD_HATER_TASK_RES> {
    HaterTaskList List;

    FIELDS_AFTER(BaseResMessage, GetRewardHaterTaskResMessage, List)
};

struct GetRoleHaterTaskReqMessage : RequestMessage<MsgType::MT_GET_ROLE_HATER_TASK_REQ> {
    int UserID = 0;
    int RoleIdx = 0;

    FIELDS_AFTER(BaseReqMessage, GetRoleHaterTaskReqMessage, UserID, RoleIdx)
};

struct GetRoleHaterTaskResMessage : ReplyMessage<MsgType::MT_GET_ROLE_HATER_TASK_RES> {
    HaterTaskList List;

    FIELDS_AFTER(BaseResMessage, GetRoleHaterTaskResMessage, List)
};

/// Answered with `ERR_OK` when the bounty hater may still be fought.
struct IsRewardHaterTaskInValidTimeReqMessage : RequestMessage<MsgType::MT_IS_REWARD_HATER_TASK_IN_VALID_TIME_REQ> {
    int TaskID = 0;

    FIELDS_AFTER(BaseReqMessage, IsRewardHaterTaskInValidTimeReqMessage, TaskID)
};

// These report how a fight with a hater ended. "To me" and "from me" refer to the sender.

struct FinishHaterTaskReqMessage : RequestMessage<MsgType::MT_FINISH_HATER_TASK_REQ> {
    int TaskID = 0;

    FIELDS_AFTER(BaseReqMessage, FinishHaterTaskReqMessage, TaskID)
};

struct DecreaseHaterCoinAndAddHaterBattleRecordReq
    : RequestMessage<MsgType::MT_DECREASE_HATER_COIN_AND_ADD_HATER_BATTLE_RECORD_REQ> {
    int UserID = 0;
    int TaskID = 0;
    int Coin = 0;

    FIELDS_AFTER(BaseReqMessage, DecreaseHaterCoinAndAddHaterBattleRecordReq, UserID, TaskID, Coin)
};

struct FinishRewardHaterTaskAfterSucceededAndAddNotificationReqMessage
    : RequestMessage<MsgType::MT_FINISH_REWARD_HATER_TASK_AFTER_SUCCEEDED_AND_ADD_NOTIFICATION_REQ> {
    int TaskID = 0;
    int CoinFromHater = 0;
    int CoinToMe = 0;

    FIELDS_AFTER(BaseReqMessage, FinishRewardHaterTaskAfterSucceededAndAddNotificationReqMessage, TaskID, CoinFromHater,
                 CoinToMe)
};

struct PutbackRewardHaterTaskAfterFailReqMessage
    : RequestMessage<MsgType::MT_PUTBACK_REWARD_HATER_TASK_AFTER_FAIL_REQ> {
    int TaskID = 0;
    int CoinToHater = 0;
    int CoinFromMe = 0;
    int HaterCoinToHater = 0;

    FIELDS_AFTER(BaseReqMessage, PutbackRewardHaterTaskAfterFailReqMessage, TaskID, CoinToHater, CoinFromMe,
                 HaterCoinToHater)
};

struct FinishHaterTaskAfterFailReqMessage : RequestMessage<MsgType::MT_FINISH_HATER_TASK_AFTER_FAIL_REQ> {
    int UserID = 0;
    int TaskID = 0;
    int CoinToHater = 0;
    int CoinFromMe = 0;
    int HaterCoinToHater = 0;

    FIELDS_AFTER(BaseReqMessage, FinishHaterTaskAfterFailReqMessage, UserID, TaskID, CoinToHater, CoinFromMe,
                 HaterCoinToHater)
};

} // namespace game
