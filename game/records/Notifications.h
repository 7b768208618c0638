#pragma once

#include "game/records/Engine.h"

// The server's notifications to a player: a finished bounty, a reward by system mail.

namespace game {

/// One row. `Info` holds one of the payloads below as JSON. Times are Unix seconds, or -1 if unset.
struct NotificationData {
    int ID = 0;
    int UserID = 0;
    std::string Message;
    std::string Info;
    int CreateTime = -1;
    bool Sent = false;
    int SentTime = -1;

    FIELDS(NotificationData, ID, UserID, Message, Info, CreateTime, Sent, SentTime)
};

enum class NotificationType : int { NT_NONE, NT_REWARDHATERFINISHED, NT_ADDDIAMOND, NT_SYSREWARD };

struct BaseNotificationInfo {
    NotificationType Type = NotificationType::NT_NONE;

    explicit BaseNotificationInfo(NotificationType type = NotificationType::NT_NONE) : Type(type) {}
    virtual ~BaseNotificationInfo() = default;
    virtual const RecordType& DynamicFields() const { return FieldsOf(); }

    /// Parses a notification's payload. Returns null if it is invalid or of an unknown type.
    static std::shared_ptr<BaseNotificationInfo> DeserializeNotificationInfo(std::string_view text);

    FIELDS(BaseNotificationInfo, Type)
};

/// Somebody beat one of the player's dead roles and so brought it back.
struct RewardHaterFinishedNotificationInfo : BaseNotificationInfo {
    int CompleterID = 0;
    std::string CompleterName;
    int CompleteTime = -1;
    int RoleIdx = 0;
    int Coin = 0;
    int HaterCoin = 0;

    RewardHaterFinishedNotificationInfo() : BaseNotificationInfo(NotificationType::NT_REWARDHATERFINISHED) {}

    FIELDS_AFTER(BaseNotificationInfo, RewardHaterFinishedNotificationInfo, CompleterID, CompleterName, CompleteTime,
                 RoleIdx, Coin, HaterCoin)
};

struct AddDiamondNotificationInfo : BaseNotificationInfo {
    int DiamondNum = 0;

    AddDiamondNotificationInfo() : BaseNotificationInfo(NotificationType::NT_ADDDIAMOND) {}

    FIELDS_AFTER(BaseNotificationInfo, AddDiamondNotificationInfo, DiamondNum)
};

/// `ID` 0 is diamonds, 1 coins, 2 hater coins; any other value is an item.
struct SystemRewardItem {
    int ID = 0;
    int Num = 0;

    FIELDS(SystemRewardItem, ID, Num)
};

struct SysRewardNotificationInfo : BaseNotificationInfo {
    std::vector<SystemRewardItem> List;

    SysRewardNotificationInfo() : BaseNotificationInfo(NotificationType::NT_SYSREWARD) {}

    FIELDS_AFTER(BaseNotificationInfo, SysRewardNotificationInfo, List)
};

} // namespace game
